/** An open editor would ask whether to leave. */
const askNothing = () =>
  window.addEventListener('beforeunload', event => event.stopImmediatePropagation(), {
    capture: true,
  });

export function loadAnew(): void {
  askNothing();
  window.location.reload();
}

/** Somebody has signed in or out in another tab: everything that this page has read belongs to another account. */
export function loadForAccount(): void {
  const { pathname, search } = window.location;
  // Whoever has signed in elsewhere needs no way in any more. With an invitation it goes on there.
  if (!/^\/(onboarding|login|register)$/.test(pathname) || search) return loadAnew();
  askNothing();
  window.location.replace('/');
}
