import { RefreshControl, type RefreshControlProps } from 'react-native';

import { useTheme } from '@/foundation/theme/useTheme';

export type PullToRefreshProps = Omit<RefreshControlProps, 'onRefresh'> & { onRefresh: () => void };

/** Goes into `refreshControl` of a list. */
export function PullToRefresh(props: PullToRefreshProps) {
  const { colors } = useTheme();
  return (
    <RefreshControl
      colors={[colors.now]}
      tintColor={colors.now}
      progressBackgroundColor={colors.panelSoft}
      {...props}
    />
  );
}
