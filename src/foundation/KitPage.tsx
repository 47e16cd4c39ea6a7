import { useState } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { KitColors } from '@/foundation/kit/KitColors';
import { KitControls } from '@/foundation/kit/KitControls';
import { KitLists } from '@/foundation/kit/KitLists';
import { KitOverlays } from '@/foundation/kit/KitOverlays';
import { KitTexts } from '@/foundation/kit/KitTexts';
import { KitWorkout } from '@/foundation/kit/KitWorkout';
import { SampleColumns, SamplePage } from '@/foundation/kit/SamplePage';
import type { ColorVision, Contrast } from '@/foundation/palettes';
import { Segmented } from '@/foundation/ui/Segmented';
import { useTheme } from '@/foundation/useTheme';
import { useToast } from '@/foundation/useToast';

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
