import { CTBaseConst } from '../../base/CTBaseConst';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import { readFields } from '../../overall/struct/store/gameFields';
import type { StoredRecord } from '../../overall/struct/store/storedRecord';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import { setFontSize, setFrameHeight } from './settingsSizes';

type TApply = (value: number) => void;

/** Brings back what the player has set in earlier visits; what is missing or out of range keeps its default. */
export function restoreSettings(view: CVLobby): void {
  const saved = readFields(view.lobby().getShared(), CVLobbyConst.NAME_LOBBY);
  applyNumber(saved.m_indfon, 0, Number.POSITIVE_INFINITY, (theme) => {
    CTBaseConst.setColorsTypeWork(theme);
    view.setNewColor(theme);
  });
  applyNumber(saved.m_workchat, 0, 2, CTBaseConst.setChatTypeWork);
  if (isPresent(saved.m_my_mess)) CTBaseConst.setChatMesOnlyMy(Boolean(saved.m_my_mess));
  if (isPresent(saved.m_dynamic)) CTSoundConst.setSound(Boolean(saved.m_dynamic));
  if (isPresent(saved.m_language_value)) CELanguageConst.setCurLanguage(String(saved.m_language_value));
  if (CTBaseConst.isMobilDevice()) restoreMobile(saved);
  else if (CTBaseConst.isSocials()) restoreFrame(saved);
}

function restoreMobile(saved: StoredRecord): void {
  if (CTBaseConst.isReSizeRem()) applyNumber(saved.m_mobile_size_rem_app, 8, 16, setFontSize);
  const { m_settings_game_one_click_app: oneClick, m_settings_game_resize_hand_app: resize } = saved;
  CTBaseConst.setSettingsGameOneClick(Boolean(oneClick));
  CTBaseConst.setSettingsGameResizeHand(isPresent(resize) ? Boolean(resize) : true);
}

function restoreFrame(saved: StoredRecord): void {
  const scroll = saved.m_social_scroll_only_app;
  CTBaseConst.setSocialScrollOnlyApp(isPresent(scroll) ? Boolean(scroll) : true);
  if (!CTBaseConst.isSocialsOK()) return;
  const page = document.documentElement.clientHeight;
  const auto = isFrameHeight(page) ? page : 650;
  CTBaseConst.setOKSizeAuto(auto);
  CTBaseConst.setOKSizeCur(auto);
  const height = Number(saved.m_social_ok_size_app ?? 0);
  if (isFrameHeight(height) && height !== auto) setFrameHeight(height);
}

function isFrameHeight(height: number): boolean {
  return height > 600 && height < 4000;
}

function isPresent(value: unknown): boolean {
  return value !== undefined && value !== null;
}

function applyNumber(value: unknown, min: number, max: number, apply: TApply): void {
  const number = isPresent(value) && value !== '' ? Number(value) : Number.NaN;
  if (number >= min && number <= max) apply(number);
}
