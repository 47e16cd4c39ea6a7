import { StyleSheet, View } from 'react-native';

import type { AssignedPlan } from '@/coach/assign/planning/useAssigning';
import { dayLine } from '@/coach/athlete/athleteDays';
import { coachStyles } from '@/coach/ui/coachStyles';
import { Section } from '@/coach/ui/Section';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Text } from '@/foundation/ui/Text';

interface AssignedPlansProps {
  plans: readonly AssignedPlan[];
  onRemove: (id: string) => void;
}

/** What was assigned since the screen was opened; a tap takes it back. */
export function AssignedPlans({ plans, onRemove }: AssignedPlansProps) {
  const { ink } = useTheme();
  if (plans.length === 0) return null;
  return (
    <Section label="Назначено">
      <View accessibilityLiveRegion="polite" style={coachStyles.wrap}>
        {plans.map(({ id, day, title }) => (
          <Button
            key={id}
            kind="soft"
            size="small"
            label={`${dayLine(day)} · ${title}  ✕`}
            spoken={`Убрать: ${dayLine(day)}, ${title}`}
            onPress={() => onRemove(id)}
            style={styles.plan}
          />
        ))}
      </View>
      <Text style={[coachStyles.line, ink.muted]}>Позже — «План» › «⋯» › «Убрать»</Text>
    </Section>
  );
}

// May shrink, so that large words wrap in it.
const styles = StyleSheet.create({ plan: { flexShrink: 1 } });
