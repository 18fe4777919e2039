import { afterAll, expect, test } from 'vitest';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { openLobby, parseTur } from '../turnirs.fixture';
import { canPay, writeFee, writePaid } from './ownFee';

const club = openLobby();
afterAll(() => club.destroy());

test.each([
  ['any:100;club:60', 'ordinary', '', '100 монет', false, '100 монет'],
  ['any:100;club:60', 'club', '', '60 монет', true, '60 монет'],
  ['any:100;bilet:7', 'ordinary', '7', 'билет', true, ''],
  ['any:100;bilet:7', 'ordinary', '8', '100 монет', false, ''],
  ['bilet:7', 'ordinary', '7', 'билет', true, ''],
  ['any:0', 'vip', '', '', true, ''],
])(
  'with the fees %j a player of status %s with the ticket %j reads "%s"; 60 coins will do: %s; who leaves %j',
  (...row) => {
    const [bet, status, ticket, fee, can, paid] = row;
    const tur = parseTur({ bet });
    CElementsConst.initFunIsBilet((id) => id === ticket);
    expect([writeFee(tur, status), canPay(tur, status, 60)]).toEqual([fee, can]);
    expect(writePaid(tur, status)).toBe(paid);
  },
);
