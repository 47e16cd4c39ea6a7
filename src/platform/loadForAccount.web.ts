/** Somebody has signed in or out in another tab: everything that this page has read belongs to another account. */
export function loadForAccount(): void {
  // An open editor would ask whether to leave.
  const askNothing = (event: Event) => event.stopImmediatePropagation();
  window.addEventListener('beforeunload', askNothing, { capture: true });
  const { pathname, search } = window.location;
  // Whoever has signed in elsewhere needs no way in any more. With an invitation it goes on there.
  if (/^\/(onboarding|login|register)$/.test(pathname) && !search) window.location.replace('/');
  else window.location.reload();
}
