/** Short taps under the finger. They never fail and nobody waits for them. */
export function lightTap(): void {}
export function mediumTap(): void {}
export function selectionTap(): void {}
export function playSuccessHaptic(): void {}
