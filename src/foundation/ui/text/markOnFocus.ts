import type { ComponentProps } from 'react';
import type { TextInput } from 'react-native';

export type FocusProps = Pick<ComponentProps<typeof TextInput>, 'selectTextOnFocus' | 'onFocus'>;

/** How a field marks its text when it gets the focus: a phone does it by itself. */
export const markOnFocus = (props: FocusProps): FocusProps => props;
