/** An answer that is no success. The app shows most of these texts to its user word for word. */
export class Refusal extends Error {
  readonly status: number;
  readonly detail: unknown;

  constructor(status: number, detail: unknown) {
    super(typeof detail === 'string' ? detail : 'Refused');
    this.status = status;
    this.detail = detail;
  }
}

export const UNREADABLE = 'Запрос не читается';
export const NO_DIARY = 'Нет доступа к этому дневнику';
export const NO_RIGHT = 'Нет права менять этот дневник';
export const NO_RECORD = 'Запись не найдена';
export const NO_TEMPLATE = 'Template not found';
export const TOO_LARGE = 'Файл слишком большой';
/** For errors that may pass: the app tries again. */
export const BUSY = 'Сервер не справился с запросом. Попробуйте ещё раз.';

/** Goes out with `Retry-After`. */
export const TOO_MANY = 'Слишком много попыток сразу. Попробуйте ещё раз через несколько секунд.';

export function refuse(status: number, detail: unknown): never {
  throw new Refusal(status, detail);
}

export function refuseLongText(most: number): never {
  refuse(422, `Слишком длинный текст: помещается не больше ${most} символов`);
}

/** Refuses a request because of the value of `member`. */
export function refuseField(member: string): never {
  throw new Refusal(422, `Проверьте поле «${member}»`);
}
