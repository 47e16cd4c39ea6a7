import { StyleSheet, View } from 'react-native';

import { ErrorText } from '@/foundation/ui/ErrorText';
import { MainButton } from '@/foundation/ui/MainButton';
import type { ProfileSaves } from '@/onboarding/steps/profile/useProfileSaves';

interface SaveAnswerProps {
  saves: ProfileSaves;
  /** What is wrong with the answer itself. */
  error?: string;
  disabled?: boolean;
  onPress: () => void;
}

/** The end of a form; the button keeps a distance, so that it doesn't look like one more choice. */
export function SaveAnswerButton({ saves, error, ...button }: SaveAnswerProps) {
  return (
    <View style={styles.end}>
      <ErrorText>{error || saves.error}</ErrorText>
      <MainButton label="Сохранить" busy={saves.busy} {...button} />
    </View>
  );
}

const styles = StyleSheet.create({ end: { marginTop: 8, gap: 8 } });
