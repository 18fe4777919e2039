import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import type { CVNavigatorTurnir } from './CVNavigatorTurnir';
import { CVTurnirConst } from './CVTurnirConst';
import { onFinish, onMemberUpdate, onQualifyingFinish, onRoleChange } from './turnirMembers';
import { onJoin, onWaitGame, onWaitQualifying, onWaitTime } from './turnirWaits';

type TPush = (view: CVNavigatorTurnir, message: CTNode) => void;

/** What the server says on the path of the entered tournament. */
export const TURNIR_PUSHES = new Map<string, TPush>([
  [CVTurnirConst.METHOD_TUR_UPDATE, onMemberUpdate],
  [CVTurnirConst.METHOD_TUR_UPDATE_TABLE, (view, message) => view.m_tables.readChanges(message)],
  [CVTurnirConst.METHOD_TUR_PLJOIN, onJoin],
  [CVTurnirConst.METHOD_TUR_PLFINISH, onFinish],
  [CVTurnirConst.METHOD_TUR_PLSFINISH, onQualifyingFinish],
  [CVTurnirConst.METHOD_TUR_PLWAIT, onWaitTime],
  [CVTurnirConst.METHOD_TUR_WAIT_GAME, onWaitGame],
  [CVTurnirConst.METHOD_TUR_WAITDOP, onWaitQualifying],
  [CVTurnirConst.METHOD_TUR_WT_TO_PL, (view, message) => onRoleChange(view, message, true)],
  [CVTurnirConst.METHOD_TUR_PL_TO_WT, (view, message) => onRoleChange(view, message, false)],
  [CVTurnirConst.METHOD_TUR_NEXT_STEP, withNode('tur', onNextStep)],
  [CVTurnirConst.METHOD_TUR_CH_PL_STEP, withNode('user', onPlayerStep)],
  [CVTurnirConst.METHOD_TUR_TOTE_UPD_ST, withNode('upd_st', (view, node) => view.m_tote.readSums(node, [node]))],
  [CVTurnirConst.METHOD_TUR_TOTE_UPDS_ST, withNode('upds_st', onToteSums)],
]);

/** The table at which the player was is gone. */
export function onTableDrop(view: CVNavigatorTurnir, message: CTNode): void {
  view.m_play.dropTable();
  view.m_tables.readAll(message);
}

/** A message without that element says nothing. */
function withNode(name: string, push: TPush): TPush {
  return (view, message) => {
    const node = childNode(message, name);
    if (node) push(view, node);
  };
}

function onNextStep(view: CVNavigatorTurnir, node: CTNode): void {
  view.m_tables.setSteps(readInt(node, 'step'), readInt(node, 'next'));
}

function onPlayerStep(view: CVNavigatorTurnir, node: CTNode): void {
  view.m_players.change(node.getAttr('id'), { m_step: readInt(node, 'step') });
}

function onToteSums(view: CVNavigatorTurnir, node: CTNode): void {
  view.m_tote.readSums(node, node.getNodes('upd') ?? []);
}
