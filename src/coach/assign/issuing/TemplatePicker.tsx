import { useCallback } from 'react';
import { View } from 'react-native';

import type { assignmentChoices } from '@/coach/assign/issuing/assignmentChoices';
import { TemplateTile } from '@/coach/assign/issuing/TemplateTile';
import { CoachTabs } from '@/coach/ui/CoachTabs';
import { Header } from '@/coach/ui/Header';
import { Text } from '@/foundation/ui/Text';
import { useWorkoutStyles } from '@/foundation/ui/useWorkoutStyles';

type Tab = 'own' | 'system';

export interface TemplateSelection {
  tab: Tab;
  id: string | null;
}

const TABS = [
  { id: 'own', label: 'Мои' },
  { id: 'system', label: 'По целям' },
] as const;
const EMPTY: Record<Tab, string> = {
  own: 'Своих наборов пока нет',
  system: 'Наборы ещё не загружены',
};

interface PickTemplateProps {
  choices: ReturnType<typeof assignmentChoices>;
  /** The templates that the athlete has from this coach already. */
  issuedFrom: ReadonlySet<string | null | undefined>;
  picked: TemplateSelection;
  onPick: (picked: TemplateSelection) => void;
}

export function TemplatePicker({ choices, issuedFrom, picked, onPick }: PickTemplateProps) {
  const text = useWorkoutStyles();
  const { tab } = picked;
  const pick = useCallback((id: string) => onPick({ tab, id }), [onPick, tab]);
  return (
    <>
      <Header title="Выдать набор" />
      <CoachTabs options={TABS} value={tab} onChange={id => onPick({ tab: id, id: null })} />
      {choices[tab].length === 0 && <Text style={text.muted}>{EMPTY[tab]}</Text>}
      <View accessibilityRole="radiogroup" style={{ gap: 12 }}>
        {choices[tab].map(template => (
          <TemplateTile
            key={template.id}
            template={template}
            issued={issuedFrom.has(template.id)}
            selected={template.id === picked.id}
            onPress={pick}
          />
        ))}
      </View>
    </>
  );
}
