import { CTBaseGame } from '../sdk/CTBaseGame';

/** What the modules of the games on 64 cells share. */
export class CVBoardGame extends CTBaseGame {
  override insertReplaceSketchTemplate(): boolean {
    this.insertTemplateObj('vmid_game_avatar_svg_template', 'eo_container_game_avatar_svg');
    return true;
  }
}
