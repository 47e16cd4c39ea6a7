import { UNIT_SYSTEMS, unitSystemLabels } from '@/foundation/language/units';
import { useAppSettings } from '@/foundation/settings/useAppSettings';
import { Option } from '@/foundation/ui/Option';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { SheetNote } from '@/progress/streak/SheetNote';

export function UnitsSheet({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const { settings, update } = useAppSettings();
  return (
    <Sheet visible={visible} title="Единицы" onClose={onClose}>
      <SheetNote>
        Вес, объём и дистанция во всём приложении. Записанное хранится как есть, переключать можно в
        любой момент.
      </SheetNote>
      {UNIT_SYSTEMS.map(system => (
        <Option
          key={system}
          title={unitSystemLabels[system]}
          hint={system === 'imperial' ? 'lb, mi' : 'кг, км'}
          on={system === settings.units}
          onPress={() => {
            update({ units: system });
            onClose();
          }}
        />
      ))}
    </Sheet>
  );
}
