import type { OneRmHistory } from '@/records/operationTypes';

/** Copies on the phone are looked up one by one, so what they lack is asked for within this time. */
const GATHERING_MS = 20;
/** The server gives no more at once. */
const MAX_EXERCISES = 100;

interface Round {
  exerciseIds: string[];
  answer: Promise<ReadonlyMap<string, OneRmHistory>>;
}

/**
 * Histories that are asked for almost at the same time come with one request. A lone one, and what
 * the common answer lacks, is asked for by itself.
 */
export function createHistoryBatcher(
  askOne: (profileId: string, exerciseId: string) => Promise<OneRmHistory>,
  askMany: (profileId: string, exerciseIds: readonly string[]) => Round['answer'],
) {
  const rounds = new Map<string, Round>();

  function begin(profileId: string): Round {
    const exerciseIds: string[] = [];
    const gathered = new Promise(resolve => setTimeout(resolve, GATHERING_MS));
    const answer = gathered.then(() => {
      if (rounds.get(profileId) === round) rounds.delete(profileId);
      return exerciseIds.length > 1 ? askMany(profileId, exerciseIds) : new Map();
    });
    const round = { exerciseIds, answer };
    rounds.set(profileId, round);
    return round;
  }

  return async (profileId: string, exerciseId: string): Promise<OneRmHistory> => {
    const open = rounds.get(profileId);
    const round = open && open.exerciseIds.length < MAX_EXERCISES ? open : begin(profileId);
    round.exerciseIds.push(exerciseId);
    return (await round.answer).get(exerciseId) ?? askOne(profileId, exerciseId);
  };
}
