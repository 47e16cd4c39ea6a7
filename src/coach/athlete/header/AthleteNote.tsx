import { useLayoutEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { putNoteCoachAthletesProfileIdNotePut } from '@/api/operations';
import { useTextDraft } from '@/coach/athlete/useTextDraft';
import { changeAthlete } from '@/coach/list/coachAthletesStore';
import { LinkButton } from '@/coach/ui/LinkButton';
import { MAX_LENGTH } from '@/foundation/language/maxLength';
import { typo } from '@/foundation/language/russian';
import { createDrafts } from '@/foundation/store/draftStore';
import { messageOf } from '@/foundation/store/failures';
import { createTextStorage } from '@/foundation/store/textStorageService';
import { face } from '@/foundation/theme/face';
import { radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { DashedOutline } from '@/foundation/ui/DashedOutline';
import { ErrorText } from '@/foundation/ui/ErrorText';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { TextField } from '@/foundation/ui/TextField';
import { useRequestRunner } from '@/foundation/useRequestRunner';
import { disk } from '@/platform/disk';
import { useVandelorix } from '@/session/useVandelorix';

interface AthleteNoteProps {
  athleteId: string;
  note: string | null;
  open: boolean;
  setOpen: (open: boolean) => void;
}

/** What the coach keeps in mind about the athlete, who doesn't see it. */
export function AthleteNote({ athleteId, note, open, setOpen }: AthleteNoteProps) {
  const { colors, ink } = useTheme();
  const canEdit = useVandelorix(session => session.canEdit);
  if (open) return <NoteEditor athleteId={athleteId} note={note} close={() => setOpen(false)} />;
  if (!note) return null;
  return (
    <Pressable
      accessibilityHint={canEdit ? 'Изменить заметку' : undefined}
      disabled={!canEdit}
      pressedLook="card"
      onPress={() => setOpen(true)}
      style={styles.note}
    >
      <DashedOutline color={colors.controlBorder} radius={radius.md} />
      <Text numberOfLines={2} style={[styles.text, ink.muted]}>
        {note}
      </Text>
    </Pressable>
  );
}

/** By athlete, what may have reached the server although no answer came. */
const triedNotes = createDrafts<{ notes: string[] }>(
  createTextStorage(disk),
  'vandelorix.coach-note-tried.v1.',
);

interface NoteEditorProps {
  athleteId: string;
  note: string | null;
  close: () => void;
}

function NoteEditor({ athleteId, note, close }: NoteEditorProps) {
  const { ink } = useTheme();
  /** Null: untouched, so a newer note of the server takes its place. */
  const [typed, setTyped, base] = useTextDraft(athleteId, note);
  const { busy, error, run } = useRequestRunner(failure =>
    messageOf(failure, undefined, 'Нет связи — заметка не сохранена'),
  );
  const text = typed ?? note ?? '';
  /** Null once the coach has closed the editor: a late answer must not close the next one. */
  const newest = useRef<string | null>(text);
  useLayoutEffect(() => void (newest.current = text), [text]);

  function leave() {
    newest.current = null;
    setTyped(null);
    close();
  }

  const save = () =>
    run(async () => {
      const written = text.trim();
      const tried = triedNotes(athleteId);
      const { notes = [] } = (await tried.read()) ?? {};
      await tried.write({ notes: [...new Set([...notes, written])] });
      const body = { note: written || null, seen: [base, ...notes] };
      const answer = await putNoteCoachAthletesProfileIdNotePut(athleteId, body);
      changeAthlete(athleteId, { note: answer.note ?? null });
      // Text typed during the request is still to be saved.
      if (newest.current !== text) return;
      void tried.remove();
      leave();
    });

  return (
    <View style={styles.editor}>
      <TextField
        multiline
        autoFocus
        accessibilityLabel="Заметка о спортсмене"
        maxLength={Math.max(MAX_LENGTH.remark, base.length)}
        placeholder="Например: колено — без глубоких приседов"
        value={text}
        onChangeText={setTyped}
      />
      <Text style={[styles.hint, ink.faint]}>
        {typo('Видите только вы, спортсмен её не видит')}
      </Text>
      <ErrorText>{error}</ErrorText>
      <View style={styles.buttons}>
        <Button size="small" label="Сохранить" busy={busy} onPress={() => void save()} />
        <LinkButton label="Отмена" onPress={leave} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  note: {
    minHeight: 44,
    paddingHorizontal: 14,
    paddingVertical: 10,
    justifyContent: 'center',
    borderRadius: radius.md,
  },
  text: face('regular', 14),
  editor: { gap: 8 },
  hint: face('regular', 13),
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
