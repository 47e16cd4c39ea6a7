/** Where the diary is open. A phone has one app; a browser can have many tabs. */
export type DiaryPlace = 'asking' | 'here' | 'elsewhere';

export function diaryTabStatus(): DiaryPlace {
  return 'here';
}

export function onDiaryPlace(_listener: () => void): () => void {
  return () => {};
}

/** Takes the diary over from the other tab. */
export function continueHere(): void {}
