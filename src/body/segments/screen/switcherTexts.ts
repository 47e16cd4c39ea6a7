import type { ShownSegments } from '@/body/segments/screen/useShownSegments';
import { dateLong } from '@/foundation/language/days';
import { NBSP } from '@/foundation/language/russian';

type Shown = Pick<
  ShownSegments,
  'measurement' | 'segments' | 'previous' | 'previousIsComing' | 'loading'
>;

/** Which measurement is shown, and with which it is compared. */
export function switcherTexts(shown: Shown): { title: string; note: string } {
  const { measurement, segments, previous, previousIsComing, loading } = shown;
  if (!measurement) {
    return loading
      ? { title: 'Замер', note: '' }
      : { title: 'Замеров пока нет', note: 'без сегментов' };
  }
  const title = `Замер ${dateLong(measurement.measured_on)}`;
  if (!segments) return { title, note: loading ? '' : 'без сегментов' };
  if (previous) return { title, note: `к${NBSP}${dateLong(previous.measured_on)}` };
  return { title, note: previousIsComing ? '' : 'первый замер' };
}
