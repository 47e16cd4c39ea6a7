/** What stands after a control and before it, the nearest first. */
export interface Beside {
  after: readonly Element[];
  before: readonly Element[];
}

/** Ask before the press is answered, because that may take the control away. */
export function besideOf(control: Element): Beside {
  const after: Element[] = [];
  const before: Element[] = [];
  let box: Element | null = control;
  while (box && box.parentElement !== document.body) {
    for (let at = box.nextElementSibling; at; at = at.nextElementSibling) after.push(at);
    for (let at = box.previousElementSibling; at; at = at.previousElementSibling) before.push(at);
    box = box.parentElement;
  }
  return { after, before };
}

/** The focus goes on where the control was, or right above it where nothing follows. */
export function goOnBeside({ after, before }: Beside): void {
  const next = found(after, buttons => buttons[0]) ?? found(before, buttons => buttons.at(-1));
  next?.focus({ preventScroll: true });
}

type Choose = (buttons: HTMLElement[]) => HTMLElement | undefined;

function found(places: readonly Element[], choose: Choose): HTMLElement | undefined {
  for (const place of places) {
    const button = place.isConnected ? choose(buttonsIn(place)) : undefined;
    if (button) return button;
  }
  return undefined;
}

const BUTTON = '[role=button][tabindex="0"]';

function buttonsIn(place: Element): HTMLElement[] {
  const buttons = [...place.querySelectorAll<HTMLElement>(BUTTON)];
  if (place instanceof HTMLElement && place.matches(BUTTON)) buttons.unshift(place);
  return buttons.filter(button => button.checkVisibility({ checkVisibilityCSS: true }));
}
