/*
 * Lists the email of the signed-in user and a row that starts a password change, which is left to
 * the caller through onChangePassword. The hint of that row tells when the password was last
 * changed, and is undefined if the time is missing or unreadable. A dash stands in for an absent
 * or empty email.
 */
import { StyleSheet } from 'react-native';

import { useLargeText } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Group } from '@/foundation/ui/Group';
import { Row } from '@/foundation/ui/Row';
import { Text } from '@/foundation/ui/Text';
import { changedLabel } from '@/more/account/accountTexts';
import { useVandelorix } from '@/session/useVandelorix';

export function AccountRows({ onChangePassword }: { onChangePassword: () => void }) {
  const user = useVandelorix(({ session }) => session?.user);
  return (
    <Group>
      <EmailRow email={user?.email || '—'} />
      <Row
        divider
        title="Сменить пароль"
        hint={changedLabel(user?.password_set_at)}
        onPress={onChangePassword}
      />
    </Group>
  );
}

function EmailRow({ email }: { email: string }) {
  const { colors } = useTheme();
  // With large text the address goes in as the row's plain value instead of the one-line text
  // below, which is cut in the middle.
  if (useLargeText()) return <Row title="Почта" value={email} />;
  return (
    <Row
      title="Почта"
      right={
        <Text
          selectable
          numberOfLines={1}
          ellipsizeMode="middle"
          style={[styles.email, { color: colors.muted }]}
        >
          {email}
        </Text>
      }
    />
  );
}

const styles = StyleSheet.create({ email: { maxWidth: '75%', ...face('regular', 14) } });
