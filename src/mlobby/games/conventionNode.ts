import { CEFindConvention } from '../../overall/convention/CEFindConvention';
import { CTConventionData } from '../../overall/convention/CTConventionData';
import type { CTConvParam } from '../../overall/convention/CTConvParam';
import { offerConvention } from '../../overall/convention/offerConvention';
import type { CTNode } from '../../overall/object/CTNode';
import { parseIntDef } from '../../overall/object/parseIntDef';
import { requestNode } from '../../overall/struct/requestNode';

const { NAME_CHCN, NAME_CHPR } = CTConventionData;
const { NAME_FROM, NAME_TO } = CEFindConvention;

/** The conditions of a table, or the wishes for one, as the server reads them. */
export function conventionNode({ m_object: values }: CTConventionData): CTNode {
  const node = requestNode('convention');
  for (const [id, value] of values) {
    if (id !== NAME_FROM && id !== NAME_TO) node.addNode(requestNode('param', { id, value }));
  }
  const range = { from: values.get(NAME_FROM) ?? '', to: values.get(NAME_TO) ?? '' };
  const ends = Object.fromEntries(Object.entries(range).filter(([, end]) => end !== ''));
  if (Object.keys(ends).length > 0) node.addNode(requestNode('param', { id: NAME_CHPR, ...ends }));
  return node;
}

/**
 * The conditions of a new table that meets the wishes; the rest stands as it does at first. Only where the coins do not
 * reach the stake, it is the highest that they do reach.
 */
export function fillConvention(
  params: readonly CTConvParam[],
  wishes: CTConventionData,
  coins: number,
): CTConventionData {
  const wanted = new Map(wishes.m_object);
  const from = wanted.get(NAME_FROM);
  const to = wanted.get(NAME_TO);
  const prices = params.find((param) => param.m_id === NAME_CHPR)?.m_values ?? [];
  const isIn = (price: number): boolean => (!from || price >= parseIntDef(from)) && (!to || price <= parseIntDef(to));
  const price = from || to ? prices.find((one) => isIn(parseIntDef(one.m_set))) : null;
  if (price) wanted.set(NAME_CHPR, price.m_set);
  const stakes = listStakes(params).map((stake) => chooseAll(params, new Map([...stake, ...wanted])));
  stakes.sort((one, other) => other.getBet() - one.getBet());
  return stakes.find((one) => one.getBet() <= coins) ?? chooseAll(params, wanted);
}

/** Every price with every number of chips, up to those that stand at first. */
function listStakes(params: readonly CTConvParam[]): [string, string][][] {
  const valuesOf = (id: string): [string, string][] => {
    const param = params.find(({ m_id }) => m_id === id);
    return param?.m_values.slice(0, param.m_default + 1).map(({ m_set }) => [id, m_set]) ?? [];
  };
  return valuesOf(NAME_CHPR).flatMap((price) => valuesOf(NAME_CHCN).map((count) => [price, count]));
}

function chooseAll(params: readonly CTConvParam[], wanted: ReadonlyMap<string, string>): CTConventionData {
  const convention = new CTConventionData();
  for (const [id, { m_chosen }] of offerConvention(params, wanted)) {
    if (m_chosen) convention.setParam(id, m_chosen.m_set);
  }
  return convention;
}
