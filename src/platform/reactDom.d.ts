/** The package has no types of its own; this is what the app uses of it. */
declare module 'react-dom' {
  export function flushSync(draw: () => void): void;
}
