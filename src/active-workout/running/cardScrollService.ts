/** What the toolkit's views can tell of themselves. */
interface Measurable {
  measureInWindow: (answer: (x: number, y: number) => void) => void;
}

export interface ScrollArea {
  content: Measurable;
  scrollTo: (y: number) => void;
}

/** A card comes to the top; a set comes lower, so that what was done before stays in sight. */
const ABOVE_CARD = 8;
const ABOVE_SET = 160;
/** Time for a card to fold and the next one to open. */
const CARD_MS = 250;
const SET_MS = 50;

export type CardScroll = ReturnType<typeof createCardScroll>;

/** Scrolls to cards and sets, also to those that the next drawing is yet to bring. */
export function createCardScroll() {
  let area: ScrollArea | null = null;
  const cards = new Map<string, Measurable>();
  /** Of each set: its distance from the top of its card. */
  const rows = new Map<string, number>();
  let wanted: { cardId: string; setId: string | null } | null = null;
  let timer: ReturnType<typeof setTimeout> | undefined;

  function want(cardId: string, setId: string | null, ms: number) {
    wanted = { cardId, setId };
    later(ms);
  }

  function later(ms: number) {
    clearTimeout(timer);
    timer = setTimeout(go, ms);
  }

  function go() {
    const card = wanted && cards.get(wanted.cardId);
    const row = wanted?.setId ? rows.get(wanted.setId) : 0;
    if (!area || !card || row === undefined) return; // Its layout is still to come.
    const above = wanted?.setId ? ABOVE_SET : ABOVE_CARD;
    const { content, scrollTo } = area;
    wanted = null;
    content.measureInWindow((_, top) =>
      card.measureInWindow((_x, y) => scrollTo(Math.max(0, y - top + row - above))),
    );
  }

  return {
    toCard: (cardId: string) => want(cardId, null, CARD_MS),
    toSet: (cardId: string, setId: string) => want(cardId, setId, SET_MS),

    /** Returns the function that takes the area away. */
    setArea(next: ScrollArea) {
      area = next;
      return () => {
        clearTimeout(timer);
        area = null;
      };
    },
    addCard(cardId: string, card: Measurable) {
      cards.set(cardId, card);
      return () => void cards.delete(cardId);
    },
    cardLaidOut: (cardId: string) => {
      if (wanted?.cardId === cardId && !wanted.setId) later(0);
    },
    setLaidOut: (setId: string, y: number) => {
      rows.set(setId, y);
      if (wanted?.setId === setId) later(SET_MS);
    },
  };
}
