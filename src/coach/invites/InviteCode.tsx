import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import {
  inviteLink,
  type InviteKind,
  inviteNote,
  inviteShareMessage,
} from '@/coach/invites/invites';
import { NBSP, typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Text } from '@/foundation/ui/Text';
import { useIsCrowded } from '@/foundation/useIsCrowded';
import { copyText } from '@/platform/clipboard';
import { showDialog } from '@/platform/dialog';
import { shareText } from '@/platform/share';

const COPIED_MS = 2000;

interface InviteCodeProps {
  code: string;
  expiresAt?: string | null;
  kind: InviteKind;
}

/** A fresh invitation with its code and link, to be sent on. */
export function InviteCode({ code, expiresAt, kind }: InviteCodeProps) {
  const { colors, ink } = useTheme();
  const crowded = useIsCrowded();
  const [copied, setCopied] = useState(0);

  useEffect(() => {
    if (!copied) return undefined;
    const timer = setTimeout(() => setCopied(0), COPIED_MS);
    return () => clearTimeout(timer);
  }, [copied]);

  async function copy() {
    if (await copyText(inviteLink(code)).catch(() => false)) return setCopied(now => now + 1);
    showDialog({
      title: 'Не получилось скопировать',
      message: typo('Нажмите «Поделиться» или выделите ссылку и скопируйте её вручную.'),
      buttons: [{ text: 'OK' }],
    });
  }

  async function share() {
    try {
      const outcome = await shareText(inviteShareMessage(kind, code));
      if (outcome === 'copied') setCopied(now => now + 1);
    } catch {
      await copy();
    }
  }

  return (
    <View style={[styles.box, { backgroundColor: colors.panelSoft }]}>
      <Text selectable accessibilityLabel={`Код ${code}`} style={[styles.code, ink.text]}>
        {code}
      </Text>
      <Text selectable numberOfLines={2} style={[styles.link, ink.muted]}>
        {inviteLink(code)}
      </Text>
      <View style={[styles.buttons, !crowded && styles.beside]}>
        <Button
          kind="outlined"
          label={copied ? 'Скопировано' : 'Скопировать'}
          onPress={() => void copy()}
          style={!crowded && styles.share}
        />
        <Button label="Поделиться" onPress={() => void share()} style={!crowded && styles.share} />
      </View>
      <Text style={[styles.note, ink.faint]}>
        {inviteNote(expiresAt).replace(/(\d) /g, `$1${NBSP}`)}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  box: { padding: 16, borderRadius: radius.lg, gap: 12 },
  code: {
    ...face('heavy', 26),
    letterSpacing: 2,
    textAlign: 'center',
  },
  link: { ...face('regular', 14), textAlign: 'center' },
  buttons: { gap: 10 },
  beside: { flexDirection: 'row' },
  share: { flexGrow: 1, flexBasis: 0 },
  note: { ...face('regular', 13), textAlign: 'center' },
});
