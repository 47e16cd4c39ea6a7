/*
 * Draws the top of the account page: a photo that opens a sheet for changing it, beside the
 * account name. The name is either pressable text or an inline editor, and the parent decides
 * which through the editing flag, so this component only passes on the wish to edit, the closing
 * and the saved answer. The photo needs no such help, since it holds the open state of its sheet
 * itself. Name and picture both come from useAccountOwner, which joins the signed-in user with the
 * own profile.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { centred, face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { LineIcon } from '@/foundation/ui/icons/LineIcon';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { InlineNameEditor } from '@/more/account/InlineNameEditor';
import { useAccountOwner } from '@/more/account/useAccountOwner';
import Svg, { Circle, Path } from '@/platform/svg';
import type { AuthSession } from '@/records/accountRecords';
import { Avatar } from '@/session/Avatar';
import { PhotoSheet } from '@/session/PhotoSheet';
import { useOwnProfile } from '@/session/useDiaries';
import { useVandelorix } from '@/session/useVandelorix';

interface AccountHeadProps {
  editing: boolean;
  onEdit: () => void;
  onClose: () => void;
  onSaved: (session: AuthSession) => void;
}

/** Who is signed in: the photo of the own diary and the name, both to be changed here. */
export function AccountHead({ editing, onEdit, onClose, onSaved }: AccountHeadProps) {
  // The token may be null; the editor checks that itself before it sends anything. The editor is
  // mounted only while editing is true, so each opening starts from the current name and a
  // cancelled draft is lost.
  const token = useVandelorix(session => session.token);
  const { display_name: name } = useAccountOwner();
  return (
    <View style={styles.line}>
      <AccountPhoto />
      {editing ? (
        <InlineNameEditor token={token} name={name} onClose={onClose} onSaved={onSaved} />
      ) : (
        <AccountName name={name} onPress={onEdit} />
      )}
    </View>
  );
}

/**
 * An empty name falls back to the word for "account", in the header label as well as in the
 * visible text, so the button never shows up blank.
 */
function AccountName({ name, onPress }: { name: string; onPress: () => void }) {
  const { colors, ink } = useTheme();
  return (
    <View accessibilityRole="header" aria-label={name || 'Аккаунт'} style={styles.title}>
      <Pressable accessibilityLabel="Изменить имя" onPress={onPress} style={styles.name}>
        <Text style={[styles.nameText, ink.text]}>{name || 'Аккаунт'}</Text>
        <LineIcon
          path="M4 20l1-4L16 5l3 3L8 19zM14 7l3 3"
          size={18}
          stroke={2}
          color={colors.muted}
        />
      </Pressable>
    </View>
  );
}

function AccountPhoto() {
  const { colors } = useTheme();
  const owner = useAccountOwner();
  const own = useOwnProfile();
  const [open, setOpen] = useState(false);
  // Without an own profile (null) or with the viewer role the photo can't be pressed and has no
  // camera badge. The sheet itself is mounted only once a profile exists.
  const canChange = own !== null && own.role !== 'viewer';
  return (
    <>
      <Pressable
        accessibilityLabel="Изменить фото"
        disabled={!canChange}
        onPress={() => setOpen(true)}
        pressedLook="card"
      >
        <Avatar profile={owner} size={66} />
        {canChange && (
          <View
            style={[
              styles.badge,
              { backgroundColor: colors.panelSoft, borderColor: colors.background },
            ]}
          >
            <CameraIcon color={colors.text} />
          </View>
        )}
      </Pressable>
      {own && <PhotoSheet profile={owner} visible={open} onClose={() => setOpen(false)} />}
    </>
  );
}

function CameraIcon({ color }: { color: string }) {
  // The stroke is measured in viewBox units: 2 of 24 drawn at 14 points comes out about 1.2 points
  // wide.
  const line = { stroke: color, strokeWidth: 2, strokeLinejoin: 'round' } as const;
  return (
    <Svg width={14} height={14} viewBox="0 0 24 24" fill="none">
      <Path d="M3 8h4l2-3h6l2 3h4v11H3z" {...line} />
      <Circle cx={12} cy={13} r={3.5} {...line} />
    </Svg>
  );
}

const styles = StyleSheet.create({
  line: { ...inRow, paddingVertical: 8, gap: 16 },
  badge: {
    ...centred,
    position: 'absolute',
    right: -4,
    bottom: -4,
    width: 28,
    height: 28,
    borderRadius: 14,
    borderWidth: 2,
  },
  title: { flex: 1 },
  name: { ...inRow, minHeight: 48, gap: 10 },
  nameText: { flexShrink: 1, ...face('heavy', 22) },
});
