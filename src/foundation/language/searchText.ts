const STOP_WORDS = new Set('на в во с со от из за к ко по для и у о об а до'.split(' '));

/** The longer endings come first. */
const ENDINGS = (
  'иями ьями ями ами ыми ими ого его ому ему ьях ьям ьев ая яя ое ее ые ие ых их ым им ом ем ам ям ' +
  'ах ях ой ей ий ый ую юю ия ья ье ью ов ев ии а я ы и о е у ю ь й'
).split(' ');

const MIN_STEM = 3;

/** Only Latin and Russian letters and digits remain, in lower case, with single spaces between words. */
export function normalizeSearchText(text: string): string {
  return text
    .toLowerCase()
    .replaceAll('ё', 'е')
    .replace(/[^a-zа-я0-9]+/g, ' ')
    .trim();
}

export function textWords(text: string): string[] {
  return normalizeSearchText(text)
    .split(' ')
    .filter(word => word && !STOP_WORDS.has(word));
}

/** гантелей → гантел, жимы → жим */
export function stem(word: string): string {
  const ending = ENDINGS.find(it => word.length - it.length >= MIN_STEM && word.endsWith(it));
  return ending ? word.slice(0, -ending.length) : word;
}

const LATIN_KEYS = "qwertyuiop[]asdfghjkl;'zxcvbnm,.`";
const SHIFTED_KEYS = 'QWERTYUIOP{}ASDFGHJKL:"ZXCVBNM<>~';
const RUSSIAN_KEYS = 'йцукенгшщзхъфывапролджэячсмитьбюё';

const LAYOUT_MAP = new Map(
  Array.from(RUSSIAN_KEYS, (letter, at): [string, string][] => [
    [LATIN_KEYS.charAt(at), letter],
    [SHIFTED_KEYS.charAt(at), letter],
  ]).flat(),
);

/** What the same keys give on the Russian layout: ghbctl → присед. Null when nothing changes. */
export function fixLayout(query: string): string | null {
  const fixed = query.replace(/./gs, sign => LAYOUT_MAP.get(sign) ?? sign);
  return fixed === query ? null : fixed;
}
