/*
 * Edits a finished workout's day and duration in a sheet. The fields hold a draft of their own;
 * saving combines it with the original instants, and the result is either an error to show or a
 * pair of times for the caller. Nothing reaches the caller before that.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { durationText, editedTimes } from '@/active-workout/edit/parseStartAndEnd';
import { face, inRow } from '@/foundation/theme/face';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { MonthCalendar } from '@/foundation/ui/calendar/MonthCalendar';
import { ErrorText } from '@/foundation/ui/ErrorText';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { Pressable } from '@/foundation/ui/Pressable';
import { PrimaryPill } from '@/foundation/ui/PrimaryPill';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useLastContent } from '@/foundation/ui/sheet/useLastContent';
import { Text } from '@/foundation/ui/Text';
import { TextField } from '@/foundation/ui/TextField';
import { tabular, useWorkoutStyles } from '@/foundation/ui/useWorkoutStyles';

interface TimeEditorProps {
  visible: boolean;
  title: string;
  onClose: () => void;
  /** ISO instants. */
  startedAt: string;
  /**
   * Null when there is no end; the saved end can be null as well.
   */
  finishedAt: string | null;
  onSave: (start: string, end: string | null) => void;
}

/** Corrects the day and the duration of a finished workout. */
export function TimeEditor(props: TimeEditorProps) {
  // Each opening begins with the times of the workout.
  const { opening } = useLastContent(null, props.visible ? 'open' : null);
  // A new key remounts the sheet, which reruns the state initializers and discards the draft and
  // error of the opening before.
  return <OpenSheet key={opening} {...props} />;
}

/**
 * The rest holds visible, title and onClose, which go to the sheet unchanged.
 */
function OpenSheet({ startedAt, finishedAt, onSave, ...sheet }: TimeEditorProps) {
  const { colors, ink, lines } = useTheme();
  const text = useWorkoutStyles();
  // Frozen at mount, so the draft is judged against the times it began with, even if the props
  // change while the sheet is open.
  const [initial] = useState({ startedAt, finishedAt });
  const [date, setDate] = useState(() => new Date(startedAt));
  const [calendar, setCalendar] = useState(false);
  const [duration, setDuration] = useState(() => durationText(startedAt, finishedAt));
  // An empty string means no error; it also decides whether the field is marked as wrong.
  const [error, setError] = useState('');

  // Runs from both the button and the keyboard's submit key. A string from editedTimes is the
  // message to show, and the sheet stays open with the draft intact. Otherwise the times go to
  // onSave; closing is left to the caller, as onClose is not called here.
  function save() {
    const times = editedTimes({ ...initial, date, duration });
    if (typeof times === 'string') setError(times);
    else onSave(times.start, times.end);
  }

  return (
    <Sheet {...sheet} footer={<PrimaryPill label="Сохранить" onPress={save} />}>
      <View style={styles.row}>
        <Text aria-hidden style={[text.body, styles.caption]}>
          Длительность
        </Text>
        <TextField
          selectTextOnFocus
          accessibilityLabel="Длительность"
          value={duration}
          placeholder="чч:мм"
          autoCapitalize="none"
          autoCorrect={false}
          onChangeText={next => {
            setDuration(next);
            // The message belongs to the old text, so typing removes it; the new text is checked
            // at the next save.
            setError('');
          }}
          onSubmitEditing={save}
          wrong={error !== ''}
          style={[styles.input, tabular]}
        />
      </View>
      <ErrorText style={styles.error}>{error}</ErrorText>
      <Pressable
        aria-expanded={calendar}
        onPress={() => setCalendar(!calendar)}
        style={[styles.row, { borderTopWidth: lines.hairline, borderTopColor: colors.border }]}
      >
        <Text style={[text.body, styles.caption]}>Дата</Text>
        <View style={styles.chosen}>
          <Text style={[styles.date, tabular, ink.text]}>
            {date.toLocaleDateString('ru-RU', { day: 'numeric', month: 'long', year: 'numeric' })}
          </Text>
          <Chevron size={20} up={calendar} down={!calendar} />
        </View>
      </Pressable>
      {calendar && (
        <MonthCalendar
          picker
          value={date}
          onChange={day => {
            setDate(day);
            // Picking a day folds the calendar away, and the row above then shows the new date.
            // The duration is not touched.
            setCalendar(false);
          }}
        />
      )}
    </Sheet>
  );
}

/**
 * A minimum height together with wrapping lets a row grow when enlarged text no longer fits beside
 * its caption.
 */
const styles = StyleSheet.create({
  row: {
    ...inRow,
    minHeight: 60,
    paddingVertical: 6,
    flexWrap: 'wrap',
    alignContent: 'center',
    columnGap: 8,
  },
  caption: { flexGrow: 1, lineHeight: 21 },
  input: { width: 120, fontFamily: fonts.bold, fontSize: 18, textAlign: 'center' },
  error: { paddingBottom: 8 },
  chosen: { ...inRow, flexShrink: 1, gap: 8 },
  date: { flexShrink: 1, ...face('bold', 15) },
});
