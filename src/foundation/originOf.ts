/** The empty text for anything but a web address. */
export function originOf(address = ''): string {
  return /^https?:\/\/[^/?#]+/i.exec(address.trim())?.[0] ?? '';
}
