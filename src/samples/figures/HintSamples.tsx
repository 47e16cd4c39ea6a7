/*
 * Shows the hint plate with its tail on the top edge, with its tail on the bottom edge, and with
 * children of its own.
 */
import { View } from 'react-native';

import { GroupTitle } from '@/foundation/ui/Group';
import { Over } from '@/foundation/ui/icons/Glyphs';
import { hintSpec } from '@/hints/hintCatalogue';
import { HintPlate } from '@/hints/HintPlate';

const nothing = () => undefined;

export function HintSamples() {
  // Stays a string when hintSpec finds no such hint, so the plates still render.
  const text = hintSpec('workout.rest')?.text ?? '';
  return (
    <View>
      <GroupTitle heading>Подсказки</GroupTitle>
      <HintPlate text={text} tail={{ edge: 'top', at: 40 }} onOk={nothing} onOff={nothing} />
      <HintPlate text={text} tail={{ edge: 'bottom', at: -30 }} onOk={nothing} />
      <HintPlate text="" onOk={nothing}>
        <Over>СВОЁ СОДЕРЖИМОЕ</Over>
      </HintPlate>
    </View>
  );
}
