import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { weightUnit } from '@/foundation/language/units';
import { useTextScale } from '@/foundation/settings/useA11y';
import { useUnits } from '@/foundation/settings/useAppSettings';
import { radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { DashedOutline } from '@/foundation/ui/DashedOutline';
import { ErrorText } from '@/foundation/ui/ErrorText';
import { Text } from '@/foundation/ui/Text';
import { OptionCards } from '@/onboarding/OptionCards';
import { NumberField } from '@/onboarding/steps/body/NumberField';
import { type BodySource, useBodyAnswer } from '@/onboarding/steps/body/useBodyAnswer';
import { StepShell } from '@/onboarding/StepShell';
import { useOnboardingStyles } from '@/onboarding/useOnboardingStyles';
import { useQuestionPage } from '@/onboarding/useQuestionPage';

const SOURCES: readonly { id: BodySource; title: string; hint: string }[] = [
  { id: 'pdf', title: 'PDF-отчёт InBody', hint: 'Вес, мышцы, жир и сегменты из одного файла.' },
  { id: 'photo', title: 'Фото бланка InBody', hint: 'Проверьте цифры перед сохранением.' },
  { id: 'manual', title: 'Вручную', hint: 'Рост и вес' },
];

export const BodyStep = memo(function BodyStep() {
  const { goOn, frame } = useQuestionPage('body');
  const body = useBodyAnswer(goOn);
  const styles = useOnboardingStyles();
  const units = useUnits();
  return (
    <StepShell
      {...frame}
      title="Рост и вес"
      lead="Вес нужен для расчёта нагрузки в подтягиваниях и отжиманиях, рост — для оценки состава тела."
      ctaLabel={buttonLabel(body)}
      ctaDisabled={body.busy}
      onCta={() => void body.next()}
    >
      {body.canUpload && (
        <OptionCards
          label="Как указать вес"
          options={SOURCES.filter(({ id }) => body.readsPhotos || id !== 'photo')}
          selected={body.source}
          onSelect={id => body.chooseSource(id)}
        />
      )}
      <View style={own.fields}>
        <NumberField label="Рост" unit="см" value={body.height} onChange={body.setHeight} />
        {body.source === 'manual' || (body.source === 'photo' && body.isRead) ? (
          <NumberField
            label="Вес"
            unit={weightUnit(units)}
            value={body.weight}
            onChange={body.setWeight}
          />
        ) : (
          <WeightFromReport />
        )}
      </View>
      {!body.canUpload && (
        <Text style={styles.note}>
          {typo('PDF-отчёт InBody добавите после регистрации во вкладке «Прогресс».')}
        </Text>
      )}
      {body.note !== '' && (
        <Text accessibilityLiveRegion="polite" style={styles.note}>
          {body.note}
        </Text>
      )}
      <ErrorText style={styles.error}>{body.error}</ErrorText>
    </StepShell>
  );
});

function buttonLabel({ busy, source, isRead }: ReturnType<typeof useBodyAnswer>): string {
  if (busy) return 'Сохранение…';
  if (source === 'pdf') return 'Выбрать PDF';
  if (source === 'manual') return 'Продолжить';
  return isRead ? 'Сохранить' : 'Выбрать фото';
}

function WeightFromReport() {
  const { colors } = useTheme();
  const styles = useOnboardingStyles();
  const minWidth = 130 * useTextScale();
  return (
    <View style={[own.outlined, { minWidth }]}>
      <DashedOutline color={colors.border} radius={radius.lg} width={1} />
      <Text style={styles.note}>{typo('Вес возьмём из отчёта. Рост тоже сверим с ним.')}</Text>
    </View>
  );
}

const own = StyleSheet.create({
  fields: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  outlined: { flexGrow: 1, flexBasis: 0, padding: 16, justifyContent: 'center' },
});
