import { StyleSheet, View } from 'react-native';

import { BodyFigure } from '@/foundation/figure/BodyFigure';
import { exerciseFills } from '@/foundation/figure/figureFills';
import { NBSP, plainSpaces, typo } from '@/foundation/language/russian';
import { centred, face, inRow } from '@/foundation/theme/face';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { MainButton } from '@/foundation/ui/MainButton';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { useIsCrowded } from '@/foundation/useIsCrowded';
import { useBodySex } from '@/session/useBodySex';
import { useIsOwnDiary } from '@/session/useDiaries';
import { MenuGlyph } from '@/workout-ui/sheets/MenuGlyph';
import { SheetRemark } from '@/workout-ui/sheets/SheetRemark';
import type { SwapModel, SwapOption } from '@/workout-ui/sheets/swapModel';

interface SwapBodyProps {
  model: SwapModel;
  onPick: (exerciseId: string) => void;
  onSearch: () => void;
}

/** What an exercise can be replaced by. */
export function SwapBody({ model, onPick, onSearch }: SwapBodyProps) {
  const { muscle, filter, kept, options } = model;
  return (
    <>
      {kept ? <SheetRemark icon="tick">{typo(kept)}</SheetRemark> : null}
      {options.length > 0 ? (
        <View>
          {options.map(option => (
            <OptionRow
              key={option.exercise.id}
              option={option}
              onPress={() => onPick(option.exercise.id)}
            />
          ))}
          <SearchRow filter={filter} onPress={onSearch} />
        </View>
      ) : (
        <NothingFound muscle={muscle} filter={filter} onSearch={onSearch} />
      )}
    </>
  );
}

function OptionRow({ option, onPress }: { option: SwapOption; onPress: () => void }) {
  const { colors, ink, radius } = useTheme();
  const sex = useBodySex();
  const crowded = useIsCrowded();
  const { exercise, equipment, difference, last, when, isNew = true } = option;
  const history = last ? `, в прошлый раз ${last}` : isNew ? ', ещё не делали' : '';
  return (
    <Pressable
      accessibilityLabel={plainSpaces(`Заменить на «${exercise.name}», ${equipment}${history}`)}
      onPress={onPress}
      style={[styles.row, { borderTopColor: colors.border }]}
    >
      <View style={[styles.tile, { backgroundColor: colors.figureTile, borderRadius: radius.md }]}>
        <BodyFigure fills={exerciseFills(exercise, colors)} sex={sex} height={44} gap={3} />
      </View>
      <View style={styles.words}>
        <Text style={[styles.name, ink.text]}>{typo(exercise.name)}</Text>
        <Text style={[styles.line, ink.muted]}>
          <Text style={styles.equipment}>{equipment}</Text>
          {difference ? `${NBSP}· ${typo(difference)}` : ''}
        </Text>
        {crowded && (last || isNew) && (
          <Text style={[styles.line, tabular, last ? ink.text : ink.faint]}>
            {last
              ? `В\u00A0прошлый раз ${last}${when ? `\u00A0· ${when}` : ''}`
              : 'Ещё\u00A0не\u00A0делали'}
          </Text>
        )}
      </View>
      {!crowded && (
        <View style={styles.last}>
          <Text style={[styles.value, tabular, last ? ink.text : ink.faint]}>
            {last ?? (isNew && typo('не делали'))}
          </Text>
          {when ? <Text style={[styles.when, ink.faint]}>{when}</Text> : null}
        </View>
      )}
    </Pressable>
  );
}

function SearchRow({ filter, onPress }: { filter: string | null; onPress: () => void }) {
  const { colors, ink } = useTheme();
  return (
    <Pressable
      accessibilityHint={filter ? `Поиск с фильтром «${filter}»` : undefined}
      onPress={onPress}
      style={[styles.row, styles.search, { borderTopColor: colors.border }]}
    >
      <MenuGlyph icon="search" color={colors.text} />
      <Text style={[styles.name, styles.words, ink.text]}>Найти другое упражнение</Text>
      <MenuGlyph icon="chevron" color={colors.faint} />
    </Pressable>
  );
}

interface NothingFoundProps {
  muscle: string;
  filter: string | null;
  onSearch: () => void;
}

function NothingFound({ muscle, filter, onSearch }: NothingFoundProps) {
  const { ink } = useTheme();
  const whose = useIsOwnDiary() ? 'ваше снаряжение' : 'снаряжение спортсмена';
  return (
    <View style={styles.nothing}>
      <Text style={[styles.empty, ink.muted]}>
        {typo(`Под ${whose} замен на ${muscle} не нашлось.`)}
      </Text>
      <MainButton label="Открыть поиск" onPress={onSearch} />
      {filter ? (
        <Text style={[styles.line, styles.centred, ink.faint]}>
          {`с\u00A0фильтром «${filter}»`}
        </Text>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { ...inRow, minHeight: 68, paddingVertical: 8, borderTopWidth: 1, gap: 12 },
  search: { minHeight: 56 },
  tile: { ...centred, width: 60, height: 54 },
  words: { flex: 1, gap: 2 },
  name: face('semibold', 15),
  line: face('regular', 13),
  equipment: { fontFamily: fonts.bold },
  last: { alignItems: 'flex-end', gap: 2 },
  value: face('bold', 14),
  when: face('regular', 12, 18),
  nothing: { gap: 12, paddingTop: 4, paddingBottom: 8 },
  empty: face('regular', 15),
  centred: { textAlign: 'center' },
});
