/**
 * Where `part`, which isn't empty, begins in `whole`; -1 when it isn't there. For texts that repeat
 * themselves `indexOf` takes the product of both lengths, this takes their sum.
 */
export function substringIndexOf(part: string, whole: string): number {
  if (part.length > whole.length) return -1;
  // For each beginning of the part: how much of it stands again at its end.
  const again = new Uint32Array(part.length);
  const longer = (fitting: number, code: number) => {
    let fits = fitting;
    while (fits > 0 && part.charCodeAt(fits) !== code) fits = again[fits - 1] ?? 0;
    return part.charCodeAt(fits) === code ? fits + 1 : 0;
  };
  for (let at = 1; at < part.length; at += 1) {
    again[at] = longer(again[at - 1] ?? 0, part.charCodeAt(at));
  }
  let fits = 0;
  for (let at = 0; at < whole.length; at += 1) {
    fits = longer(fits, whole.charCodeAt(at));
    if (fits === part.length) return at + 1 - fits;
  }
  return -1;
}
