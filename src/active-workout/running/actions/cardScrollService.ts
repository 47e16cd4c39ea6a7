import { touchTime } from '@/foundation/touchPlace';

/** What the toolkit's views tell of their place in the window. */
interface Box {
  getBoundingClientRect: () => { top: number; bottom: number };
}

interface ScrollArea {
  /** What is in sight. */
  frame: Box;
  content: Box;
  scrollTo: (y: number, animated: boolean) => void;
}

interface Goal {
  cardId: string;
  setId: string | null;
  /** Nothing moves if the set is in sight already. */
  onlyHidden?: boolean;
  /** The head of the card comes to the top, or as near as the set allows. */
  fromHead?: boolean;
  animated?: boolean;
  since: number;
}

/** A card comes to the top; a set comes lower, so that what was done before stays in sight. */
const ABOVE_CARD = 4;
const ABOVE_SET = 160;
const SET_HEIGHT = 60;
const HEAD = { y: 0, height: SET_HEIGHT };
/** The height of the caption over a card's name. */
const CAPTION_HEIGHT = 24;
/** Scrolling to a card or a set is given up when it has not been drawn within this time. */
const PATIENCE_MS = 1000;

export type CardScroll = ReturnType<typeof createCardScroll>;

/** Scrolls to cards and sets, also to those that the next drawing is yet to bring. */
export function createCardScroll() {
  let area: ScrollArea | null = null;
  const cards = new Map<string, Box>();
  /** By set, its distance from the top of its card, and its height. */
  const rows = new Map<string, { y: number; height: number }>();
  let goal: Goal | null = null;
  let patience: ReturnType<typeof setTimeout> | undefined;
  /** A card that stays where it is while others fold. */
  let held: { card: Box; top: number } | null = null;

  const topOf = (box: Box) => box.getBoundingClientRect().top;

  function want(next: Omit<Goal, 'since'>) {
    goal = { ...next, since: performance.now() };
    clearTimeout(patience);
    patience = setTimeout(forget, PATIENCE_MS);
  }

  function forget() {
    clearTimeout(patience);
    goal = null;
  }

  function go() {
    const card = goal && cards.get(goal.cardId);
    const row = goal?.setId ? rows.get(goal.setId) : HEAD;
    if (!area || !goal || !card || !row) return; // The row has not been laid out yet.
    const { setId, onlyHidden = false, fromHead = false, animated = true, since } = goal;
    // While the screen opens, it follows its goal when later content pushes that away; on the way to
    // the next exercise the bar below changes its height. From the first touch on, nothing must move
    // by itself.
    const follows = !animated || (fromHead && setId !== null);
    const isOver = follows && touchTime() > since;
    if (!follows || isOver) forget();
    if (isOver) return;
    const { top, bottom } = area.frame.getBoundingClientRect();
    const cardTop = topOf(card);
    const isSeen = cardTop + row.y >= top && cardTop + row.y + row.height <= bottom;
    if (onlyHidden && isSeen) return;
    // A set that is scrolled into sight brings the name on its card along, if there is room for
    // both.
    const room = bottom - top - row.height;
    const hiddenHead = Math.max(-ABOVE_CARD, row.y - room);
    const withName = fromHead || (onlyHidden && hiddenHead <= CAPTION_HEIGHT);
    const aboveSet = Math.max(0, Math.min(ABOVE_SET, room));
    const y = cardTop + (withName ? hiddenHead : row.y - aboveSet);
    area.scrollTo(Math.max(0, y - topOf(area.content)), animated);
  }

  function letGo() {
    if (!area || !held) return;
    const moved = topOf(held.card) - held.top;
    held = null;
    const offset = topOf(area.frame) - topOf(area.content);
    if (moved) area.scrollTo(Math.max(0, offset + moved), false);
  }

  return {
    /** Scrolls to a card; if a set of it is named, that one is in sight too. */
    toCard: (cardId: string, setId: string | null = null) =>
      want({ cardId, setId, fromHead: true }),
    toSet: (cardId: string, setId: string) => want({ cardId, setId }),
    /** Scrolls to a card, unless its head is in sight already. */
    revealCard: (cardId: string) => want({ cardId, setId: null, onlyHidden: true }),
    reveal: (cardId: string, setId: string, animated: boolean) =>
      want({ cardId, setId, onlyHidden: true, animated }),
    /** Keeps the card under the finger when the next drawing changes the cards above it. */
    hold: (cardId: string) => {
      const card = cards.get(cardId);
      held = card ? { card, top: topOf(card) } : null;
    },

    /** Call when the cards have been drawn and not yet painted. */
    drawn: () => {
      letGo();
      go();
    },
    setLaidOut: (setId: string, y: number, height = SET_HEIGHT) => {
      rows.set(setId, { y, height });
      if (goal?.setId === setId) go();
    },
    addCard: (cardId: string, card: Box) => {
      cards.set(cardId, card);
      return () => void cards.delete(cardId);
    },
    /** Returns the function that takes the area away. */
    setArea: (next: ScrollArea) => {
      area = next;
      return () => {
        clearTimeout(patience);
        area = null;
      };
    },
  };
}
