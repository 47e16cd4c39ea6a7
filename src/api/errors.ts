/** The server answered, but not with a success. `detail` is its own explanation. */
export class ApiError extends Error {
  override readonly name = 'ApiError';
  readonly status: number;
  readonly detail: unknown;

  constructor(status: number, detail: unknown) {
    super(typeof detail === 'string' ? detail : `API request failed with ${status}`);
    this.status = status;
    this.detail = detail;
  }
}

/** No answer in time. A refused connection is the HTTP client's own failure: test for `ApiError` instead. */
export class NetworkError extends Error {
  override readonly name = 'NetworkError';

  constructor(message = 'Нет связи с сервером') {
    super(message);
  }
}
