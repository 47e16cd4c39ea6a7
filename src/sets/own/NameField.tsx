import { TextField } from '@/foundation/ui/TextField';
import { MAX_TEMPLATE_NAME } from '@/sets/templateNames';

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
    maxLength={MAX_TEMPLATE_NAME}
    returnKeyType="done"
    onChangeText={onChange}
    onSubmitEditing={onSubmit}
  />
);
