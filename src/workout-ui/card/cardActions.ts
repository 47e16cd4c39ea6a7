import type { IntensityLevel, SetRecord } from '@/records/workoutRecords';

/**
 * All that the cards of a workout do, by entry and set. One record serves every card and row and
 * stays the same as long as the screen is open, so that nothing is drawn again because of it.
 */
export interface CardActions {
  tick: (entryId: string, setId: string) => void;
  updateSet: (entryId: string, setId: string, patch: Partial<SetRecord>) => void;
  removeSet: (entryId: string, setId: string) => void;
  /** The tick of a set that lacks its weight. */
  askWeight?: (entryId: string, setId: string) => void;
  openSetMenu?: (entryId: string, setId: string) => void;
  /** Opens a done set for corrections. */
  editSet?: (entryId: string, setId: string) => void;
  endEdit?: () => void;
  /** The row's distance from the top of the card. */
  setLaidOut?: (entryId: string, setId: string, y: number) => void;
  addSet: (entryId: string) => void;
  /** One more set for every member of the entry's superset. */
  addRound?: (entryId: string) => void;
  openMenu?: (entryId: string) => void;
  openOneRm?: (entryId: string) => void;
  openTechnique?: (entryId: string) => void;
  toggleCard?: (entryId: string) => void;
  /** Null for no level. */
  setIntensity: (entryId: string, level: IntensityLevel | null) => void;
}
