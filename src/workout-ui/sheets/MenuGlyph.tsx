import { LineIcon } from '@/foundation/ui/icons/LineIcon';

/** One family: lines on a 24-unit square. The set menu's icons bear the names of its actions. */
const PATHS = {
  join: 'M9 5H4.5v14H9M15 5h4.5v14H15',
  less: 'M5 12h14',
  split: 'M8 5H3.5v14H8M16 5h4.5v14H16M12 4v16',
  swap: 'M7.5 19V5M4 8.5L7.5 5 11 8.5M16.5 5v14M13 15.5l3.5 3.5 3.5-3.5',
  add: 'M12 5v14M5 12h14',
  remove: 'M4 6.5h16M9 6.5V3.8h6v2.7M6 6.5l1 13.7h10l1-13.7M10.2 11v5M13.8 11v5',
  up: 'M12 19V5M6 11l6-6 6 6',
  down: 'M12 5v14M6 13l6 6 6-6',
  replace: 'M5 8h14M15.5 4.5L19 8l-3.5 3.5M19 16H5M8.5 12.5L5 16l3.5 3.5',
  search: 'M11 4.5a6.5 6.5 0 1 0 0 13a6.5 6.5 0 0 0 0-13M15.8 15.8L20 20',
  chevron: 'M9 6l6 6-6 6',
  close: 'M6 6l12 12M18 6L6 18',
  tick: 'M5 12.5l4.5 4.5L19 7.5',
  step: 'M12 4v8M8 8h8M8 18h8',
  edit: 'M4.5 19.5l.9-4.3L15.7 4.9a1.7 1.7 0 0 1 2.4 0l1 1a1.7 1.7 0 0 1 0 2.4L8.8 18.6zM13.5 7.1l3.4 3.4',
  rename: 'M5 7V5h14v2M12 5v14M9.5 19h5',
  share: 'M12 15V4M8 7.5L12 3.5l4 4M6 12H5v8h14v-8h-1',
  untick: 'M8.5 5.5L4 10l4.5 4.5M4.5 10H14a5 5 0 0 1 0 10h-3',
  warmup: 'M12 3.3a8.7 8.7 0 1 0 0 17.4a8.7 8.7 0 0 0 0-17.4M10 16.5v-9h2.6a2.6 2.6 0 0 1 0 5.2H10',
  working: 'M7.5 12h9M7.5 6.5v11M16.5 6.5v11M3.5 9.5v5M20.5 9.5v5',
  bookmark: 'M6.5 4h11a1 1 0 0 1 1 1v15.2L12 15.6l-6.5 4.6V5a1 1 0 0 1 1-1z',
  progress: 'M3.5 17.5l6-6 4 4 7-8M15 7.5h5.5V13',
  archive: 'M3.5 5h17v4.5h-17zM5.5 9.5V19.5h13V9.5M10 13.5h4',
} as const;

export type MenuIcon = keyof typeof PATHS;

interface MenuGlyphProps {
  icon: MenuIcon;
  color: string;
  size?: number;
}

export function MenuGlyph({ icon, color, size = 20 }: MenuGlyphProps) {
  return <LineIcon path={PATHS[icon]} color={color} size={size} stroke={2.2} />;
}
