import { apiClient } from '@/api/client';
import { phoneCopies } from '@/foundation/store/phoneCopyStore';
import { createStore } from '@/foundation/store/store';
import { disk as phoneDisk } from '@/platform/disk';
import type { Disk } from '@/platform/disk';
import type { SegmentReading } from '@/records/accountRecords';

/** Segment readings of measurements, kept on the phone. A failed load stays failed until it is asked for again. */
export function createSegments(
  disk: Disk,
  fetchSegments: (token: string, measurementId: string) => Promise<{ items: SegmentReading[] }>,
) {
  const copies = phoneCopies<SegmentReading[]>(disk, 'vandelorix.segments.v1.');
  const segments = new Map<string, SegmentReading[]>();
  const failed = new Set<string>();
  const running = new Map<string, Promise<void>>();
  const forgotten = createStore({ version: 0 });

  async function load(token: string, id: string): Promise<void> {
    const copy = await copies.read(id);
    try {
      const items = copy ?? [...(await fetchSegments(token, id)).items];
      segments.set(id, items);
      failed.delete(id);
      if (!copy) await copies.write(id, items);
    } catch {
      failed.add(id);
    }
  }

  function loadSegments(token: string, id: string): Promise<void> {
    const started = running.get(id) ?? load(token, id).finally(() => running.delete(id));
    running.set(id, started);
    return started;
  }

  const cachedSegments = (id: string) => segments.get(id);
  const segmentsFailed = (id: string) => failed.has(id);

  /** Nothing is left to wait for: each measurement's segments are loaded or have failed. */
  function segmentsSettled(ids: readonly string[]): boolean {
    return ids.every(id => segments.has(id) || failed.has(id));
  }

  /** After a change on the server: everything that shows the segments asks for them again. */
  async function forgetMeasurementSegments(id: string): Promise<void> {
    await running.get(id);
    await copies.remove(id);
    segments.delete(id);
    failed.delete(id);
    forgotten.set(({ version }) => ({ version: version + 1 }));
  }

  /** Whoever shows segments asks once more for what could not be loaded, as when there was no connection. */
  function retryFailedSegments(): void {
    if (failed.size === 0) return;
    failed.clear();
    forgotten.set(({ version }) => ({ version: version + 1 }));
  }

  return {
    loadSegments,
    cachedSegments,
    segmentsFailed,
    segmentsSettled,
    forgetMeasurementSegments,
    retryFailedSegments,
    forgottenSegments: forgotten,
  };
}

export const {
  loadSegments,
  cachedSegments,
  segmentsFailed,
  segmentsSettled,
  forgetMeasurementSegments,
  retryFailedSegments,
  forgottenSegments,
} = createSegments(phoneDisk, (token, id) => apiClient.segments(token, id));
