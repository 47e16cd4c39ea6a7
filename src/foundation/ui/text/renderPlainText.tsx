import type { ComponentProps, ReactElement } from 'react';
import { Text } from 'react-native';

/** A text that holds only words. */
export function renderPlainText(props: ComponentProps<typeof Text>): ReactElement {
  return <Text {...props} />;
}
