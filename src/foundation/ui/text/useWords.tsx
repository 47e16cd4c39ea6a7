import type { ComponentProps, ReactElement } from 'react';
import { Text } from 'react-native';

export type WordsProps = ComponentProps<typeof Text>;

/** Draws the words; the phone shrinks them to their place and says aloud what changes by itself. */
export const useWords = (props: WordsProps): ReactElement => <Text {...props} />;
