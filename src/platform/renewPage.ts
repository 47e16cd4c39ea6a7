/** Only a browser can show a page whose other scripts the server no longer has. */
export async function renewPage(): Promise<void> {}
