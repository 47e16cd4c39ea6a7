/** False when the text could not be copied. */
export async function copyText(_text: string): Promise<boolean> {
  return false;
}
