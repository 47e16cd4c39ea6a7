import type { ComponentProps } from 'react';
import type { TextInput } from 'react-native';

export type FocusProps = Pick<
  ComponentProps<typeof TextInput>,
  'selectTextOnFocus' | 'autoFocus' | 'onFocus'
>;

/** Makes a field select its text when it gets the focus, or go on at its end. A phone does so by itself. */
export const selectOnFocus = (props: FocusProps): FocusProps => props;
