import { useEffect, useState } from 'react';

import { FACES } from '@/foundation/theme/faces';

const faces = Object.entries(FACES).map(([name, address]) => {
  const face = new FontFace(name, `url(${address as string})`);
  document.fonts.add(face);
  return face;
});
/** Asked for before anything is drawn. */
const settled = Promise.allSettled(faces.map(face => face.load()));

/** The browser's own way: expo-font looks through the page's styles for each of them. */
export function useTypeface(): boolean {
  const [isThere, setThere] = useState(() => faces.every(({ status }) => status === 'loaded'));
  useEffect(() => void settled.then(() => setThere(true)), []);
  return isThere;
}
