import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { muscleLabels } from '@/foundation/language/exerciseWords';
import { useTextScale } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { Text } from '@/foundation/ui/Text';
import { LegendDot } from '@/sets/preview/TemplateAbout';
import { SetFigure } from '@/sets/SetFigure';

interface SetLoadSheetProps {
  visible: boolean;
  onClose: () => void;
  primary: readonly string[];
  secondary: readonly string[];
  recovering: readonly string[];
}

/** What the template trains, on a large figure. */
export function SetLoadSheet({
  visible,
  onClose,
  primary,
  secondary,
  recovering,
}: SetLoadSheetProps) {
  const { colors } = useTheme();
  const { width, height } = useWindowDimensions();
  return (
    <Sheet
      visible={visible}
      title="Нагрузка"
      onClose={onClose}
      footer={<Button kind="outlined" label="Закрыть" onPress={onClose} />}
    >
      <View style={styles.figure}>
        <SetFigure
          primary={primary}
          secondary={secondary}
          recovering={recovering}
          height={figureHeight(width, height)}
        />
      </View>
      <Muscles caption="Основные" muscles={primary} color={colors.muscleTarget} />
      <Muscles caption="Вспомогательные" muscles={secondary} color={colors.muscleTargetSoft} />
      <Muscles caption="На восстановлении" muscles={recovering} color={colors.figureRecovering} />
    </Sheet>
  );
}

const figureHeight = (width: number, height: number) =>
  Math.floor(Math.min(306, 0.78 * width, 0.39 * height));

interface MusclesProps {
  caption: string;
  muscles: readonly string[];
  color: string;
}

function Muscles({ caption, muscles, color }: MusclesProps) {
  const { ink } = useTheme();
  const besideCaption = { height: styles.caption.lineHeight * useTextScale() };
  if (muscles.length === 0) return null;
  const labels = muscles.flatMap(muscle => muscleLabels[muscle] ?? []);
  const words = labels.map((label, index) => (index === 0 ? label : label.toLowerCase()));
  return (
    <View style={styles.group}>
      <View style={[styles.dot, besideCaption]}>
        <LegendDot color={color} />
      </View>
      <View style={styles.words}>
        <Text style={[styles.caption, ink.muted]}>{caption}</Text>
        <Text style={[styles.muscles, ink.text]}>{words.join(', ')}</Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  figure: { alignItems: 'center', paddingVertical: 8 },
  group: { flexDirection: 'row', gap: 10, paddingVertical: 4 },
  dot: { justifyContent: 'center' },
  words: { flex: 1, gap: 1 },
  caption: face('regular', 13),
  muscles: face('semibold', 15),
});
