import { play } from '@/engine/simulation/storyService';
const s = (t: string) =>
  t.split(',').map(x => {
    const [does, which, how] = x.trim().split(' ');
    return { does, which: Number(which), how: Number(how) };
  });
void play({
  opening: process.argv[2],
  steps: s(process.argv[3]!),
  fates: (process.argv[4] ?? '').split(',').filter(Boolean),
} as never).then(
  () => console.log('fine'),
  e => console.log(String(e)),
);
