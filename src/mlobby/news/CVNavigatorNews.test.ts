import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TestLobby } from '../../base/TestLobby';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { texts } from '../messages/messages.fixture';

let club: TestLobby;

const item = (id: number, more = ''): string =>
  `<vest id="${id}" date="5.3.24" ${more}><title><ru>Весть ${id}</ru><en>&lt;i>News ${id}</en></title>
   <text><ru><![CDATA[<b>раз</b>\n\nдва ${id}]]></ru></text></vest>`;
const NEWS = `<news>${item(7)}${item(12)}${item(20, 'filtrs="google,"')}${item(30, 'active="0"')}${item(9)}</news>`;

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  club = TestLobby.opened();
  CELanguageConst.setCurLanguage('ru');
});

afterEach(() => club.destroy());

async function openNews(): Promise<void> {
  club.view.setActiveTab('news');
  await expect.poll(() => club.find('.eo_list_all_news')).not.toBeNull();
}

test('the items of this platform are listed in the order of the file, and the chosen one is shown', async () => {
  club.lobby.setLoadNewsXml(NEWS);
  await openNews();
  expect(texts('.eo_list_all_news .eo_text')).toEqual(['Весть 7', 'Весть 12', 'Весть 9']);
  expect(club.find('.eo_text_new')?.innerHTML).toBe('<b>раз</b><br><br>два 7');
  club.find('.vmcl_li:last-child')?.click();
  expect(texts('.eo_new_name, .vmcl_li.cl_active .eo_date')).toEqual(['5 марта 2024', 'Весть 9']);
  CELanguageConst.setCurLanguage('en');
  expect(texts('.cl_active .eo_date, .eo_new_name, .eo_text_new')).toEqual(['5 March 2024', '<i>News 9', '']);
});

test('a link opens beside the club, unless it names its own place', async () => {
  const links = '<a href="https://news.example/">1</a><a href="?game=nardid" target="_self">2</a>';
  club.lobby.setLoadNewsXml(`<news>${item(7).replace('два 7', links)}</news>`);
  await openNews();
  const found = club.find('.eo_text_new')?.querySelectorAll('a') ?? [];
  expect([...found].map(({ target }) => target)).toEqual(['_blank', '_self']);
});

test.each([
  [undefined, 0],
  [9, 1],
  [12, 0],
])('who has seen the news up to %s gets %i markers, and opening the tab notes the newest', async (seen, markers) => {
  const mark = vi.spyOn(club.view.m_user_tools as NonNullable<typeof club.view.m_user_tools>, 'addMarker');
  club.shared.saveGameData('lobby_news', { m_id_news: seen, other: 1 });
  club.lobby.setLoadNewsXml(NEWS);
  await openNews();
  expect(mark).toHaveBeenCalledTimes(markers);
  expect(club.shared.getGameData('lobby_news')).toEqual({ m_id_news: 12, other: 1 });
});

test('news that come later count as seen on screen, and are marked behind another tab', async () => {
  const mark = vi.spyOn(club.view.m_user_tools as NonNullable<typeof club.view.m_user_tools>, 'addMarker');
  await openNews();
  club.lobby.setLoadNewsXml(NEWS);
  club.view.setActiveGame();
  club.lobby.setLoadNewsXml(`<news>${item(13)}</news>`);
  expect([club.shared.getGameData('lobby_news'), mark.mock.calls]).toEqual([{ m_id_news: 12 }, [['news', true]]]);
});
