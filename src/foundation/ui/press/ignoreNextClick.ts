/** Called when a held press has opened something; a phone makes no second press of it. */
export function ignoreNextClick(): void {}
