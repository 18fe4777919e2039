import { CEConvention } from '../../overall/convention/CEConvention';
import { CTConventionData } from '../../overall/convention/CTConventionData';
import type { CTConvParam } from '../../overall/convention/CTConvParam';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode } from '../../overall/struct/requestNode';

const { NAME_PLACES, NAME_BET, NAME_CHCN, NAME_CHPR, NAME_GTM, NAME_RTM, NAME_TTM, NAME_HASKEY } = CTConventionData;
/** Nobody plays for a stake at the tables of a tournament. */
const STAKES: readonly string[] = [NAME_BET, NAME_CHCN, NAME_CHPR];
const OPTIONS = [NAME_PLACES, ...STAKES, NAME_GTM, NAME_RTM, NAME_TTM, NAME_HASKEY];

/** The window that shows what a "conv" element says of a game with these parameters. */
export function newConventionWindow(root: HTMLElement, params: readonly CTConvParam[], conv: CTNode): CEConvention {
  const convention = new CTConventionData();
  parseConvention(childNode(conv, 'convention'), convention);
  parseOptions(childNode(conv, 'params'), convention);
  const win = new CEConvention(root);
  win.initConvention(convertConvention(params), false);
  win.setValue(convention);
  return win;
}

function parseConvention(node: CTNode | null, convention: CTConventionData): void {
  for (const param of node?.getNodes('param') ?? []) {
    if (param.getAttr('id')) convention.setParam(param.getAttr('id'), param.getAttr('value'));
  }
}

function parseOptions(node: CTNode | null, convention: CTConventionData): void {
  for (const name of OPTIONS) if (node?.isAttr(name)) convention.setParam(name, node.getAttr(name));
}

function convertConvention(params: readonly CTConvParam[]): CTConvParam[] {
  return params.filter((param) => !STAKES.includes(param.m_id));
}
