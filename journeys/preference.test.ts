import { expect, test } from 'vitest';
import { card } from './card';
import { chooseGame } from './chooseGame';
import { RESULT } from './playDurak';
import { bringAnna, sitDown } from './sitDown';
import { PHONE } from './Visitor';

// Nobody else can bid or whist, and one point is missing in Anna's bullet.
const POSITION = `hands: As Ks Qs Ac Kc Qc Ad Kd Ah Kh / 7s 8s Jc 10c Jd 10d 9d Jh 10h 9h / 9s 10s Js 9c 8c 7c 8d 7d 8h 7h;
  talon: Qd Qh; first: 1; bullet: 9 / 10 / 10; mount: 12 / 20 / 24; vistleft: 0 / 8 / 0`;

test('Anna wins the bidding, comes back to the talon after a reload, and closes the bullet', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 });
  await anna.open();
  await anna.signIn('anna', true);
  await chooseGame(anna, 'preference');
  await sitDown(anna, club, POSITION, 2);
  await anna.press('.eo_oder_17');
  await anna.sees(card('Q♥'));

  await anna.page.reload();
  for (const name of ['Q♥', 'Q♦']) await anna.find(card(name)).press('Enter');
  await anna.press('.eo_oder_24');
  await anna.reads(RESULT, /Победа/);
  await anna.press('.vm_eo_close_view');
  await anna.press('.eo_button_score');
  const read = (field: string) => anna.find(`.eo_${field}`).textContent();
  expect(await Promise.all(['pula_0', 'gora_0', 'vist_left_1', 'score_1'].map(read))).toEqual(['10', '3', '8', '-35']);
});

test('on a phone whose browser shows its toolbars, the bids leave the own clock in view', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 }, { ...PHONE, viewport: { width: 390, height: 664 } });
  await anna.open();
  await anna.signIn('anna');
  await chooseGame(anna, 'preference');
  await sitDown(anna, club, POSITION, 2);
  await anna.sees('.vmcl_bids');
  const [[bids], [seat]] = [await anna.findEdges('.vmcl_bids'), await anna.findEdges('.eo_place_0')];
  expect(seat?.right).toBeLessThan(bids?.left ?? 0);
});
