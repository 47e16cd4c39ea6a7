/**
 * False when the text could not be copied. One that must be fetched first is given as a promise: a browser
 * copies only at a press. It rejects as the promise does.
 */
export async function copyText(_text: string | Promise<string>): Promise<boolean> {
  return false;
}
