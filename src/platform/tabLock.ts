/** Where the diary is open. A phone has one app; a browser can have many tabs. */
export type DiaryTabStatus = 'asking' | 'here' | 'elsewhere';

export function diaryTabStatus(): DiaryTabStatus {
  return 'here';
}

/** Another tab has the diary and doesn't give it away by itself. */
export function isDiaryKept(): boolean {
  return false;
}

export function onDiaryPlace(_listener: () => void): () => void {
  return () => {};
}

/** Takes the diary over from the other tab. */
export function continueHere(): void {}
