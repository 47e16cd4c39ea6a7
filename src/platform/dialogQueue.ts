export interface DialogButton {
  text: string;
  style?: 'default' | 'cancel' | 'destructive';
  onPress?: () => void;
}

export interface DialogRequest {
  title: string;
  message?: string;
  /** One to three, in the order in which they are read. */
  buttons: DialogButton[];
  /**
   * It isn't about the open page: it waits until somebody has pressed one of its buttons. The app draws it
   * itself, because a system's alert gives way to the next one, and none comes while the app isn't in front.
   */
  stays?: true;
}

let questions: readonly DialogRequest[] = [];
const listeners = new Set<() => void>();

function change(next: readonly DialogRequest[]) {
  questions = next;
  for (const listener of Array.from(listeners)) listener();
}

/** The questions that wait for an answer; `open` is the one to draw. */
export const dialogQueue = {
  open: (): DialogRequest | null => questions[0] ?? null,
  subscribe: (listener: () => void) => {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
  /** Takes the place of the same question asked before: nobody answers it twice. */
  ask(question: DialogRequest) {
    const isAsked = questions.some(({ title }) => title === question.title);
    if (!isAsked) return change([...questions, question]);
    change(questions.map(other => (other.title === question.title ? question : other)));
  },
  /** The question goes away before the button acts, so that the button can ask the next one. */
  answer(question: DialogRequest, button?: DialogButton) {
    if (!questions.includes(question)) return;
    change(questions.filter(other => other !== question));
    button?.onPress?.();
  },
};

/** What Escape or a tap beside the dialog stands for; none when an answer is required. */
export function dismissingButton({ buttons, stays }: DialogRequest): DialogButton | undefined {
  return stays ? undefined : harmlessButton(buttons);
}

/** The button that changes nothing. */
export function harmlessButton(buttons: readonly DialogButton[]): DialogButton | undefined {
  const cancel = buttons.find(button => button.style === 'cancel');
  return cancel ?? (buttons.length === 1 ? buttons[0] : undefined);
}
