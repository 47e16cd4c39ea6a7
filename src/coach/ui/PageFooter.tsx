import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { coachStyles } from '@/coach/ui/coachStyles';
import { useTheme } from '@/foundation/theme/useTheme';

/** Stays at the lower edge, with the main button of the page. */
export function PageFooter({ children }: { children: ReactNode }) {
  const { colors, screenOnly } = useTheme();
  const { bottom } = useSafeAreaInsets();
  return (
    <View
      style={[
        coachStyles.footer,
        { paddingBottom: 12 + bottom, borderTopColor: colors.border },
        screenOnly,
      ]}
    >
      {children}
    </View>
  );
}
