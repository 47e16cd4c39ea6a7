import { useState } from 'react';

import { DeleteMeasurementSheet } from '@/body/history/DeleteMeasurementSheet';
import { dateLong } from '@/foundation/language/days';
import type { ToastRequest } from '@/foundation/toast/toastSlot';
import type { Measurement } from '@/records/accountRecords';
import { useVandelorix } from '@/session/useVandelorix';

/** Asks before an analyser's measurement is deleted, and offers it back afterwards. */
export function useMeasurementDeletion(showToast: (request: ToastRequest) => void) {
  const selectedId = useVandelorix(session => session.selectedMeasurement?.id);
  const deleteMeasurement = useVandelorix(session => session.deleteMeasurement);
  const restoreMeasurement = useVandelorix(session => session.restoreMeasurement);
  const [pending, ask] = useState<Measurement | null>(null);

  async function confirmDelete(measurement: Measurement): Promise<string | null> {
    const failed = await deleteMeasurement(measurement.id);
    if (failed) return failed;
    const restore = async () => {
      const message = await restoreMeasurement(measurement, measurement.id === selectedId);
      if (message) throw new Error(message);
    };
    ask(null);
    showToast({
      message: `Замер ${dateLong(measurement.measured_on)} удалён`,
      actionLabel: 'Вернуть',
      onAction: restore,
    });
    return null;
  }

  const sheet = (
    <DeleteMeasurementSheet
      measurement={pending}
      onClose={() => ask(null)}
      onConfirm={confirmDelete}
    />
  );
  return { ask, sheet };
}
