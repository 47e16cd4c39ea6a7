import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import type { ManualEntry } from '@/body/entry/form/useManualEntry';
import { bodyParts, segmentId } from '@/body/entry/measurementFields';
import { NumberField } from '@/body/NumberField';
import { TISSUES } from '@/body/segments/segmentVerdicts';
import { useNextField } from '@/body/useNextField';
import { weightHeader, weightUnit } from '@/foundation/language/units';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Group } from '@/foundation/ui/Group';
import { Segmented } from '@/foundation/ui/Segmented';
import { Text } from '@/foundation/ui/Text';
import { useIsCrowded } from '@/foundation/useIsCrowded';
import { hasScreenKeyboard, hideKeyboard } from '@/platform/keyboard';

export function SegmentsPage({ entry }: { entry: ManualEntry }) {
  const { ink } = useTheme();
  const crowded = useIsCrowded();
  const { tissue } = entry;
  const name = TISSUES.find(({ id }) => id === tissue)?.label ?? '';
  const ids = bodyParts.map(part => segmentId(part, tissue));
  const keys = ids.flatMap(id => [id, `${id}Percent`]);

  // After the last muscle the keyboard's key goes on with the fat.
  const goesOn = useRef(false);
  const toFat = () => {
    goesOn.current = true;
    entry.showTissue('fat', { keepKeyboard: true });
  };
  const { fieldOf, focus } = useNextField(tissue === 'muscle' ? toFat : hideKeyboard);
  useEffect(() => {
    if (goesOn.current) focus(keys[0]);
    goesOn.current = false;
  });

  const field = (key: string, unit: string, label: string, judgement: string) => (
    <NumberField
      {...fieldOf(key, keys)}
      autoFocus={key === keys[0] && !hasScreenKeyboard()}
      accessibilityLabel={`${name}, ${label}, ${unit}`}
      placeholder="—"
      value={entry.draft?.[key] ?? ''}
      onChangeText={text => entry.type(key, text, judgement)}
      style={crowded ? styles.wide : styles.narrow}
    />
  );
  return (
    <>
      <Segmented
        role="tab"
        label="Ткань"
        options={TISSUES}
        value={tissue}
        onChange={next => entry.showTissue(next)}
      />
      <Group>
        <View style={styles.rows}>
          <View aria-hidden style={styles.row}>
            {!crowded && <View style={styles.label} />}
            {[weightHeader(), '% от нормы'].map(head => (
              <Text
                key={head}
                style={[styles.head, crowded ? styles.wide : styles.narrow, ink.muted]}
              >
                {head}
              </Text>
            ))}
          </View>
          {bodyParts.map((part, index) => {
            const [word, label] = part;
            const id = ids[index] ?? '';
            const words = (
              <Text aria-hidden style={[styles.label, ink.text]}>
                {label}
              </Text>
            );
            return (
              <View key={word} style={styles.part}>
                {crowded && words}
                <View style={styles.row}>
                  {!crowded && words}
                  {field(id, weightUnit(), label, `${id}Status`)}
                  {field(`${id}Percent`, '% от нормы', label, `${id}Status`)}
                </View>
              </View>
            );
          })}
        </View>
      </Group>
    </>
  );
}

const styles = StyleSheet.create({
  rows: { gap: 8, paddingHorizontal: 16, paddingVertical: 14 },
  part: { gap: 4 },
  row: { ...inRow, gap: 8 },
  label: { flexGrow: 1, flexShrink: 1, ...face('semibold', 15) },
  head: { textAlign: 'right', ...face('bold', 12) },
  narrow: { width: 96 },
  wide: { flex: 1, minWidth: 0 },
});
