import type { TrainingPreferences } from '@/records/workoutRecords';
import type { OnboardingAnswers } from '@/training-data/goals/questionnaire';

/** What the questionnaire has learnt before there was an account to keep it. */
export interface OnboardingDraft {
  answers: OnboardingAnswers;
  /** The questionnaire's page that was open last. */
  route?: string;
  invite?: string;
  /** The questionnaire was answered to its end. */
  completed?: true;
  /** The account has just been registered: its diary takes over every answer. */
  ensureOwnProfile?: true;
  /** What the server has already. */
  flushed?: Partial<Record<DraftPart, boolean>>;
  /** The user for whom `ensureOwnProfile` and `flushed` hold; none until the server has named one. */
  account?: string;
  /** Answered by `account` after signing in: nobody else may see or send it. */
  signedIn?: true;
  /** The weight takes the place of one that was sent before. */
  correctsWeight?: true;
}

/** What a page hands over. */
export type GivenAnswers = Pick<OnboardingDraft, 'answers' | 'completed' | 'correctsWeight'>;

export type DraftPart = 'invite' | 'profile' | 'prefs' | 'weight';

const PARTS: Record<DraftPart, (draft: OnboardingDraft) => unknown> = {
  invite: draft => draft.invite,
  profile: draft => draft.answers,
  prefs: draft => [draft.answers, draft.completed],
  weight: draft => draft.answers,
};

export function samePart(part: DraftPart, a: OnboardingDraft, b: OnboardingDraft): boolean {
  const text = (draft: OnboardingDraft) => JSON.stringify(PARTS[part](draft)) ?? '';
  return text(a) === text(b);
}

export function sameContent(a: OnboardingDraft, b: OnboardingDraft): boolean {
  return samePart('invite', a, b) && samePart('prefs', a, b);
}

/** Adds new answers to the draft. What changes after it was sent has to be sent again. */
export function mergeDraft(
  stored: OnboardingDraft | null,
  patch: Partial<OnboardingDraft>,
): OnboardingDraft {
  const before = stored ?? { answers: {} };
  const merged = { ...before, ...patch };
  if (!merged.flushed || patch.flushed) return merged;
  const flushed = { ...merged.flushed };
  for (const part of Object.keys(PARTS) as DraftPart[]) {
    if (!samePart(part, before, merged)) delete flushed[part];
  }
  // A code that is opened once more is meant to be used, perhaps by another account.
  if (patch.invite) delete flushed.invite;
  return { ...merged, flushed };
}

/** What somebody signed in has answered, with what the same account still had to send. */
export function accountDraft(
  stored: OnboardingDraft | null,
  account: string,
  given: GivenAnswers,
): OnboardingDraft {
  const unsent = stored?.account === account ? stored : null;
  return {
    ...unsent,
    ...given,
    signedIn: unsent ? unsent.signedIn : true,
    answers: { ...unsent?.answers, ...given.answers },
    ensureOwnProfile: true,
    flushed: unsent?.flushed?.invite ? { invite: true } : undefined,
    account,
  };
}

/** What this account has answered and the server doesn't know yet. */
export function keptAnswers(draft: OnboardingDraft | null, account: string): OnboardingAnswers {
  return draft?.signedIn && draft.account === account ? draft.answers : {};
}

/**
 * What the draft must forget before this account uses it: a flag and marks that were set for
 * somebody else.
 */
export function claimDraft(draft: OnboardingDraft, account: string): Partial<OnboardingDraft> {
  if (draft.account === account) return {};
  const ensureOwnProfile = draft.account ? undefined : draft.ensureOwnProfile;
  return { account, ensureOwnProfile, flushed: undefined };
}

/** The invitation that no account has used yet. */
export function openInvite(draft: OnboardingDraft | null): string {
  return draft?.flushed?.invite ? '' : (draft?.invite ?? '');
}

export function isEmptyDraft({ invite, completed, answers }: OnboardingDraft): boolean {
  return !invite && !completed && Object.keys(answers).length === 0;
}

/** An account that has been in use keeps its own preferences; the answers only fill gaps. */
export function answersForGaps(
  answers: OnboardingAnswers,
  known: TrainingPreferences,
): OnboardingAnswers {
  const gaps = { ...answers };
  if (known.experience) delete gaps.experience;
  if (known.goals?.length) delete gaps.goals;
  if (known.equipment?.length) delete gaps.equipment;
  if (known.days_per_week != null) delete gaps.weekGoal;
  if (known.training_days?.length) delete gaps.trainingDays;
  return gaps;
}
