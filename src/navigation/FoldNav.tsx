import { useRouter } from 'expo-router';
import { Platform } from 'react-native';

import { type NavPlacement, NavStrip } from '@/navigation/NavStrip';
import { NavTab } from '@/navigation/NavTab';
import { SectionIcon } from '@/navigation/SectionIcon';
import { type SectionId, SECTIONS } from '@/navigation/sections';
import { useRailLabel } from '@/navigation/useRailLabel';
import { useIsCoach } from '@/session/useDiaries';

interface FoldNavProps {
  current: SectionId;
  placement?: NavPlacement;
}

/** The sections beside a screen that lies above the tabs. */
export function FoldNav({ current, placement = 'bar' }: FoldNavProps) {
  const router = useRouter();
  const isCoach = useIsCoach();
  const railLabel = useRailLabel();
  const rail = placement === 'rail';

  function open(id: SectionId) {
    // The browser's way back then leads to the section that is left, not out of the app. A phone's
    // does so anyway, and the phone would ask twice about unsaved changes.
    if (Platform.OS === 'web' && router.canDismiss()) router.dismissAll();
    // Not one more set of tabs: the screens under it would go on living.
    router.dismissTo(`/(tabs)/${id}`);
  }

  return (
    <NavStrip placement={placement}>
      {SECTIONS.filter(section => isCoach || !section.coachOnly).map(({ id, title }) => (
        <NavTab
          key={id}
          placement={placement}
          name={title}
          label={rail ? railLabel(title) : title}
          heavy={rail && id === current}
          selected={id === current}
          icon={color => <SectionIcon id={id} color={color} />}
          onPress={() => open(id)}
        />
      ))}
    </NavStrip>
  );
}
