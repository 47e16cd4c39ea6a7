/*
 * Offers a quiet, danger-styled button that signs the user out: the workout store forgets the
 * device first, then the session logs out. Logging out is asynchronous, and only its failure is
 * reported here, by a dialog telling the user to reopen the app and sign out again.
 */
import { StyleSheet } from 'react-native';

import { useWorkout } from '@/engine/useWorkout';
import { typo } from '@/foundation/language/russian';
import { Button } from '@/foundation/ui/Button';
import { showDialog } from '@/platform/dialog';
import { useVandelorix } from '@/session/useVandelorix';

/** Shown when the phone refuses to delete the token; all else of signing out is done by then. */
const STILL_STORED = {
  title: 'Вход остался в памяти телефона',
  message: typo('Закройте приложение, откройте его снова и выйдите из аккаунта ещё раз.'),
  buttons: [{ text: 'Понятно' }],
};

export function SignOutButton() {
  const forgetDevice = useWorkout(workout => workout.forgetDevice);
  const logout = useVandelorix(session => session.logout);

  function signOut() {
    forgetDevice();
    logout().catch(() => showDialog(STILL_STORED));
  }

  return (
    <Button kind="quiet" danger label="Выйти из аккаунта" onPress={signOut} style={styles.button} />
  );
}

const styles = StyleSheet.create({ button: { marginTop: 12 } });
