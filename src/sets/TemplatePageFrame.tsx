import type { ComponentProps, ReactNode } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { BackHeader } from '@/foundation/ui/BackHeader';
import { TemplatesLoadingBoundary } from '@/sets/TemplatesLoadingBoundary';
import type { SetsData } from '@/sets/useSetsData';

interface SetsPageProps extends ComponentProps<typeof BackHeader> {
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
      <BackHeader {...header} />
      <TemplatesLoadingBoundary data={data}>{children}</TemplatesLoadingBoundary>
      {over}
    </View>
  );
}
