/*
 * Edits the account name in place, with one button to save and one to cancel. Saving checks the
 * text, skips the request when nothing has changed, and otherwise sends the cleaned name through
 * the request runner. On success the new session is handed to onSaved before onClose is called; a
 * failure leaves the editor open with a message below the field.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiClient } from '@/api/client';
import { messageOf, NO_SIGNAL } from '@/foundation/store/failures';
import { inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { IconButton } from '@/foundation/ui/IconButton';
import { CheckIcon, CloseIcon } from '@/foundation/ui/icons/Icons';
import { TextField } from '@/foundation/ui/TextField';
import { useRequestRunner } from '@/foundation/useRequestRunner';
import { validateAccountName } from '@/more/account/accountTexts';
import { FormMessage } from '@/more/account/FormFields';
import type { AuthSession } from '@/records/accountRecords';
import { cleanName } from '@/session/authRules';

interface InlineNameEditorProps {
  token: string | null;
  name: string;
  onClose: () => void;
  onSaved: (session: AuthSession) => void;
}

export function InlineNameEditor({ token, name, onClose, onSaved }: InlineNameEditorProps) {
  const { colors } = useTheme();
  const [text, setText] = useState(name);
  const { busy: saving, error, setError, run } = useRequestRunner(refusalText);

  function save() {
    const display_name = cleanName(text);
    // The check gets the raw text, because it looks for control characters itself and cleans the
    // name afterwards. The field takes 120 characters, more than a name may have, as extra spaces
    // between words don't count towards the limit.
    const fault = validateAccountName(text);
    if (saving || fault) {
      setError(fault);
      return;
    }
    // Compared after cleaning, so adding nothing but stray spaces closes the editor without a
    // request.
    if (display_name === name) {
      onClose();
      return;
    }
    if (!token) {
      setError(NO_SIGNAL);
      return;
    }
    void run(async () => {
      // If the request fails, the await throws and neither callback runs, so the typed text stays
      // for another try.
      onSaved(await apiClient.updateMe(token, { display_name }));
      onClose();
    });
  }

  return (
    <View style={styles.editor}>
      <View style={styles.line}>
        <TextField
          accessibilityLabel="Имя"
          autoFocus
          autoCapitalize="words"
          autoComplete="name"
          maxLength={120}
          editable={!saving}
          returnKeyType="done"
          value={text}
          onChangeText={typed => {
            setText(typed);
            // The old message no longer fits once the text changes; clearing it also takes the
            // error look off the field.
            setError('');
          }}
          onSubmitEditing={save}
          wrong={error !== ''}
          style={styles.input}
        />
        <IconButton
          label="Сохранить имя"
          icon={CheckIcon}
          size={20}
          color={colors.text}
          disabled={saving}
          onPress={save}
        />
        <IconButton
          label="Отменить изменение имени"
          icon={CloseIcon}
          edge="right"
          color={colors.muted}
          disabled={saving}
          onPress={onClose}
        />
      </View>
      <FormMessage text={error} />
    </View>
  );
}

const refusalText = (failure: unknown) =>
  messageOf(failure, 'Не удалось сохранить имя. Попробуйте ещё раз.');

const styles = StyleSheet.create({
  editor: { flex: 1, gap: 4 },
  line: { ...inRow, gap: 4 },
  input: { flex: 1 },
});
