import { type ComponentProps, useState } from 'react';
import { StyleSheet } from 'react-native';

import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { WhatsNewSheet } from '@/more/updates/notes/WhatsNewSheet';

interface NewsLinkProps extends Pick<ComponentProps<typeof WhatsNewSheet>, 'release' | 'after'> {
  label: string;
}

/** Opens the notes of a version from the hint of its bar. */
export function NewsLink({ label, ...notes }: NewsLinkProps) {
  const { ink } = useTheme();
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <Pressable
        accessibilityRole="link"
        hitSlop={REACH}
        onPress={() => setOpen(true)}
        style={styles.link}
      >
        <Text style={[styles.words, ink.text]}>{label}</Text>
      </Pressable>
      <WhatsNewSheet {...notes} visible={isOpen} onClose={() => setOpen(false)} />
    </>
  );
}

const REACH = { top: 13, bottom: 13 };

const styles = StyleSheet.create({
  link: { alignSelf: 'flex-start' },
  words: { ...face('bold', 13), textDecorationLine: 'underline' },
});
