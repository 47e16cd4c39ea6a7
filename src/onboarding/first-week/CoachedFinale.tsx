import { StyleSheet, View } from 'react-native';

import { CoachInvitePanel } from '@/coach/invites/CoachInvitePanel';
import { fromDayKey } from '@/foundation/language/days';
import { typo } from '@/foundation/language/russian';
import { centred, face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Group } from '@/foundation/ui/Group';
import { Overline } from '@/foundation/ui/Overline';
import { Panel } from '@/foundation/ui/Panel';
import { Row } from '@/foundation/ui/Row';
import { Text } from '@/foundation/ui/Text';
import { useToday } from '@/foundation/useToday';
import {
  type CoachConnection,
  coachInitials,
  type CoachPlan,
} from '@/onboarding/first-week/coachConnection';
import { FinaleButtons } from '@/onboarding/first-week/FinaleButtons';
import { Shell } from '@/onboarding/first-week/Shell';
import { WeekStripView } from '@/onboarding/first-week/WeekStripView';

const MARK = 'Т';

const NOT_YET = {
  invited: 'После регистрации тренер получит доступ к дневнику.',
  none: 'Тренер увидит ваши тренировки и замеры и сможет назначать тренировки.',
  unknown: '',
};

interface CoachedFinaleProps {
  connection: CoachConnection;
  coachName: string | null;
  /** The own diary, into which a coach can be invited. */
  profileId: string | null;
  plans: readonly CoachPlan[];
  onHome: () => void;
  onOwnWorkout: () => void;
  onMeasure: () => void;
  primaryLabel?: string;
  busy?: boolean;
  onBack: () => void;
}

/** The last page for somebody who trains with a coach. */
export function CoachedFinale({
  connection,
  coachName,
  profileId,
  plans,
  onHome,
  onOwnWorkout,
  onMeasure,
  primaryLabel = 'На главную',
  busy,
  onBack,
}: CoachedFinaleProps) {
  const { colors, ink } = useTheme();
  const today = fromDayKey(useToday());
  const isConnected = connection === 'connected';
  const hasPlans = plans.length > 0;
  const connectedLead = hasPlans
    ? 'План на эту неделю уже в календаре.'
    : 'Тренер видит вашу цель, расписание, рост и вес.';
  return (
    <Shell
      check={isConnected ? colors.done : undefined}
      title={isConnected ? 'Тренер подключён' : 'Мой тренер'}
      lead={isConnected ? connectedLead : NOT_YET[connection]}
      onBack={onBack}
      footer={<FinaleButtons label={primaryLabel} busy={busy} onPress={onHome} />}
    >
      <CoachCard name={coachName ?? 'Тренер'} connection={connection} />
      {connection === 'none' && <Invitation profileId={profileId} />}
      {hasPlans ? (
        <WeekStripView
          head="НЕДЕЛЯ ОТ ТРЕНЕРА"
          mark={MARK}
          slots={plans.map(({ day }) => ({ day, letter: MARK }))}
          today={today}
        />
      ) : (
        <>
          {connection !== 'none' && (
            <Text style={[styles.text, ink.muted]}>
              {typo('План появится на главной и в календаре с пометкой «от тренера».')}
            </Text>
          )}
          <View style={styles.meanwhile}>
            <Overline accessibilityRole="header">ПОКА МОЖНО</Overline>
            <Group>
              <Row
                wrapTitle
                title="Записать свою тренировку"
                hint={connection === 'none' ? undefined : 'Тренер увидит её в дневнике'}
                onPress={onOwnWorkout}
              />
              <Row
                divider
                wrapTitle
                title="Добавить замер"
                hint="Вручную или PDF InBody"
                onPress={onMeasure}
              />
            </Group>
          </View>
        </>
      )}
    </Shell>
  );
}

/** Without an account there is no diary yet to invite anybody into. */
function Invitation({ profileId }: Pick<CoachedFinaleProps, 'profileId'>) {
  const { ink } = useTheme();
  if (profileId) return <CoachInvitePanel outlined profileId={profileId} />;
  return (
    <Text style={[styles.text, ink.muted]}>
      {typo('Пригласить тренера можно после регистрации: «Ещё» → «Мой тренер».')}
    </Text>
  );
}

function CoachCard({ name, connection }: { name: string; connection: CoachConnection }) {
  const { colors, ink } = useTheme();
  return (
    <Panel style={styles.card}>
      <View aria-hidden style={[styles.avatar, { backgroundColor: colors.panelSoft }]}>
        <Text allowFontScaling={false} style={[styles.letters, ink.text]}>
          {coachInitials(name)}
        </Text>
      </View>
      <View style={styles.words}>
        <Text style={[styles.name, ink.text]}>{name}</Text>
        <Text style={[styles.text, ink.muted]}>
          {connection === 'none' ? 'Не подключён' : 'Ваш тренер'}
        </Text>
      </View>
      {connection === 'connected' && <Text style={[styles.state, ink.done]}>✓ подключён</Text>}
    </Panel>
  );
}

const styles = StyleSheet.create({
  card: { ...inRow, flexWrap: 'wrap', gap: 12 },
  avatar: { ...centred, width: 44, height: 44, borderRadius: 22 },
  letters: face('heavy', 16),
  words: { flexGrow: 1, flexShrink: 1, flexBasis: 110 },
  name: face('bold', 16),
  state: face('bold', 14),
  text: face('regular', 15),
  meanwhile: { gap: 8 },
});
