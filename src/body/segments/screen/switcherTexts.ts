import type { ShownSegments } from '@/body/segments/screen/useShownSegments';
import { dateLong } from '@/foundation/language/days';
import { NBSP } from '@/foundation/language/russian';

type Shown = Pick<
  ShownSegments,
  'measurement' | 'segments' | 'previous' | 'previousIsComing' | 'loading' | 'failure'
>;

/** Which measurement is shown, and with which it is compared. */
export function switcherTexts(shown: Shown): { title: string; note: string } {
  const { measurement, segments, previous, previousIsComing, loading, failure } = shown;
  // The selected measurement may have no segments: then an earlier one is shown.
  if (loading || (!measurement && failure)) return { title: 'Замер', note: '' };
  if (!measurement) return { title: 'Замеров пока нет', note: 'без сегментов' };
  const title = `Замер ${dateLong(measurement.measured_on)}`;
  if (!segments) return { title, note: failure ? '' : 'без сегментов' };
  if (previous) return { title, note: `к${NBSP}${dateLong(previous.measured_on)}` };
  return { title, note: previousIsComing ? '' : 'первый замер' };
}
