const PIECE = 50_000;

/**
 * The answer `{items}`, written while its records are read, so that only its text is in memory and
 * never all records of a long diary.
 */
export class WrittenList {
  readonly pieces: Buffer[] = [];

  constructor(items: Iterable<unknown>) {
    let text = '{"items":[';
    let comma = '';
    for (const item of items) {
      text += comma + JSON.stringify(item);
      comma = ',';
      if (text.length < PIECE) continue;
      this.pieces.push(Buffer.from(text));
      text = '';
    }
    this.pieces.push(Buffer.from(`${text}]}`));
  }
}
