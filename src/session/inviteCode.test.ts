import { inviteLink, inviteShareMessage } from '@/coach/invites/invites';
import { codeIn } from '@/session/inviteCode';

const CODE = 'KXMAB23PTC';
const link = inviteLink(CODE);
const message = inviteShareMessage('athlete', CODE);

test.each([
  [` ${CODE} `],
  [CODE.toLowerCase()],
  ['KXM-AB2 3P\u00A0–\u200BTC'],
  ['КХМАВ23РТС'],
  ['кхмав2зртс'],
  [link],
  [link.toUpperCase()],
  [link.replace(/^https?:\/\//, '')],
  [`${link}&utm_source=chat&invite=x#top`],
  [`https://chat.example/away?to=${encodeURIComponent(link)}`],
  [`diary.example/onboarding?invite=${CODE}`],
  [`http://gym.ru/login?ended=1&invite=${CODE}`],
  [`/register?invite=${CODE}`],
  [message],
  [message.replaceAll('\n', ' ')],
  [inviteShareMessage('coach', CODE)],
  [`${message}\nЖду тебя в зале, скидка 100%!`],
  [`Код: ${CODE}`],
  [`код:${CODE} тут`],
  [`КОД : KXMAB 23PTC у нас`],
  [`Вот мой код ${CODE}, это от дневника`],
])('%j holds the code', text => expect(codeIn(text)).toBe(CODE));

test('an older code is shorter, and whatever else is typed stays unknown instead of becoming nothing', () => {
  expect(codeIn(inviteShareMessage('coach', 'DENS2222'))).toBe('DENS2222');
  expect(['щж', '—', '%', ' '].map(codeIn)).toEqual(['ЩЖ', '-', '-', '']);
  expect(codeIn('ы'.repeat(5000))).toHaveLength(20);
});
