import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { ask } from '@/coach/list/askService';
import { NBSP, typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Group, GroupTitle } from '@/foundation/ui/Group';
import { PrimaryPill } from '@/foundation/ui/PrimaryPill';
import { Row } from '@/foundation/ui/Row';
import { Text } from '@/foundation/ui/Text';
import { Preview } from '@/more/share/Preview';
import { Failure, Page } from '@/more/share/SharePage';
import { useShareLinks } from '@/more/share/useShareLinks';
import { SwitchRow } from '@/more/SwitchRow';
import type { ShareLink, SharePreview, ShareSource } from '@/records/operationTypes';

/** Turns a workout or a template of one's own into a link. */
export function Send({ source }: { source: ShareSource }) {
  const { colors, ink } = useTheme();
  const sending = useShareLinks(source);
  const { preview, ready, busy, error, notice, includes } = sending;
  const isWorkout = source.source_type === 'workout';
  const muted = [styles.text, ink.muted];

  return (
    <Page title={isWorkout ? 'Поделиться тренировкой' : 'Поделиться набором'}>
      {preview ? (
        <Preview value={preview} />
      ) : (
        !error && <ActivityIndicator color={colors.accent} />
      )}
      <View pointerEvents={busy ? 'none' : 'auto'}>
        <GroupTitle>Добавить в копию</GroupTitle>
        <Group>
          <SwitchRow
            title="Рабочие веса"
            value={includes.weights}
            onChange={on => sending.include('weights', on)}
          />
          <SwitchRow
            divider
            title="Мои заметки"
            value={includes.notes}
            onChange={on => sending.include('notes', on)}
          />
        </Group>
      </View>
      {preview && ready && includes.notes && !hasNotes(preview) && (
        <Text style={muted}>{typo('Нет ваших заметок для отправки.')}</Text>
      )}
      {preview && ready && includes.weights && !hasWeights(preview) && (
        <Text style={muted}>{typo('Рабочие веса не указаны.')}</Text>
      )}
      <Text style={muted}>
        {typo('Любой участник со ссылкой сможет сохранить копию в течение 7 дней.')}
      </Text>
      {error !== '' && <Failure text={error} retry={sending.retry} />}
      {/* Its line is always there, or the buttons would move under the finger. */}
      <Text selectable accessibilityLiveRegion="polite" style={[styles.notice, ink.accent]}>
        {notice || NBSP}
      </Text>
      <PrimaryPill
        label="Поделиться ссылкой"
        disabled={busy || !ready}
        onPress={() => void sending.send(false)}
      />
      <PrimaryPill
        outlined
        label="Скопировать ссылку"
        disabled={busy || !ready}
        onPress={() => void sending.send(true)}
      />
      <ActiveLinks links={sending.links} busy={busy} onEnd={link => void sending.revoke(link)} />
    </Page>
  );
}

interface ActiveLinksProps {
  links: readonly ShareLink[];
  busy: boolean;
  onEnd: (link: ShareLink) => void;
}

function ActiveLinks({ links, busy, onEnd }: ActiveLinksProps) {
  const { ink } = useTheme();
  if (links.length === 0) return null;
  const confirm = (link: ShareLink) =>
    ask(
      'Отключить ссылку?',
      typo('Уже сохранённые копии останутся у получателей.'),
      'Отключить',
      () => onEnd(link),
    );
  return (
    <View style={styles.links}>
      <GroupTitle>Активные ссылки</GroupTitle>
      {links.map(link => (
        <Group key={link.id}>
          <Row
            title={`До ${timeText(link.expires_at)}`}
            hint={`${link.include_weights ? 'С весами' : 'Без весов'}, ${link.include_notes ? 'с заметками' : 'без заметок'}`}
            chevron={false}
            right={<Text style={[styles.end, ink.danger]}>Отключить</Text>}
            onPress={busy ? undefined : () => confirm(link)}
          />
        </Group>
      ))}
    </View>
  );
}

function timeText(time: string): string {
  return new Date(time).toLocaleString('ru-RU', {
    day: 'numeric',
    month: 'short',
    hour: '2-digit',
    minute: '2-digit',
  });
}

function hasNotes({ note, exercises = [] }: SharePreview): boolean {
  return Boolean(note) || exercises.some(exercise => exercise.note);
}

function hasWeights({ exercises = [] }: SharePreview): boolean {
  return exercises.some(({ sets = [] }) => sets.some(set => set.target_weight_kg != null));
}

const styles = StyleSheet.create({
  text: face('regular', 14),
  notice: face('semibold', 15),
  links: { gap: 8 },
  end: face('bold', 14),
});
