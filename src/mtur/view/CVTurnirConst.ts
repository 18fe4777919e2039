import { CVObject } from '../../visuals/CVObject';

/** The names that the view of a tournament and its parts share. */
export class CVTurnirConst extends CVObject {
  static readonly STATE_NONE = 0;
  static readonly STATE_OUT_TUR = 1;
  static readonly STATE_IN_TUR = 2;

  static readonly EID_TAB_STEP = 'step';
  static readonly EID_TAB_TOTE = 'tote';

  static readonly NAME_BUTTON_EXIT = 'eo_button_exit';
  static readonly NAME_BUTTON_NEXT_TUR = 'eo_b_next_sp';
  static readonly NAME_BUTTON_JOIN_PL = 'eo_b_play';
  static readonly NAME_BUTTON_JOIN_WR = 'eo_b_watcher';

  static readonly METHOD_TUR_UPDATE = 'turupd';
  static readonly METHOD_TUR_UPDATE_TABLE = 'rupdate';
  static readonly METHOD_TUR_PLJOIN = 'pljoin';
  static readonly METHOD_TUR_PLFINISH = 'plfinish';
  static readonly METHOD_TUR_PLSFINISH = 'plsfinish';
  static readonly METHOD_TUR_PLWAIT = 'plwait';
  static readonly METHOD_TUR_WAIT_GAME = 'waitgame';
  static readonly METHOD_TUR_WAITDOP = 'waitdop';
  static readonly METHOD_TUR_NEXT_SP = 'nextsp';
  static readonly METHOD_TUR_WT_TO_PL = 'wt_to_pl';
  static readonly METHOD_TUR_PL_TO_WT = 'pl_to_wt';
  static readonly METHOD_TUR_NEXT_STEP = 'nstep';
  static readonly METHOD_TUR_CH_PL_STEP = 'chstep';
  static readonly METHOD_TUR_TOTE_BET = 'tote_st';
  static readonly METHOD_TUR_TOTE_BET_CLEAR = 'tote_clst';
  static readonly METHOD_TUR_TOTE_UPD_ST = 'upd_st';
  static readonly METHOD_TUR_TOTE_UPDS_ST = 'upds_st';
}
