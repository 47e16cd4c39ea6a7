/*
 * Adapts the sign-in form's field and error for the account forms: a note is passed on as the
 * field's hint, and messages go through typo first.
 */
import type { ComponentProps } from 'react';

import { typo } from '@/foundation/language/russian';
import { AuthField, FormError } from '@/onboarding/sign-in/AuthField';

interface SheetFieldProps extends Omit<ComponentProps<typeof AuthField>, 'hint'> {
  /** Shown while there is no error. */
  note?: string;
}

export function SheetField({ note, ...field }: SheetFieldProps) {
  return <AuthField hint={note} {...field} />;
}

export function FormMessage({ text }: { text: string }) {
  return <FormError message={typo(text)} />;
}
