import type { IncomingMessage } from 'node:http';
import { isIP, isIPv6 } from 'node:net';

const IS_HERE = /^(127\.|::1$)/;

/**
 * One connection at home has a whole block of IPv6 addresses with the same first half, so only that
 * half is compared.
 */
function blockOf(address: string): string {
  if (!isIPv6(address)) return address;
  const [start = [], end] = address.split('::').map(half => half.split(':'));
  const gap = end ? 8 - start.length - end.length : 0;
  return [...start, ...Array<string>(gap).fill('0'), ...(end ?? [])].slice(0, 4).join(':');
}

/**
 * The address that a request comes from. A proxy on this machine adds it at the end of `X-Forwarded-For`; from
 * anywhere else that header may say anything.
 */
export function clientAddress({
  socket,
  headers,
}: Pick<IncomingMessage, 'socket' | 'headers'>): string {
  const plain = (address = '') => address.trim().replace(/^::ffff:(?=\d+\.)/i, '');
  const direct = plain(socket.remoteAddress);
  const told = plain(
    String(headers['x-forwarded-for'] ?? '')
      .split(',')
      .at(-1),
  );
  return blockOf(IS_HERE.test(direct) && isIP(told) ? told : direct);
}
