import { CVFrame } from '../../visuals/CVFrame';

/** The names of the tournaments list, for the objects behind it. */
export class CVTurnirsConst extends CVFrame {
  static readonly TURNIRS_SHARED_NAME = 'turnirs';

  /** No list has come yet. */
  static readonly STATE_RUN_NONE = 0;
  /** The list is shown, and a tournament can be entered. */
  static readonly STATE_RUN_IN_TURS = 2;
  /** An entry, or the return after a sign-in, waits for its answer. */
  static readonly STATE_RUN_LOAD_IN_TUR = 3;
  static readonly STATE_RUN_IN_TUR = 4;
  static readonly STATE_RUN_LOAD_OUT_TUR = 5;

  static readonly METHOD_TUR_LOBBY_ENTER = 'in_turs';
  static readonly METHOD_TUR_LOBBY_LIST = 'lturs';
  static readonly METHOD_TURNIR_HISTORY = 'history';
  static readonly METHOD_TUR_INFO_TURNIR = 'inf_tur';
  static readonly METHOD_TUR_IN_TURNIR = 'in_turnir';
  static readonly METHOD_TUR_OUT_TURNIR = 'out_turnir';
  static readonly METHOD_TURNIR_CONVENTION = 'getconv';
  static readonly METHOD_TUR_UPD_TURNIR = 'turupd';
  static readonly METHOD_TUR_UPDS_TURS = 'tursupd';
  static readonly METHOD_TUR_DEL_TURNIR = 'turdel';
  static readonly METHOD_TUR_DROP_TUR = 'turdrop';
}
