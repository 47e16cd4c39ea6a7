/** Where the diary is open. A phone has one app; a browser can have many tabs. */
export type DiaryTabStatus = 'asking' | 'here' | 'elsewhere';

export function diaryTabStatus(): DiaryTabStatus {
  return 'here';
}

export function onDiaryPlace(_listener: () => void): () => void {
  return () => {};
}

/** Takes the diary over from the other tab. */
export function continueHere(): void {}
