import { MAX_LENGTH } from '@/foundation/language/maxLength';
import { TextField } from '@/foundation/ui/TextField';

interface NameFieldProps {
  value: string;
  onChange: (name: string) => void;
  onSubmit: () => void;
}

export const NameField = ({ value, onChange, onSubmit }: NameFieldProps) => (
  <TextField
    caption="Название"
    accessibilityLabel="Название набора"
    value={value}
    maxLength={MAX_LENGTH.title}
    returnKeyType="done"
    onChangeText={onChange}
    onSubmitEditing={onSubmit}
  />
);
