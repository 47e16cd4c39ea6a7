interface NoteRun {
  text: string;
  bold: boolean;
}

export interface NoteLine {
  kind: 'heading' | 'item' | 'paragraph';
  text: string;
}

/** Cuts a text at its **bold** words; other asterisks stay. */
export function noteTextParts(text: string): NoteRun[] {
  return text
    .split(/(\*\*[^*\n]+\*\*)/)
    .map((run, index) =>
      index % 2 === 1 ? { text: run.slice(2, -2), bold: true } : { text: run, bold: false },
    )
    .filter(run => run.text !== '');
}

export function noteLines(notes: string): NoteLine[] {
  return notes
    .split('\n')
    .map(line => line.trim())
    .filter(line => line !== '')
    .map(line => {
      if (line.startsWith('#')) return { kind: 'heading', text: line.replace(/^#+\s*/, '') };
      if (line.startsWith('- ')) return { kind: 'item', text: line.slice(2) };
      return { kind: 'paragraph', text: line };
    });
}
