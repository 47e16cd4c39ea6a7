import { type DialogRequest, dialogQueue } from './dialogQueue';

export type { DialogButton } from './dialogQueue';

export function showDialog(question: DialogRequest): void {
  dialogQueue.ask(question);
}
