import { useRouter } from 'expo-router';
import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { pageLines } from '@/foundation/figure/figureFills';
import { typo } from '@/foundation/language/russian';
import { face, inRow, centred } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { ignoreSecondTap } from '@/foundation/touchPauseStore';
import { Button } from '@/foundation/ui/Button';
import { DashedOutline } from '@/foundation/ui/DashedOutline';
import { IconButton } from '@/foundation/ui/IconButton';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { CloseIcon, CheckIcon } from '@/foundation/ui/icons/Icons';
import { Overline } from '@/foundation/ui/Overline';
import { Panel } from '@/foundation/ui/Panel';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import type { FirstStep } from '@/hints/firstSteps';
import { stepPath } from '@/home/first-steps/firstStepsFacts';
import type { FirstStepsModel } from '@/home/first-steps/useFirstSteps';

const SECOND_TAP_MS = 600;

const SPOKEN: Readonly<Record<FirstStep['state'], string>> = {
  done: 'сделано',
  cur: 'следующий шаг',
  todo: 'не сделано',
};

/** What a newcomer does first. */
export function FirstStepsCard({ model }: { model: FirstStepsModel }) {
  const router = useRouter();
  const { colors, ink } = useTheme();
  const pressedAt = useRef(-Infinity);
  const { view, athleteId, hide } = model;
  // Without a good signal it comes late, and moves what stands below.
  const isThere = view !== null;
  useEffect(() => (isThere ? ignoreSecondTap() : undefined), [isThere]);

  function open(href: StepProps['href']) {
    const now = performance.now();
    if (now - pressedAt.current < SECOND_TAP_MS) return;
    pressedAt.current = now;
    router.navigate(href);
  }

  if (!view) return null;
  if (view.kind === 'finished') {
    return (
      <Panel style={styles.finished}>
        <StepMark state="done" />
        <Text style={[styles.finishedText, ink.text]}>Первые шаги пройдены</Text>
        <Button kind="quiet" size="small" label="Скрыть" ink={colors.now} onPress={hide} />
      </Panel>
    );
  }
  return (
    <Panel style={styles.card}>
      <View style={styles.head}>
        <Overline accessibilityRole="header" numberOfLines={0} style={styles.caption}>
          {`ПЕРВЫЕ ШАГИ · ${view.count} из ${view.steps.length}`}
        </Overline>
        <IconButton
          edge="right"
          label="Скрыть первые шаги"
          icon={CloseIcon}
          size={18}
          color={colors.muted}
          onPress={hide}
        />
      </View>
      {view.steps.map((step, index) => {
        const href = stepPath(step.target, athleteId);
        const press = { href, onPress: () => open(href) };
        return <Step key={step.title} step={step} divided={index > 0} {...press} />;
      })}
    </Panel>
  );
}

interface StepProps {
  step: FirstStep;
  divided: boolean;
  href: ReturnType<typeof stepPath>;
  onPress: () => void;
}

function Step({ step: { title, sub, state }, divided, ...press }: StepProps) {
  const { colors, ink, themeName } = useTheme();
  const line = { borderTopWidth: 1, borderTopColor: pageLines(colors, themeName).divider };
  const look = state === 'done' ? [styles.done, ink.muted] : ink.text;
  return (
    <Pressable
      accessibilityLabel={`${title}, ${SPOKEN[state]}. ${sub}`}
      pressedLook="card"
      {...press}
      style={[styles.step, divided && line]}
    >
      <StepMark state={state} />
      <View style={styles.words}>
        <Text style={[styles.title, look]}>{typo(title)}</Text>
        <Text style={[styles.sub, ink.faint]}>{typo(sub)}</Text>
      </View>
      <Chevron />
    </Pressable>
  );
}

const SIZE = 26;

/** Done, the one to take next, or still to come. */
export function StepMark({ state }: Pick<FirstStep, 'state'>) {
  const { colors } = useTheme();
  if (state === 'done') {
    return (
      <View aria-hidden style={[styles.mark, { backgroundColor: colors.done }]}>
        <CheckIcon size={14} color={colors.onDone} />
      </View>
    );
  }
  const next = state === 'cur' && { borderWidth: 2.5, borderColor: colors.now };
  return (
    <View aria-hidden style={[styles.mark, next]}>
      {!next && <DashedOutline color={colors.controlBorder} radius={SIZE / 2} />}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { paddingHorizontal: 16, paddingTop: 4, paddingBottom: 4 },
  head: { ...inRow, justifyContent: 'space-between', gap: 8 },
  caption: { flexShrink: 1 },
  step: { ...inRow, minHeight: 60, paddingVertical: 10, gap: 12 },
  words: { flex: 1, minWidth: 0, gap: 1 },
  title: face('heavy', 15),
  done: face('regular', 15),
  sub: face('regular', 13),
  finished: {
    ...inRow,
    paddingHorizontal: 16,
    paddingVertical: 8,
    flexWrap: 'wrap',
    columnGap: 12,
  },
  finishedText: { flexGrow: 1, flexShrink: 1, flexBasis: 120, ...face('bold', 15) },
  mark: { ...centred, width: SIZE, height: SIZE, borderRadius: SIZE / 2 },
});
