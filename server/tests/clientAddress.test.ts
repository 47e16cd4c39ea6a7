import type { IncomingMessage } from 'node:http';

import { clientAddress } from '../base/clientAddress';

test.each([
  ['127.0.0.1', '1.1.1.1, 2.2.2.2', '2.2.2.2'],
  ['::ffff:127.0.0.1', '2.2.2.2', '2.2.2.2'],
  ['127.0.0.1', undefined, '127.0.0.1'],
  ['127.0.0.1', 'unknown', '127.0.0.1'],
  // A caller who reaches the server without the proxy can write anything into this header.
  ['9.9.9.9', '1.1.1.1', '9.9.9.9'],
  ['::1', '2001:db8::1:2:3:4:5', '2001:db8:0:1'],
  ['2001:db8::5', undefined, '2001:db8:0:0'],
])('a request along %s that tells "%s" comes from %s', (remoteAddress, told, expected) => {
  const headers = told === undefined ? {} : { 'x-forwarded-for': told };
  expect(clientAddress({ socket: { remoteAddress }, headers } as unknown as IncomingMessage)).toBe(
    expected,
  );
});
