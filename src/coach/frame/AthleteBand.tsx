import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { recordsLine } from '@/coach/frame/diaryScope';
import { NBSP } from '@/foundation/language/russian';
import { face, inRow } from '@/foundation/theme/face';
import { radius, spacing } from '@/foundation/theme/palettes';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { useGoBack } from '@/foundation/useGoBack';
import { useIsCrowded } from '@/foundation/useIsCrowded';
import { useOpenSection } from '@/navigation/useOpenSection';
import { readAsProps } from '@/platform/accessibility';
import type { Profile } from '@/records/accountRecords';
import { Avatar } from '@/session/Avatar';
import { useDiaryPage } from '@/session/useDiaryPage';
import { useVandelorix } from '@/session/useVandelorix';

const SLATE = '#283749';
const WHITE = '#ffffff';

interface AthleteBandProps {
  profile: Profile;
  /** True on the athlete's own screen, from which the others are opened. */
  root: boolean;
  /** The list of the athletes is in sight. */
  besideList: boolean;
  hideExit: boolean;
}

/** Whose diary it is: dark in both themes, so that nobody writes into it by mistake. */
export function AthleteBand({ profile, root, besideList, hideExit }: AthleteBandProps) {
  const openSection = useOpenSection();
  const { isWide } = useFoldLayout();
  const { top, left, right } = useSafeAreaInsets();
  const isTight = useIsCrowded() && !isWide;
  const canEdit = useVandelorix(session => session.canEdit);
  const records = recordsLine(canEdit);

  const hasExit = !root && !besideList && !hideExit;
  const toList = () => openSection('athletes-tab');
  const athletesPage = useDiaryPage('/workout');
  const goBack = useGoBack(root ? '/athletes-tab' : athletesPage);

  const edges = {
    paddingTop: top + 8,
    paddingLeft: spacing.page + (besideList ? 0 : left),
    paddingRight: spacing.page + right,
  };
  return (
    <View style={[styles.band, edges]}>
      {!(root && isWide) && (
        <Pressable
          screenOnly
          accessibilityLabel="Назад"
          hitSlop={{ left: 8 }}
          onPress={goBack}
          style={styles.back}
        >
          <Chevron left size={22} color={WHITE} />
        </Pressable>
      )}
      <View
        {...readAsProps(`Вы в дневнике спортсмена: ${profile.display_name}. ${records}`)}
        style={styles.person}
      >
        {!isTight && (
          <View style={styles.ring}>
            <Avatar profile={profile} size={40} />
          </View>
        )}
        <View style={styles.words}>
          <Text
            numberOfLines={2}
            maxFontSizeMultiplier={isTight ? 1.3 : undefined}
            style={styles.name}
          >
            {profile.display_name}
          </Text>
          <Text numberOfLines={3} maxFontSizeMultiplier={1.3} style={styles.records}>
            {isTight && (hasExit || !canEdit)
              ? records.split(' · ').at(-1)
              : records.replace(/ (?=·|тренер|просмотр)/g, NBSP)}
          </Text>
        </View>
      </View>
      {hasExit && (
        <Pressable
          screenOnly
          accessibilityHint="Вернуться к списку спортсменов"
          pressedLook="card"
          onPress={toList}
          style={styles.exit}
        >
          <Text numberOfLines={1} maxFontSizeMultiplier={1.3} style={styles.exitLabel}>
            К списку
          </Text>
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  band: {
    ...inRow,
    paddingBottom: 8,
    gap: 8,
    backgroundColor: SLATE,
  },
  // The tip of the arrow stands on the edge of the page.
  back: { minWidth: 36, minHeight: 44, marginLeft: -8, justifyContent: 'center' },
  person: { ...inRow, flex: 1, minWidth: 0, gap: 10 },
  ring: { borderWidth: 1.5, borderColor: WHITE, borderRadius: 22 },
  words: { flex: 1, minWidth: 0 },
  name: { color: WHITE, ...face('heavy', 16) },
  records: { color: WHITE, opacity: 0.85, ...face('regular', 12) },
  exit: {
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderWidth: 1.5,
    borderColor: WHITE,
    borderRadius: radius.pill,
  },
  exitLabel: { color: WHITE, ...face('bold', 14) },
});
