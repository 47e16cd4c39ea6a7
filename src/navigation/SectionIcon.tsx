import {
  AthletesIcon,
  CalendarIcon,
  ChartIcon,
  DumbbellIcon,
  MoreIcon,
} from '@/foundation/ui/icons/NavIcons';
import type { SectionId } from '@/navigation/sections';

const ICONS = {
  workout: DumbbellIcon,
  dashboard: ChartIcon,
  plan: CalendarIcon,
  'athletes-tab': AthletesIcon,
  more: MoreIcon,
} satisfies Record<SectionId, unknown>;

export function SectionIcon({ id, color }: { id: SectionId; color: string }) {
  const Icon = ICONS[id];
  return <Icon color={color} />;
}
