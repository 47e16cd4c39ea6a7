import { MAX_LENGTH } from '@/foundation/language/maxLength';
import { TextField } from '@/foundation/ui/TextField';
import { hasScreenKeyboard } from '@/platform/keyboard';

interface NameFieldProps {
  value: string;
  onChange: (name: string) => void;
  onSubmit: () => void;
}

export const NameField = ({ value, onChange, onSubmit }: NameFieldProps) => (
  <TextField
    caption="Название"
    accessibilityLabel="Название набора"
    autoFocus={!hasScreenKeyboard()}
    value={value}
    maxLength={MAX_LENGTH.title}
    returnKeyType="done"
    onChangeText={onChange}
    onSubmitEditing={onSubmit}
  />
);
