import type { BottomTabBarProps } from 'expo-router/js-tabs';
import { useLayoutEffect, useMemo, useRef } from 'react';
import { StyleSheet } from 'react-native';

import { useLargeText } from '@/foundation/settings/useA11y';
import { type NavPlacement, NavStrip } from '@/navigation/NavStrip';
import { NavTab } from '@/navigation/NavTab';
import type { SectionId } from '@/navigation/sections';
import { useRailLabel } from '@/navigation/useRailLabel';

/** The tab navigator's sections at the left of a fold in landscape. */
export function NavRail(props: BottomTabBarProps) {
  return <TabSections placement="rail" {...props} />;
}

/** The same at the bottom of every other window. */
export function NavBar(props: BottomTabBarProps) {
  return <TabSections placement="bar" {...props} />;
}

function TabSections(props: BottomTabBarProps & { placement: NavPlacement }) {
  const { placement, state, descriptors } = props;
  const railLabel = useRailLabel();
  const largeText = useLargeText();
  const { press, pressLong } = useTabPresses(props);
  const rail = placement === 'rail';

  const tabs = state.routes.map((route, index) => {
    const options = descriptors[route.key]?.options;
    if (!options || StyleSheet.flatten(options.tabBarItemStyle)?.display === 'none') return null;
    const selected = index === state.index;
    const title = options.title ?? route.name;
    // In large text the bar has room for one label.
    const barLabel = largeText && !selected ? undefined : title;
    return (
      <NavTab
        // `route.key` changes with the first visit, and a new tab would lose the focus.
        key={route.name}
        id={route.name as SectionId}
        placement={placement}
        name={options.tabBarAccessibilityLabel ?? title}
        label={rail ? railLabel(title) : barLabel}
        heavy={rail ? selected : largeText}
        selected={selected}
        dot={options.tabBarBadge !== undefined}
        largeIcon={!rail && largeText}
        onPress={press}
        onLongPress={pressLong}
      />
    );
  });
  return <NavStrip placement={placement}>{tabs}</NavStrip>;
}

/**
 * Gives functions that never change, because the navigator's own change several times at every
 * start and would redraw the tabs.
 */
function useTabPresses(props: BottomTabBarProps) {
  const latest = useRef(props);
  useLayoutEffect(() => void (latest.current = props));
  return useMemo(() => {
    const routeOf = (id: SectionId) => latest.current.state.routes.find(({ name }) => name === id);
    const press = (id: SectionId) => {
      const { state, emitter, navigateToTab } = latest.current;
      const target = routeOf(id)?.key;
      if (!target) return;
      const event = emitter.emit({ type: 'tabPress', target, canPreventDefault: true });
      const selected = state.routes[state.index]?.key === target;
      if (!selected && !event.defaultPrevented) navigateToTab(target);
    };
    const pressLong = (id: SectionId) =>
      void latest.current.emitter.emit({ type: 'tabLongPress', target: routeOf(id)?.key });
    return { press, pressLong };
  }, []);
}
