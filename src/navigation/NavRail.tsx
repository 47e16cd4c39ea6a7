import type { BottomTabBarProps } from 'expo-router/js-tabs';
import { StyleSheet } from 'react-native';

import { useLargeText } from '@/foundation/settings/useA11y';
import { NavTab } from '@/navigation/NavTab';
import { type NavPlacement, NavTabList } from '@/navigation/NavTabList';
import type { SectionId } from '@/navigation/sections';

/** The tab navigator's sections at the left of a fold in landscape. */
export function NavRail(props: BottomTabBarProps) {
  return <TabSections placement="rail" {...props} />;
}

/** The tabs of the sections at the bottom, in every other window. */
export function NavBar(props: BottomTabBarProps) {
  return <TabSections placement="bar" {...props} />;
}

interface TabSectionsProps extends BottomTabBarProps {
  placement: NavPlacement;
}

function TabSections(props: TabSectionsProps) {
  const { placement, state, descriptors, emitter, navigateToTab } = props;
  const large = useLargeText();
  const tabs = state.routes.map(({ key, name }, index) => {
    const options = descriptors[key]?.options;
    if (!options || StyleSheet.flatten(options.tabBarItemStyle)?.display === 'none') return null;
    const selected = index === state.index;
    const press = () => {
      const event = emitter.emit({ type: 'tabPress', target: key, canPreventDefault: true });
      if (!selected && !event.defaultPrevented) navigateToTab(key);
    };
    return (
      <NavTab
        // The route's own key changes with the first visit, and a new tab would lose the focus.
        key={name}
        id={name as SectionId}
        placement={placement}
        title={options.title ?? name}
        spoken={options.tabBarAccessibilityLabel}
        selected={selected}
        dot={options.tabBarBadge !== undefined}
        oneLabel={large && placement === 'bar'}
        onPress={press}
        onLongPress={() => void emitter.emit({ type: 'tabLongPress', target: key })}
      />
    );
  });
  return <NavTabList placement={placement}>{tabs}</NavTabList>;
}
