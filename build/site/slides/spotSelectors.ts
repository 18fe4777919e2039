const ROW = '.eo_tab_rows .vmcl_tr';
const first = (selector: string): string => `${selector} >> visible=true >> nth=0`;

/** What a slide can point at. The first selector that finds something in view counts, with all that it finds. */
export const SPOTS: Record<string, readonly string[]> = {
  // the top bar and the menu; a phone keeps the menu behind a button
  login: ['.eo_login'],
  coins: [':is(.eo_login_set .eo_coins, .eo_login_set .eo_rate)'],
  settings: ['#VM_panel_controls .eo_settings'],
  avatar: ['.eo_login_set .eo_avatar'],
  account: ['.vmcl_dop .eo_panel'],
  people: ['#VM_panel_controls .eo_chat'],
  games: ['[data-pid=games]', '.vmcl_lobby_icon_menu'],
  turnirs: ['#VM_panel_controls .eo_turnir'],
  tops: [':is([data-pid=tops], [data-pid=news])', '.vmcl_lobby_icon_menu'],
  cash: ['.eo_pay_win', '.eo_login_set .eo_coins'],
  help: ['[data-pid=help]', '.eo_help_act', '.vmcl_lobby_icon_menu'],
  // a room
  rooms: ['.eo_rooms_header .vmcl_room_tabs'],
  tables: [first(ROW)],
  quick: ['.eo_rooms_header .vmcl_pair'],
  create: ['.eo_rooms_header .eo_b_create'],
  play: [first(`${ROW} .eo_play`)],
  // beside "Play" the button is there, but unseen
  watch: [first(`${ROW} .eo_play[style*=none] ~ .eo_view`)],
  conditions: ['.eo_conv_list'],
  ok: ['.vmcl_conv_win .vm_eo_ok_view'],
  // a table
  hand: ['.eo_hand_0'],
  me: ['.eo_place_0 :is(.vmcl_seat_plate, .vmcl_seat_frame)'],
  rival: ['.eo_place_1 :is(.vmcl_seat_plate, .vmcl_seat_frame)'],
  board: ['.vmcl_board_rim'],
  middle: ['.eo_widow', ':is(.eo_deck, .eo_card_table, .eo_card_fres)', '.vmcl_board_rim'],
  trump: ['.eo_trumps'],
  score: [first('.vmcl_pts:has(.eo_score_0)'), '.eo_score_0', '.eo_game_score'],
  actions: ['.eo_select_win .eo_window_base', '.eo_select_win', '.vmcl_acts > *', '.eo_hand_0'],
  exit: ['.vmcl_sys > *'],
  chat: ['.eo_chat_game', '.eo_game_chat', '.vmcl_game_tools_right .eo_open'],
};
