import { NavTab } from '@/navigation/NavTab';
import { type NavPlacement, NavTabList } from '@/navigation/NavTabList';
import { type SectionId, SECTIONS } from '@/navigation/sections';
import { useHasAthletesTab } from '@/navigation/useHasAthletesTab';
import { useOpenSection } from '@/navigation/useOpenSection';

interface FoldNavProps {
  current: SectionId;
  placement?: NavPlacement;
}

/** The sections beside a screen that lies above the tabs. */
export function FoldNav({ current, placement = 'bar' }: FoldNavProps) {
  const open = useOpenSection();
  const hasAthletes = useHasAthletesTab();
  return (
    <NavTabList placement={placement}>
      {SECTIONS.filter(section => hasAthletes || !section.coachOnly).map(({ id, title }) => (
        <NavTab
          key={id}
          id={id}
          placement={placement}
          title={title}
          selected={id === current}
          onPress={() => open(id)}
        />
      ))}
    </NavTabList>
  );
}
