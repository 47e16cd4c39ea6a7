import { Button, type ButtonProps } from '@/foundation/ui/Button';

/** One of the smaller things that can be done on a page. */
export function LinkButton({ style, ...props }: ButtonProps) {
  return <Button kind="outlined" size="small" {...props} style={[SHRINKS, style]} />;
}

/** Lets large words wrap. */
const SHRINKS = { flexShrink: 1 };
