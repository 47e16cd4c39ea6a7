import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { TopBar, type TopBarProps } from '@/foundation/ui/TopBar';
import { TemplatesLoadingBoundary } from '@/sets/TemplatesLoadingBoundary';
import type { SetsData } from '@/sets/useSetsData';

interface SetsPageProps extends Omit<TopBarProps, 'children'> {
  data: SetsData;
  children: ReactNode;
  /** Sheets and messages over the page. */
  over?: ReactNode;
}

/** A page of sets on a phone. */
export function TemplatePageFrame({ data, children, over, ...header }: SetsPageProps) {
  const { top, bottom } = useSafeAreaInsets();
  return (
    <View style={{ flex: 1, paddingTop: top, paddingBottom: bottom }}>
      <TopBar {...header} />
      <TemplatesLoadingBoundary data={data}>{children}</TemplatesLoadingBoundary>
      {over}
    </View>
  );
}
