import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CESimpleProgress } from '../../overall/elements/controls/CESimpleProgress';
import { CEAvatar } from '../../overall/elements/people/CEAvatar';
import { CEGameResultWin } from '../../overall/elements/tables/CEGameResultWin';
import { CEWinGameScore } from '../../overall/elements/tables/CEWinGameScore';
import { CEDialogWinAvatar } from '../../overall/elements/windows/CEDialogWinAvatar';
import { CEDialogWinBase } from '../../overall/elements/windows/CEDialogWinBase';
import { CEDialogWinWait } from '../../overall/elements/windows/CEDialogWinWait';
import { CESwimUot } from '../../overall/elements/windows/CESwimUot';
import { CESwimWin } from '../../overall/elements/windows/CESwimWin';
import { CEWinInputData } from '../../overall/elements/windows/CEWinInputData';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CVFrame } from '../../visuals/CVFrame';
import { CVObject } from '../../visuals/CVObject';
import type { TSection } from './TSection';

const PICTURE = '/img/svg/avatars/avatar_4.svg';

function template(id: string): HTMLElement {
  return CTBaseConst.getTemplateHTMLs(id) as HTMLElement;
}

/** A text in the page's language. */
function say(ru: string, en: string): string {
  return CELanguageConst.m_type_language === 'en' ? en : ru;
}

function openBox(frame: CVFrame, count = 1): void {
  const box = new CEDialogWinBase(template(CElementsConst.VM_DIALOG_WIN_BASE));
  const text = say(
    'Партия ещё идёт. Если выйти сейчас, вам засчитают поражение.',
    'The game is still on. If you leave now, it counts as a loss.',
  );
  box.initBase(
    `${say('Предупреждение', 'Warning')} ${count}`,
    text,
    false,
    say('Выйти', 'Leave'),
    say('Остаться', 'Stay'),
    0,
    20,
    true,
  );
  frame.layerModal().addChild(box.display() as Element);
}

const OPENERS: [ru: string, en: string, open: (frame: CVFrame) => void][] = [
  ['Сообщение', 'Message', openBox],
  [
    'Три сразу',
    'Three at once',
    (frame) => {
      for (const count of [1, 2, 3]) openBox(frame, count);
    },
  ],
  [
    'Длинный текст',
    'Long text',
    (frame) => {
      const box = new CEDialogWinBase(template(CElementsConst.VM_DIALOG_WIN_BASE));
      const text = say(
        'Правила клуба просты: играйте честно и будьте вежливы. ',
        'The rules of the club are simple: play fair and be polite. ',
      );
      box.initAsWinText(say('Правила', 'Rules'), `<p>${text.repeat(6)}</p>`.repeat(8), say('Понятно', 'Got it'));
      frame.layerModal().addChild(box.display() as Element);
    },
  ],
  [
    'Пароль стола',
    'Table password',
    (frame) => {
      const win = new CEWinInputData(template(CEWinInputData.DEF_ID_WINDOW_INPUT_DATA));
      const text = say('Спросите пароль у того, кто создал стол.', 'Ask the player who made the table.');
      win.initInput(say('Стол с паролем', 'A table with a password'), text, false, 'OK', say('Отмена', 'Cancel'), true);
      win.setInputData(say('Пароль', 'Password'), '', say('Введите пароль', 'Type the password'));
      frame.layerModal().addChild(win.display() as Element);
    },
  ],
  [
    'Предложение',
    'Offer',
    (frame) => {
      const win = new CEDialogWinAvatar(template(CElementsConst.VM_LIB_DIALOG_AVATAR));
      const text = say('Предлагает закончить игру вничью. Согласны?', 'Offers a draw. Do you agree?');
      const [yes, no] = [say('Да', 'Yes'), say('Нет', 'No')];
      win.initAvatar('Марина_К', PICTURE, '5', '', say('Ничья', 'Draw'), text, false, yes, no, 0, 20, true);
      frame.layerModal().addChild(win.display() as Element);
    },
  ],
  [
    'Ожидание',
    'Waiting',
    (frame) => {
      const win = new CEDialogWinWait(template(CElementsConst.VM_LIB_DIALOG_WAIT));
      win.initWait(say('Ничья', 'Draw'), say('Ждём, что ответят соперники.', 'Waiting for the others to answer.'));
      frame.layerModal().addChild(win.display() as Element);
      setTimeout(() => win.removeParentChild(), 3000);
    },
  ],
  [
    'Счёт',
    'Score',
    (frame) => {
      const win = new CEWinGameScore(template(CElementsConst.VM_LIB_WIN_GAME_RESULT));
      const columns = [
        { code: 'name', name: say('Игрок', 'Player') },
        { code: 'score', name: say('Очки', 'Score') },
      ];
      const rows = [
        { name: 'Марина_К', score: '12' },
        { name: 'kot_behemot', score: '7' },
      ];
      win.initScore(say('Счёт игры', 'Score of the game'), 'OK', columns, rows);
      frame.layerModal().addChild(win.display() as Element);
    },
  ],
  [
    'Итог',
    'Result',
    (frame) => {
      const win = new CEGameResultWin(template(CElementsConst.VM_LIB_WIN_GAME_RESULT));
      const row = document.createElement('tr');
      for (const text of ['Марина_К', '+250']) row.insertCell().textContent = text;
      const post = CTEvent.CBind(null, () => undefined);
      const [name, text] = [say('Игра окончена', 'Game over'), say('Спасибо за игру.', 'Thank you for the game.')];
      win.initResult(name, text, 'OK', [row], post, say('Рассказать', 'Share'));
      frame.layerModal().addChild(win.display() as Element);
    },
  ],
];

function addButtons(box: HTMLElement, entries: [ru: string, en: string, run: (button: HTMLElement) => void][]): void {
  const row = box.appendChild(document.createElement('div'));
  row.className = 'dev_row';
  for (const [ru, en, run] of entries) {
    const button = row.appendChild(document.createElement('button'));
    button.className = 'btn btn-outline-secondary';
    button.dataset.en = en;
    button.textContent = ru;
    button.addEventListener('click', () => run(button));
  }
}

const boxes: TSection = {
  ru: 'Окна',
  en: 'Windows',
  show(box, frame) {
    addButtons(
      box,
      OPENERS.map(([ru, en, open]) => [ru, en, () => open(frame)]),
    );
  },
};

const notices: TSection = {
  ru: 'Подсказки и списки у кнопки',
  en: 'Notices and popups',
  show(box) {
    const [error, game] = [new CESwimUot(document), new CESwimUot(document)];
    game.setClassName('vmcl_tooltip_color_game');
    const openList = (button: HTMLElement) => {
      const place = template('vm_rooms_combolist');
      const list = new CVObject();
      for (const row of place.querySelectorAll('.eo_text')) row.textContent = say('Профи 1', 'Experts 1');
      list.create(place.firstElementChild);
      document.getElementById('VM_layer_swim_mess')?.append(place);
      new CESwimWin(place, list).openSwimWin(button);
    };
    addButtons(box, [
      [
        'Ошибка поля',
        'Error',
        (button) => error.showError(box, button, say('Введите логин', 'Enter your login'), true, false, 1, 1),
      ],
      ['Ход игрока', 'At a table', (button) => game.showError(box, button, say('Пас', 'Pass'))],
      ['Список', 'List', openList],
    ]);
  },
};

const players: TSection = {
  ru: 'Аватар и загрузка',
  en: 'Avatar and progress',
  show(box) {
    const avatar = new CEAvatar(
      box.appendChild(template(CElementsConst.VM_LIB_DIALOG_AVATAR).querySelector('.eo_avatar_base') as Element),
    );
    CElementsConst.initFunThingSmall((id) => `${id}.svg`, null, null);
    avatar.setNameStyle('Марина_К', 'vmcl_av_nick_vip');
    avatar.setImage(PICTURE, '5', 'rose,cup');
    const bar = box.appendChild(document.createElement('div'));
    bar.innerHTML =
      '<p class="vm_eo_progress_bar_text"></p><div class="progress"><div class="progress-bar vm_eo_progress_bar_label"></div></div>';
    const progress = new CESimpleProgress(bar);
    progress.init('config/handlers.xml');
    progress.reDraw(7, 10);
  },
};

export const windows = [boxes, notices, players];
