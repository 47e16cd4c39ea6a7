/*
 * Shows figure, mark, hint, sheet, calendar and set samples on top of a made-up session and
 * workout store. The body switch changes the gender in that session, and the samples below read
 * both stores through context. Sheets report through `toast.show`, while the toast itself is drawn
 * in the page's foot, outside the scrolling part.
 */
import { type ReactNode, useMemo, useState } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { WorkoutContext } from '@/engine/useWorkout';
import { createStore } from '@/foundation/store/store';
import { useToast } from '@/foundation/toast/useToast';
import { Segmented } from '@/foundation/ui/Segmented';
import type { Gender, Profile } from '@/records/accountRecords';
import type { WorkoutStore } from '@/records/workoutTypes';
import { FigureSamples } from '@/samples/figures/FigureSamples';
import { HintSamples } from '@/samples/figures/HintSamples';
import { MarkSamples } from '@/samples/figures/MarkSamples';
import { CATALOG_BY_ID, ONE_RMS } from '@/samples/figures/sampleDiary';
import { CalendarSamples, SetSamples } from '@/samples/figures/SetSamples';
import { SheetSamples } from '@/samples/figures/SheetSamples';
import { SampleColumns, SamplePage } from '@/samples/SamplePage';
import type { SessionContext } from '@/session/sessionTypes';
import { SessionStore } from '@/session/useVandelorix';

const BODIES = [
  { id: 'male', label: 'Мужчина' },
  { id: 'female', label: 'Женщина' },
] as const;

/** Figures, sheets, calendars and marks beside each other in all their states. */
export function FiguresPage() {
  const { bottom } = useSafeAreaInsets();
  // Adds the safe-area inset to the margin: an inset of 34 places the toast 50 from the bottom.
  const toast = useToast({ bottom: 16 + bottom });
  const [gender, setGender] = useState<Gender>('male');
  return (
    <SampleDiary gender={gender}>
      <SamplePage
        switches={<Segmented options={BODIES} value={gender} onChange={setGender} />}
        foot={toast.element}
      >
        <SampleColumns
          left={
            <>
              <FigureSamples />
              <MarkSamples />
              <HintSamples />
            </>
          }
          right={
            <>
              <SheetSamples onToast={toast.show} />
              <CalendarSamples />
              <SetSamples />
            </>
          }
        />
      </SamplePage>
    </SampleDiary>
  );
}

/** A diary that no server knows: it has no id, so nothing is asked or sent. */
function SampleDiary({ gender, children }: { gender: Gender; children: ReactNode }) {
  // A new store is made for each change of gender, so readers of the session see the other body.
  // The memo keeps the same store over other renders.
  const session = useMemo(() => {
    // The cast hides that gender is the sole field present. A sample that reads another profile
    // field gets undefined, so add the field here when one needs it.
    const selectedProfile = { gender } as Profile;
    return createStore({ selectedProfile, canEdit: true } as SessionContext);
  }, [gender]);
  // The initialiser function runs once per mount, so a change of gender leaves the workout store
  // in place. Like the session, it holds just the fields listed.
  const [workout] = useState(() =>
    createStore({
      catalogById: CATALOG_BY_ID,
      oneRms: ONE_RMS,
      // Resolves at once without loading, so a sample that awaits a refresh can carry on.
      refreshHistory: async () => undefined,
    } as WorkoutStore),
  );
  return (
    <SessionStore value={session}>
      <WorkoutContext value={workout}>{children}</WorkoutContext>
    </SessionStore>
  );
}
