/** What must stand in the end at each place where something was typed; an empty text is nothing. */
export class ExpectedTexts {
  /**
   * By place: any value of `now` may stand there in the end, and of `before` too if the app ends
   * before the newest is on the phone.
   */
  private readonly places = new Map<string, { now: string[]; before: string[] }>();

  /** By place, all that anybody has ever written there. */
  private readonly all = new Map<string, string[]>();

  /** Call when something was typed: any of the values may stand there in the end. */
  typed(place: string, ...values: string[]) {
    const { now = [''], before = [] } = this.places.get(place) ?? {};
    this.places.set(place, { now: values, before: [...before, ...now] });
    // Each once: else they double with every removal of a long story.
    this.all.set(place, [...new Set([...this.ever(place), ...values])]);
  }

  /**
   * Call when somebody else has written something there. `isOpen`: something typed there may still
   * be on its way, and who reaches the server last wins.
   */
  theirs(place: string, value: string, isOpen: boolean) {
    const { now = [''], before = [] } = this.places.get(place) ?? {};
    this.places.set(place, { now: isOpen ? [...now, value] : [value], before });
    this.all.set(place, [...this.ever(place), value]);
  }

  /** The places that begin with one word and go on with `path`. */
  under = (path: string): string[] =>
    [...this.places.keys()].filter(place => {
      const rest = place.slice(place.indexOf(' ') + 1);
      return rest === path || rest.startsWith(`${path}/`);
    });

  at = (place: string): readonly string[] => this.places.get(place)?.now ?? [''];

  ever = (place: string): readonly string[] => this.all.get(place) ?? [];

  /** Call when everything typed so far is on the phone. */
  saved() {
    for (const place of this.places.values()) place.before = [];
  }

  /** Call when the app has ended. */
  ended() {
    for (const place of this.places.values()) {
      place.now.push(...place.before);
      place.before = [];
    }
  }

  compare(is: ReadonlyMap<string, string>) {
    for (const place of new Set([...this.places.keys(), ...is.keys()])) {
      const { now } = this.places.get(place) ?? { now: [''] };
      const value = is.get(place) ?? '';
      if (!now.includes(value)) {
        throw new Error(`"${place}" is "${value}", not "${now.join('" or "')}"`);
      }
    }
  }
}
