import type { BottomTabBarProps } from 'expo-router/js-tabs';
import { StyleSheet, View } from 'react-native';

import { useLargeText } from '@/foundation/settings/useA11y';
import { type NavPlacement, NavStrip } from '@/navigation/NavStrip';
import { NavTab } from '@/navigation/NavTab';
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
  const { placement, state, descriptors, emitter, navigateToTab } = props;
  const railLabel = useRailLabel();
  const largeText = useLargeText();
  const rail = placement === 'rail';

  const tabs = state.routes.map((route, index) => {
    const options = descriptors[route.key]?.options;
    if (!options || StyleSheet.flatten(options.tabBarItemStyle)?.display === 'none') return null;
    const selected = index === state.index;
    const title = options.title ?? route.name;
    const icon = (color: string) => options.tabBarIcon?.({ focused: selected, color, size: 24 });
    const press = () => {
      const event = emitter.emit({ type: 'tabPress', target: route.key, canPreventDefault: true });
      if (!selected && !event.defaultPrevented) navigateToTab(route.key);
    };
    // In large text the bar has room for one label.
    const barLabel = largeText && !selected ? undefined : title;
    return (
      <NavTab
        // Its own key changes with the first visit, and a new tab would lose the focus.
        key={route.name}
        placement={placement}
        name={options.tabBarAccessibilityLabel ?? title}
        label={rail ? railLabel(title) : barLabel}
        heavy={rail ? selected : largeText}
        selected={selected}
        icon={rail || !largeText ? icon : color => <View style={styles.large}>{icon(color)}</View>}
        onPress={press}
        onLongPress={() => emitter.emit({ type: 'tabLongPress', target: route.key })}
      />
    );
  });
  return <NavStrip placement={placement}>{tabs}</NavStrip>;
}

const styles = StyleSheet.create({
  large: { transform: [{ scale: 14 / 11 }] },
});
