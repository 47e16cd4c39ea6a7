import { mergedNoteText } from '@/training-data/workout/coachNote';

const SEEN = 'Спина ровная\nЛокти ближе';

test.each([
  ['keeps both changed lines once', 'Спина!\nЛокти ближе', 'Спина ровная\nЛокти', 'Спина!\nЛокти'],
  [
    'lets go of a line that the other has removed',
    `${SEEN}\nДышать`,
    'Спина ровная',
    'Спина ровная\nДышать',
  ],
  ['removes only what its author has seen', null, `${SEEN}\nДышать`, 'Дышать'],
  ['takes what is new when its author has changed nothing', SEEN, 'Дышать', 'Дышать'],
  ['stands whole where all has been removed', `${SEEN}\nДышать`, null, `${SEEN}\nДышать`],
])('a comment that two coaches write %s', (_, note, present, joined) => {
  expect(mergedNoteText(note, SEEN, present)).toBe(joined);
});
