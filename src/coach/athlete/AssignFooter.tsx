import { useRouter } from 'expo-router';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { coachStyles } from '@/coach/ui/coachStyles';
import { PrimaryButton } from '@/coach/ui/PrimaryButton';
import { useTheme } from '@/foundation/theme/useTheme';
import { useVandelorix } from '@/session/useVandelorix';

interface AssignFooterProps {
  today: string;
  onHeight: (height: number) => void;
}

export function AssignFooter({ today, onHeight }: AssignFooterProps) {
  const router = useRouter();
  const { colors } = useTheme();
  const { bottom } = useSafeAreaInsets();
  const canEdit = useVandelorix(session => session.canEdit);
  if (!canEdit) return null;
  const look = {
    paddingBottom: 12 + bottom,
    backgroundColor: colors.background,
    borderTopColor: colors.border,
  };
  return (
    <View
      onLayout={({ nativeEvent }) => onHeight(nativeEvent.layout.height)}
      style={[coachStyles.footer, look]}
    >
      <PrimaryButton
        label="Назначить тренировку"
        onPress={() => router.push(`/athlete-assign?date=${today}`)}
      />
    </View>
  );
}
