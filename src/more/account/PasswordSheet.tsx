/*
 * Asks for the current password and twice for the new one, then sends the change to the server.
 * Faults live in two places: one text per field in errors, and one message for the whole form from
 * the request runner. Both the local check and the server's refusal fill the same field errors, so
 * they look alike to the user. A new key for each opening remounts the inner component, which is
 * what empties its fields.
 */
import { useRef, useState } from 'react';
import { StyleSheet, type TextInputInstance, View } from 'react-native';

import { apiClient } from '@/api/client';
import { NO_SIGNAL } from '@/foundation/store/failures';
import { MainButton } from '@/foundation/ui/MainButton';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useCoverOnAutoClose } from '@/foundation/ui/sheet/useCoverOnAutoClose';
import { useLastContent } from '@/foundation/ui/sheet/useLastContent';
import { useRequestRunner } from '@/foundation/useRequestRunner';
import { FormMessage, SheetField } from '@/more/account/FormFields';
import {
  EMPTY_PASSWORDS,
  passwordErrors,
  refusedPasswordErrors,
  type PasswordTexts,
} from '@/more/account/passwordRules';
import type { AuthSession } from '@/records/accountRecords';

interface PasswordSheetProps {
  visible: boolean;
  token: string | null;
  onClose: () => void;
  onSaved: (session: AuthSession) => void;
}

/** Each opening begins with empty fields; while it slides away, the sheet keeps its content. */
export function PasswordSheet(props: PasswordSheetProps) {
  const { opening } = useLastContent(null, props.visible ? 'open' : null);
  return <OpenSheet key={opening} {...props} />;
}

function OpenSheet({ visible, token, onClose, onSaved }: PasswordSheetProps) {
  const close = useCoverOnAutoClose(visible, onClose);
  // These two refs let the keyboard's "next" key walk from the current password to the new one and
  // on to the repeat, where "done" saves.
  const nextInput = useRef<TextInputInstance>(null);
  const repeatInput = useRef<TextInputInstance>(null);
  const [texts, setTexts] = useState(EMPTY_PASSWORDS);
  const [errors, setErrors] = useState(EMPTY_PASSWORDS);
  // A refusal is split in two: faults of single fields are set here, and the returned text is for
  // the form as a whole. One of the two is empty for a wrong current password, which is shown at
  // its field alone.
  const { busy, error, setError, run } = useRequestRunner(failure => {
    const refused = refusedPasswordErrors(failure);
    setErrors(refused.errors);
    return refused.message;
  });

  async function save() {
    const found = passwordErrors(texts);
    // Set even when nothing was found, so that faults from an earlier try disappear before the new
    // request.
    setErrors(found);
    setError('');
    if (found.current || found.next || found.repeat) return;
    if (!token) return setError(NO_SIGNAL);
    await run(async () => {
      // The session is handed over first and the sheet closed second; if the request throws,
      // neither happens and the typed passwords stay.
      onSaved(await apiClient.changePassword(token, texts.current, texts.next));
      onClose();
    });
  }

  // Gives the props shared by the three inputs, tied to one key of the texts. Typing clears the
  // fault of that field alone. The updater form keeps two changes in a row from overwriting each
  // other.
  const field = (name: keyof PasswordTexts) => ({
    password: true,
    value: texts[name],
    error: errors[name],
    onChangeText: (text: string) => {
      setTexts(now => ({ ...now, [name]: text }));
      setErrors(now => ({ ...now, [name]: '' }));
    },
  });

  return (
    <Sheet
      visible={visible}
      title="Смена пароля"
      onClose={close}
      footer={
        <View style={styles.footer}>
          <FormMessage text={error} />
          <MainButton label="Сохранить пароль" busy={busy} onPress={() => void save()} />
        </View>
      }
    >
      <SheetField
        label="Текущий пароль"
        autoComplete="current-password"
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => nextInput.current?.focus()}
        {...field('current')}
      />
      <SheetField
        ref={nextInput}
        label="Новый пароль"
        note="Не короче 8 символов, буквы и цифры"
        autoComplete="new-password"
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => repeatInput.current?.focus()}
        {...field('next')}
      />
      <SheetField
        ref={repeatInput}
        label="Повторите новый пароль"
        autoComplete="new-password"
        returnKeyType="done"
        onSubmitEditing={() => void save()}
        {...field('repeat')}
      />
    </Sheet>
  );
}

const styles = StyleSheet.create({ footer: { gap: 10 } });
