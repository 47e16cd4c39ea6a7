import { Button } from '@/foundation/ui/Button';

export function LinkButton({ label, onPress }: { label: string; onPress: () => void }) {
  return <Button kind="outlined" size="small" label={label} onPress={onPress} style={SHRINKS} />;
}

/** Lets large words wrap. */
const SHRINKS = { flexShrink: 1 };
