import { StyleSheet, View } from 'react-native';

import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Group, GroupTitle } from '@/foundation/ui/Group';
import { Row } from '@/foundation/ui/Row';
import { Text } from '@/foundation/ui/Text';
import type { HintSpec } from '@/hints/hintCatalogue';
import type { HintGroup } from '@/more/settings/hints/hintGroups';

interface HintGroupRowsProps {
  groups: readonly HintGroup[];
  /** The group whose hints are shown beside the list. */
  open?: HintGroup;
  onOpen: (title: HintGroup['title']) => void;
}

export function HintGroupRows({ groups, open, onOpen }: HintGroupRowsProps) {
  const { colors } = useTheme();
  return (
    <Group>
      {groups.map(({ title, count }, index) => (
        <Row
          key={title}
          divider={index > 0}
          title={title}
          hint={count}
          onPress={() => onOpen(title)}
          style={title === open?.title && { backgroundColor: colors.panelSoft }}
        />
      ))}
    </Group>
  );
}

export function HintSection({ group }: { group: HintGroup }) {
  return (
    <View style={styles.section}>
      <GroupTitle heading>{group.title}</GroupTitle>
      {group.hints.map(hint => (
        <HintItem key={hint.key} hint={hint} />
      ))}
    </View>
  );
}

function HintItem({ hint }: { hint: HintSpec }) {
  const { colors } = useTheme();
  return (
    <View style={styles.item}>
      <Text style={[styles.title, { color: colors.muted }]}>{hint.title}</Text>
      <Text style={[styles.text, { color: colors.text }]}>{hint.text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: 18 },
  item: { gap: 4 },
  title: face('semibold', 13),
  text: face('regular', 16, 24),
});
