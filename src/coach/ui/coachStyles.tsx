import { StyleSheet } from 'react-native';

import { face } from '@/foundation/theme/face';

/** The layout that all coach screens share; colours come from the theme. */
export const coachStyles = StyleSheet.create({
  root: { flex: 1 },
  content: { gap: 12, paddingHorizontal: 20, paddingTop: 12 },
  footer: {
    gap: 8,
    paddingHorizontal: 20,
    paddingTop: 12,
    borderTopWidth: 1,
  },
  wrap: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  row: { paddingVertical: 12, borderBottomWidth: 1 },
  rowTitle: face('heavy', 15),
  line: face('regular', 13),
  error: face('semibold', 13),
});
