import { useEffect, useMemo, useState } from 'react';

import { HintPlate } from '@/hints/HintPlate';
import { useHint } from '@/hints/useHint';
import { CalendarLegend } from '@/plan/calendar/CalendarLegend';
import type { LegendSlot } from '@/plan/calendar/month/MonthHeader';

const LEGEND = 'calendar.legend';
const PLANNING = 'calendar.plan';

interface CalendarHintsInputs {
  /** Hints are for who may plan here, once the diary is known. */
  wanted: boolean;
  plansAhead: boolean;
  /** The user has chosen a day. */
  hasChosen: boolean;
}

/** The calendar's hints, and its legend, which can be opened again at any time. */
export function useCalendarHints({ wanted, plansAhead, hasChosen }: CalendarHintsInputs) {
  const [isLegendOpen, setLegendOpen] = useState(false);
  const facts = wanted ? { screen: 'calendar' as const, plansAhead } : null;
  const hint = useHint(facts, { blocked: isLegendOpen });
  const { key, plate, target, close } = hint;
  useEffect(() => {
    if (hasChosen) target(PLANNING);
  }, [hasChosen, target]);

  const legend: LegendSlot = useMemo(
    () => ({
      content: isLegendOpen ? (
        <HintPlate text="" onOk={() => setLegendOpen(false)}>
          <CalendarLegend />
        </HintPlate>
      ) : (
        plate(LEGEND, null, null, <CalendarLegend />)
      ),
      toggle() {
        if (key !== LEGEND) return setLegendOpen(!isLegendOpen);
        target(LEGEND);
        close();
      },
    }),
    [isLegendOpen, key, plate, target, close],
  );
  return { legend, planning: plate(PLANNING, { edge: 'bottom', at: 48 }), toast: hint.toast };
}
