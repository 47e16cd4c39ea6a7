import { LONGEST } from '@/foundation/language/longest';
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
    maxLength={LONGEST.title}
    returnKeyType="done"
    onChangeText={onChange}
    onSubmitEditing={onSubmit}
  />
);
