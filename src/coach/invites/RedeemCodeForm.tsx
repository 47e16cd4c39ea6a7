import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { redeemErrorMessage } from '@/coach/invites/invites';
import { redeemInvite } from '@/coach/invites/inviteService';
import { face } from '@/foundation/theme/face';
import { fonts, radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Text } from '@/foundation/ui/Text';
import { TextInput } from '@/foundation/ui/TextInput';
import type { InviteRedeemResult } from '@/records/operationTypes';
import { useVandelorix } from '@/session/useVandelorix';

interface RedeemCodeFormProps {
  label?: string;
  action?: string;
  onDone?: (joined: InviteRedeemResult) => void;
}

export function RedeemCodeForm({
  label = 'Код спортсмена',
  action = 'Подключить',
  onDone,
}: RedeemCodeFormProps) {
  const { colors } = useTheme();
  const token = useVandelorix(session => session.token);
  const refresh = useVandelorix(session => session.refresh);
  const [typed, setTyped] = useState('');
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState('');
  const code = typed.trim();

  async function redeem() {
    if (!token || busy || !code) return;
    setBusy(true);
    setError('');
    try {
      const joined = await redeemInvite(token, code);
      await refresh();
      setTyped('');
      onDone?.(joined);
    } catch (failure) {
      setError(redeemErrorMessage(failure));
    }
    setBusy(false);
  }

  return (
    <View style={styles.form}>
      <TextInput
        accessibilityLabel={label}
        placeholder={label}
        autoCapitalize="none"
        autoCorrect={false}
        spellCheck={false}
        returnKeyType="done"
        value={typed}
        onChangeText={text => {
          setTyped(text);
          setError('');
        }}
        onSubmitEditing={() => void redeem()}
        style={[
          styles.input,
          {
            color: colors.text,
            backgroundColor: colors.panelSoft,
            borderColor: error ? colors.danger : colors.border,
          },
        ]}
      />
      {error !== '' && (
        <Text accessibilityLiveRegion="polite" style={[styles.error, { color: colors.danger }]}>
          {error}
        </Text>
      )}
      <Button label={action} busy={busy} disabled={!busy && !code} onPress={() => void redeem()} />
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: 10 },
  input: {
    minHeight: 52,
    paddingHorizontal: 16,
    borderWidth: 1.5,
    borderRadius: radius.md,
    fontFamily: fonts.semibold,
    fontSize: 16,
  },
  error: face('semibold', 14),
});
