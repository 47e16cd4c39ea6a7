const FIRST_SCRIPT = /\/entry-\w+\.js/;

/** After an update the server has only the newer page's scripts: an older page must give way to it. */
export async function renewPage(): Promise<void> {
  const page = await fetch('/', { cache: 'no-cache' }).then(
    answer => answer.text(),
    () => '',
  );
  const [newest] = FIRST_SCRIPT.exec(page) ?? [];
  if (newest && !document.querySelector(`script[src$="${newest}"]`)) window.location.reload();
}
