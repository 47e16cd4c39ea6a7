import { mergedText } from '@/training-data/workout/mergedText';

test.each<[string, string, string[], string, string]>([
  ['nothing new', 'хват уже', ['хват'], 'хват', 'хват уже'],
  ['a line below', 'хват уже', ['хват'], 'хват\nпауза', 'хват уже\nпауза'],
  ['a line above', 'хват\nлокти', ['хват'], 'пауза\nхват', 'пауза\nхват\nлокти'],
  ['the same text changed otherwise', 'хват уже', ['хват'], 'хват шире', 'хват шире\nхват уже'],
  ['a first text', 'хват', [], 'пауза', 'пауза\nхват'],
  ['a line that goes', 'хват', ['хват\nлокти'], 'хват\nлокти\nпауза', 'хват\nпауза'],
  ['all of it removed', '', ['хват'], 'пауза\nхват\nлокти', 'пауза\nлокти'],
  ['removed, changed meanwhile', '', ['хват'], 'хват шире', 'хват шире'],
  ['sent again', 'хват\nлокти', ['хват'], 'хват\nлокти\nпауза', 'хват\nлокти\nпауза'],
  ['after a lost answer', 'хват на 4', ['', 'хват'], 'пауза\nхват', 'пауза\nхват на 4'],
  ['lines changed by two', 'хват\nспина!', ['хват\nспина'], 'хват уже\nспина', 'хват уже\nспина!'],
  ['never arrived', 'хват\nспина', ['', 'хват'], 'пауза', 'пауза\nхват\nспина'],
  ['joined unseen, then all removed', '', ['пауза', '', 'хват'], 'пауза\nхват', ''],
])('%s', (_, text, seen, present, joined) => {
  expect(mergedText(text, seen, present)).toBe(joined);
});
