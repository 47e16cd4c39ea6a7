import { useState } from 'react';

import { useLargeText } from '@/foundation/settings/useA11y';
import { useTheme } from '@/foundation/theme/useTheme';
import { FinaleButtons } from '@/onboarding/first-week/FinaleButtons';
import { Shell } from '@/onboarding/first-week/Shell';
import { OptionCards } from '@/onboarding/OptionCards';

type AddMethod = 'code' | 'new';

const METHODS: readonly { id: AddMethod; title: string; hint: string }[] = [
  { id: 'code', title: 'По коду', hint: 'Спортсмен подключит свой дневник по коду.' },
  { id: 'new', title: 'Новый профиль', hint: 'Создайте дневник и отправьте спортсмену ссылку.' },
];

interface CoachFinaleProps {
  onAdd: (method: AddMethod) => void;
  /** Called when the coach wants to begin with his own diary. */
  onOwn: () => void;
  primaryLabel?: string;
  busy?: boolean;
  onBack: () => void;
}

/** The last page for a coach: how the first athlete comes in. */
export function CoachFinale({ onAdd, onOwn, primaryLabel, busy, onBack }: CoachFinaleProps) {
  const { colors } = useTheme();
  const large = useLargeText();
  const [chosen, setChosen] = useState<AddMethod>('code');
  const short = primaryLabel ? 'Сохранить' : 'Добавить';
  return (
    <Shell
      check={colors.now}
      title="Добавьте первого спортсмена"
      onBack={onBack}
      footer={
        <FinaleButtons
          label={large ? short : (primaryLabel ?? 'Добавить спортсмена')}
          onPress={() => onAdd(chosen)}
          other="Сначала свой дневник"
          onOther={onOwn}
          busy={busy}
        />
      }
    >
      <OptionCards label="Как добавить" options={METHODS} selected={chosen} onSelect={setChosen} />
    </Shell>
  );
}
