/** What the app's client throws when the server refuses. */
export function refuse(status: number, detail: unknown): never {
  const message = typeof detail === 'string' ? detail : `API request failed with ${status}`;
  throw Object.assign(new Error(message), { name: 'ApiError', status, detail });
}
