import { StyleSheet } from 'react-native';

import { overline } from '@/foundation/ui/Overline';

/** Texts that the lists of sets share. */
export const setStyles = StyleSheet.create({ overline });
