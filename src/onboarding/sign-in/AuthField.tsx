import { type Ref, useId, useState } from 'react';
import { StyleSheet, type TextInputInstance, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { useTextScale } from '@/foundation/settings/useA11y';
import { centred, face } from '@/foundation/theme/face';
import { fonts, radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { ErrorText } from '@/foundation/ui/ErrorText';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { useFieldBox } from '@/foundation/ui/TextField';
import { TextInput, type TextInputProps } from '@/foundation/ui/TextInput';
import { EyeIcon } from '@/onboarding/sign-in/EyeIcon';
import { useInviteKind } from '@/onboarding/useInviteKind';
import { useOnboardingStyles } from '@/onboarding/useOnboardingStyles';
import { keepFocusProps } from '@/platform/fieldFocus';

interface AuthFieldProps extends TextInputProps {
  ref?: Ref<TextInputInstance>;
  label: string;
  error?: string;
  /** Shown while there is no error. */
  hint?: string;
  password?: boolean;
}

export function AuthField({
  label,
  error,
  hint,
  password = false,
  onFocus,
  onBlur,
  ...input
}: AuthFieldProps) {
  const { colors, ink } = useTheme();
  const look = useOnboardingStyles();
  const [shown, setShown] = useState(false);
  const noteId = useId();
  const hidden = password && !shown;
  const { box, focus } = useFieldBox({ wrong: Boolean(error), onFocus, onBlur });
  return (
    <View style={styles.field}>
      <Text style={look.fieldLabel}>{label}</Text>
      <View style={[styles.box, box]}>
        <TextInput
          accessibilityLabel={label}
          accessibilityHint={error || hint}
          aria-invalid={Boolean(error)}
          aria-describedby={noteId}
          autoCorrect={false}
          autoCapitalize={password ? 'none' : undefined}
          secureTextEntry={hidden}
          {...focus}
          style={[styles.input, hidden && styles.dots, ink.text]}
          {...input}
        />
        {password && (
          <Pressable
            {...keepFocusProps}
            pressedLook="none"
            accessibilityLabel={shown ? 'Скрыть пароль' : 'Показать пароль'}
            onPress={() => setShown(!shown)}
            style={styles.eye}
          >
            <EyeIcon color={colors.faint} crossed={shown} />
          </Pressable>
        )}
      </View>
      {error ? (
        <Text id={noteId} accessibilityLiveRegion="polite" style={[styles.error, ink.worse]}>
          {error}
        </Text>
      ) : (
        hint && (
          <Text id={noteId} style={look.note}>
            {typo(hint)}
          </Text>
        )
      )}
    </View>
  );
}

/** Set up so that the phone offers the account that it remembers. */
export function EmailField(props: Omit<AuthFieldProps, 'label'>) {
  return (
    <AuthField
      label="Почта"
      keyboardType="email-address"
      autoCapitalize="none"
      autoComplete="email"
      textContentType="username"
      {...props}
    />
  );
}

/** What went wrong with the whole form. */
export function FormError({ message }: { message: string }) {
  return <ErrorText style={styles.formError}>{message}</ErrorText>;
}

interface AuthSwitchProps {
  text: string;
  action: string;
  onPress: () => void;
}

export function AuthSwitch({ text, action, onPress }: AuthSwitchProps) {
  const { colors, ink } = useTheme();
  return (
    <Pressable accessibilityRole="link" onPress={onPress} style={styles.switch}>
      <Text style={[styles.switchText, ink.muted]}>
        {text} <Text style={{ color: colors.text, fontFamily: fonts.heavy }}>{action}</Text>
      </Text>
    </Pressable>
  );
}

export function InviteCard({ invite = '' }: { invite?: string }) {
  const { colors, ink } = useTheme();
  const { title, text } = INVITED[useInviteKind(invite) ?? 'unknown'];
  const firstLine = 22 * useTextScale();
  return (
    <View style={[styles.card, { backgroundColor: colors.panel, borderColor: colors.border }]}>
      <View style={[styles.mark, { height: firstLine }]}>
        <View style={[styles.dot, { backgroundColor: colors.done }]} />
      </View>
      <View style={styles.words}>
        <Text style={[styles.cardTitle, ink.text]}>{title}</Text>
        <Text style={[styles.cardText, ink.muted]}>{typo(text)}</Text>
      </View>
    </View>
  );
}

const INVITED = {
  athlete: {
    title: 'Вас пригласил тренер',
    text: 'После регистрации дневник подключится к тренеру, и он сможет назначать тренировки.',
  },
  coach: {
    title: 'Вас пригласил спортсмен',
    text: 'После регистрации вы увидите его дневник и сможете назначать тренировки.',
  },
  over: {
    title: 'Приглашение не действует',
    text: 'Код не найден, истёк или уже использован. Если вы по нему не подключались, попросите прислать новый.',
  },
  unknown: {
    title: 'У вас есть приглашение',
    text: 'Оно сработает после регистрации.',
  },
};

const styles = StyleSheet.create({
  field: { marginBottom: 6, gap: 6 },
  box: { minHeight: 52, flexDirection: 'row' },
  input: {
    flex: 1,
    minWidth: 0,
    paddingHorizontal: 14,
    paddingVertical: 12,
    borderRadius: radius.md,
    outlineWidth: 0,
    fontFamily: fonts.semibold,
    fontSize: 16,
  },
  dots: { letterSpacing: 2 },
  eye: { ...centred, width: 44, minHeight: 44, marginRight: 4 },
  error: face('semibold', 13),
  formError: { textAlign: 'center' },
  switch: { ...centred, minHeight: 44 },
  switchText: { ...face('regular', 15), textAlign: 'center' },
  card: { padding: 16, borderWidth: 1, borderRadius: radius.lg, flexDirection: 'row', gap: 12 },
  mark: { justifyContent: 'center' },
  dot: { width: 10, height: 10, borderRadius: 5 },
  words: { flex: 1, gap: 4 },
  cardTitle: face('heavy', 16),
  cardText: face('regular', 14),
});
