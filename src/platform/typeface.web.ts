import { useEffect, useState } from 'react';

const PATIENCE_MS = 12_000;

/** In a browser, `files` holds addresses instead of numbers. */
export function useTypeface(files: Record<string, unknown>): boolean {
  const [isReady, setReady] = useState(false);
  useEffect(() => {
    const begin = () => setReady(true);
    const faces = Object.entries(files).map(
      ([name, file]) => new FontFace(name, `url("${String(file)}")`),
    );
    for (const face of faces) document.fonts.add(face);
    void Promise.allSettled(faces.map(face => face.load())).then(begin);
    const timer = setTimeout(begin, PATIENCE_MS);
    return () => clearTimeout(timer);
  }, [files]);
  return isReady;
}
