import { expect, test } from 'vitest';
import { Club } from '../Club';
import { Session } from '../Session';
import { encodeText } from '../wire/playerText';
import { el } from '../wire/XmlNode';
import { APP_ID } from './frames';
import { answerOK, takeSocialPhoto } from './platformScripts';
import { sign } from './signatures';
import { signInFromFrame } from './socialSignIn';

const VK = { project: '3', aid: APP_ID, vuid: '101', akey: sign('vk', APP_ID, '101'), fname: encodeText('Anna') };

const signIn = (club: Club, claim: Record<string, string>) => signInFromFrame(new Session(club, ''), el('user', claim));

test('the first sign-in makes the member, the second finds them', () => {
  const club = new Club();
  const answers = [signIn(club, VK), signIn(club, VK)];
  const told = answers.map(([ok]) => [ok.child('user')?.get('id'), ok.child('dopsoc')?.get('reg')].join());
  expect(told).toEqual(['1001,1', '1001,0']);
  expect(() => takeSocialPhoto(club, new URLSearchParams({ uid: '1001', sign: 'forged' }))).toThrow('wrong signature');
  club.close();
});

test.each([
  { vuid: '102' },
  { project: '5' },
  { project: '1' },
  { project: '4', vuid: '102', data: 'vid=101', akey: sign('ml', APP_ID, 'vid=101') },
])('a signature does not serve for %j', (forged) => {
  const club = new Club();
  expect(() => signIn(club, { ...VK, ...forged } as Record<string, string>)).toThrow('wrong signature');
  club.close();
});

test('OK refuses a query that is not signed with the secret of its session', () => {
  const club = new Club();
  const query = new URLSearchParams({ method: 'friends.get', session_key: '101', sig: 'forged' });
  expect(answerOK(club, query)).toBe('{"error_code":104}');
  club.close();
});
