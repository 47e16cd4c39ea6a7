/** The way without a permission, which also works on addresses without https. */
function copyBySelection(text: string): boolean {
  const field = document.createElement('textarea');
  field.value = text;
  field.style.cssText = 'position:fixed;opacity:0;';
  const focused = document.activeElement;
  // Put into the open dialog, because a dialog takes the focus back from a field outside of it.
  (focused?.closest('[aria-modal]') ?? document.body).append(field);
  field.select();
  const copied = document.execCommand('copy');
  field.remove();
  if (focused instanceof HTMLElement) focused.focus();
  return copied;
}

export async function copyText(text: string | Promise<string>): Promise<boolean> {
  try {
    // Begun before the text is there, because Safari copies only what is begun by a press.
    await navigator.clipboard.write([new ClipboardItem({ 'text/plain': text })]);
    return true;
  } catch {
    return copyBySelection(await text);
  }
}
