import { TextField } from '@/foundation/ui/TextField';

/** The server takes no longer name. */
export const MAX_TEMPLATE_NAME = 120;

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
