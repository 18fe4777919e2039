import { afterEach, expect, test } from 'vitest';
import { CELanguageConst } from '../language/CELanguageConst';
import { CTNode } from '../object/CTNode';
import { CTConventionData } from './CTConventionData';
import { CTConvParam } from './CTConvParam';
import { CTConvValParam } from './CTConvValParam';

type TChoice = [set: string, name: string, add_mask?: string];

function param(m_id: string, m_name: string, choices: TChoice[], more: Partial<CTConvParam> = {}): CTConvParam {
  const made = Object.assign(new CTConvParam(), { m_id, m_name, ...more });
  for (const [m_set, m_name, m_add_mask = ''] of choices) {
    made.m_values.push(Object.assign(new CTConvValParam(), { m_set, m_name, m_add_mask }));
  }
  return made;
}

const PARAMS = [
  param('places', 'seats', [
    ['2', '2'],
    ['4', 'four', 'p4'],
  ]),
  param('team', 'team', [['1', 'yes']], { m_mask: 'p4' }),
  param('chcn', 'hidden', [['5', '5']], { m_mask: CTConvParam.MASK_NO_VISIBLE }),
  param('bet', 'bet', [], { m_formul: CTConvParam.FORMUL_BET }),
  param('turntime', 'turn', [['30', 'a < b']]),
];

afterEach(() => CELanguageConst.m_languages.clear());

function agree(text: string): CTConventionData {
  const convention = new CTConventionData();
  convention.setInfo(text);
  return convention;
}

test('the lines show what applies, in the order of the game, with the texts of the language', () => {
  CELanguageConst.m_languages.set('seats', new Map([['en', 'Seats']]));
  const text = agree('places=4:team=1:chpr=10:chcn=5:turntime=30').getStrConv(PARAMS, true, 'en');
  expect(text).toBe('Seats  <b>four</b><br>team  <b>yes</b><br>bet  <b>50</b><br>turn  <b>a &lt; b</b><br>');
});

test('a parameter is left out when its mask is not active, no choice describes it, or it is a formula not wanted', () => {
  expect(agree('places=2:team=1:turntime=31').getStrConv(PARAMS, false)).toBe('seats  <b>2</b><br>');
});

test.each([
  ['bet=7:chpr=10:chcn=5', 7],
  ['chpr=10:chcn=5', 50],
  ['chpr=10', 0],
  ['a=b=c:bet', 0],
])('%s is a bet of %i', (text, bet) => {
  expect(agree(text).getBet()).toBe(bet);
});

test('a table tells its conditions as attributes and in its info', () => {
  const convention = new CTConventionData();
  convention.parseTable(new CTNode('<table id="3" places="2" bet="10" private="1" haskey="1" info="team=0:ends=2"/>'));
  expect(Object.fromEntries(convention.m_object)).toEqual({
    places: '2',
    bet: '10',
    private: '1',
    team: '0',
    ends: '2',
  });
});
