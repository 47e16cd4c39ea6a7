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
  animated?: boolean;
}

/** A card comes to the top; a set comes lower, so that what was done before stays in sight. */
const ABOVE_CARD = 8;
const ABOVE_SET = 160;
const SET_HEIGHT = 60;
/** Stands over the name. */
const CAPTION_HEIGHT = 24;
/** A goal that has not come by then never will. */
const PATIENCE_MS = 1000;

export type CardScroll = ReturnType<typeof createCardScroll>;

/** Scrolls to cards and sets, also to those that the next drawing is yet to bring. */
export function createCardScroll() {
  let area: ScrollArea | null = null;
  const cards = new Map<string, Box>();
  /** Of each set: its distance from the top of its card. */
  const rows = new Map<string, number>();
  let goal: Goal | null = null;
  let patience: ReturnType<typeof setTimeout> | undefined;
  /** A card that stays where it is while others fold. */
  let held: { card: Box; top: number } | null = null;

  const topOf = (box: Box) => box.getBoundingClientRect().top;

  function want(next: Goal) {
    goal = next;
    clearTimeout(patience);
    patience = setTimeout(() => (goal = null), PATIENCE_MS);
  }

  function go() {
    const card = goal && cards.get(goal.cardId);
    const row = goal?.setId ? rows.get(goal.setId) : 0;
    if (!area || !goal || !card || row === undefined) return; // Its layout is still to come.
    const { setId, onlyHidden = false, animated = true } = goal;
    goal = null;
    clearTimeout(patience);
    const { top, bottom } = area.frame.getBoundingClientRect();
    const cardTop = topOf(card);
    const isSeen = cardTop + row >= top && cardTop + row + SET_HEIGHT <= bottom;
    if (onlyHidden && isSeen) return;
    // A set that is to be seen comes with the name on its card, if there is room for both.
    const hiddenHead = Math.max(-ABOVE_CARD, row + SET_HEIGHT - (bottom - top));
    const withName = onlyHidden && hiddenHead <= CAPTION_HEIGHT;
    const y = setId ? cardTop + (withName ? hiddenHead : row - ABOVE_SET) : cardTop - ABOVE_CARD;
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
    toCard: (cardId: string) => want({ cardId, setId: null }),
    toSet: (cardId: string, setId: string) => want({ cardId, setId }),
    /** Nothing moves if the head of the card is in sight already. */
    revealCard: (cardId: string) => want({ cardId, setId: null, onlyHidden: true }),
    reveal: (cardId: string, setId: string, animated: boolean) =>
      want({ cardId, setId, onlyHidden: true, animated }),
    /** The card stays under the finger in the next drawing. */
    hold: (cardId: string) => {
      const card = cards.get(cardId);
      held = card ? { card, top: topOf(card) } : null;
    },

    /** The cards have just been drawn; nobody has seen them yet. */
    drawn: () => {
      letGo();
      go();
    },
    setLaidOut: (setId: string, y: number) => {
      rows.set(setId, y);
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
