/*
 * Shows the parts of the library of sets and, as a separate export, the month calendar in two
 * modes. The chosen chip, set and day are kept in local state. The chip only marks itself: the
 * list of cards stays the same whichever split is picked.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { useTheme } from '@/foundation/theme/useTheme';
import { MonthCalendar } from '@/foundation/ui/calendar/MonthCalendar';
import { GroupTitle } from '@/foundation/ui/Group';
import { CATALOG, CATALOG_BY_ID, ONE_RMS, TEMPLATES } from '@/samples/figures/sampleDiary';
import { setCard } from '@/sets/library/setLibrary';
import { SetCard } from '@/sets/SetCard';
import { MoreIcon } from '@/sets/SetIcons';
import { BackHeader, ChoiceChips, ExpandFigureButton, SetFigure, SetSummary } from '@/sets/SetKit';
import { splitChips } from '@/training-data/library/builtinSets';

/**
 * Goes to setCard unchanged for every template, so differences between the cards come from the
 * templates and not from equipment or experience.
 */
const FIT = { equipment: null, experience: null };

export function SetSamples() {
  const { colors } = useTheme();
  const [chip, setChip] = useState('all');
  // Equals the id of the first template, so one card is selected from the start. Pressing another
  // moves the selection, and pressing the same one again doesn't clear it.
  const [chosen, setChosen] = useState('push');
  return (
    <>
      <GroupTitle heading>Наборы</GroupTitle>
      <BackHeader
        title="Наборы"
        backLabel="Тренировка"
        onBack={() => undefined}
        right={<MoreIcon color={colors.text} />}
      />
      <ChoiceChips chips={splitChips} value={chip} onChange={setChip} label="Сплит" />
      {TEMPLATES.map(template => (
        <SetCard
          key={template.id}
          card={setCard(template, CATALOG_BY_ID, FIT, ONE_RMS)}
          selected={template.id === chosen}
          onPress={() => setChosen(template.id)}
        />
      ))}
      <SetSummary exercises={CATALOG} sets={21} onOpenLoad={() => undefined} />
      <ExpandFigureButton label="Открыть нагрузку" onPress={() => undefined}>
        <SetFigure primary={['chest']} secondary={['triceps']} height={96} />
      </ExpandFigureButton>
    </>
  );
}

/**
 * Both calendars share one day, so a date picked in either is passed to both. Null means that none
 * is chosen yet.
 */
export function CalendarSamples() {
  const [day, setDay] = useState<Date | null>(null);
  return (
    <View style={{ gap: 12 }}>
      <GroupTitle heading>Календарь</GroupTitle>
      <MonthCalendar value={day} onChange={setDay} />
      <MonthCalendar picker value={day} onChange={setDay} />
    </View>
  );
}
