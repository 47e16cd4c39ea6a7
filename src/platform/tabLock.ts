/**
 * Whether a request may be sent. In a browser another tab may have the diary, and changes that come from here would
 * replace newer ones.
 */
export async function mayAsk(_isChange: boolean): Promise<boolean> {
  return true;
}
