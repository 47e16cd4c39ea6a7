import { useState } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import type { ColorVision, Contrast } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { useToast } from '@/foundation/toast/useToast';
import { Segmented } from '@/foundation/ui/Segmented';
import { KitColors } from '@/samples/kit/KitColors';
import { KitControls } from '@/samples/kit/KitControls';
import { KitLists } from '@/samples/kit/KitLists';
import { KitOverlays } from '@/samples/kit/KitOverlays';
import { KitTexts } from '@/samples/kit/KitTexts';
import { KitWorkout } from '@/samples/kit/KitWorkout';
import { SampleColumns, SamplePage } from '@/samples/SamplePage';

const CONTRASTS = [
  { id: 'normal', label: 'Обычный' },
  { id: 'high', label: 'Контраст' },
] as const;
const VISIONS = [
  { id: 'normal', label: 'Все цвета' },
  { id: 'deutan', label: 'Дейтан' },
  { id: 'tritan', label: 'Тритан' },
] as const;

/** Every shared control in every look, for trying them by hand. */
export function KitPage() {
  const theme = useTheme();
  const { bottom } = useSafeAreaInsets();
  const toast = useToast({ bottom: 16 + bottom });
  const [contrast, setContrast] = useState<Contrast>(theme.contrast);
  const [colorVision, setColorVision] = useState<ColorVision>(theme.colorVision);
  return (
    <SamplePage
      contrast={contrast}
      colorVision={colorVision}
      switches={
        <>
          <Segmented options={CONTRASTS} value={contrast} onChange={setContrast} />
          <Segmented options={VISIONS} value={colorVision} onChange={setColorVision} />
        </>
      }
      foot={toast.element}
    >
      <SampleColumns
        left={
          <>
            <KitTexts />
            <KitLists />
          </>
        }
        right={
          <>
            <KitControls />
            <KitOverlays onToast={toast.show} />
            <KitWorkout />
            <KitColors />
          </>
        }
      />
    </SamplePage>
  );
}
