import { CTBaseConst } from '../../base/CTBaseConst';
import type { CTBaseGame } from './CTBaseGame';

type TGameClass = new (id: string) => CTBaseGame;
type TGameModule = Record<string, TGameClass>;

/** The code of all games, a file for each. Nothing of it is loaded before somebody plays that game. */
const FILES = import.meta.glob<TGameModule>('../*/CV*Game.ts');

/** The list of games: makes a game's module by the game's id, which is also the name of its files and its rooms. */
export class CTNewGame {
  static readonly GID_NARDID = 'nardid';
  static readonly GID_NARDIK = 'nardik';
  static readonly GID_UGOLKI = 'ugolki';
  static readonly GID_STOODNO = 'stoodno';
  static readonly GID_DEBERTZ = 'debertz';
  static readonly GID_BKOZEL = 'bkozel';
  static readonly GID_THOUSAND = 'thousand';
  static readonly GID_DOMINO_K = 'domino_kozel';
  static readonly GID_DOMINO_O = 'domino_osel';
  static readonly GID_DURAK_PODKIDNOY = 'durak_podkidnoy';
  static readonly GID_DURAK_PEREVODNOY = 'durak_perevodnoy';
  static readonly GID_DURAK_ALLCARDS = 'durak_allcards';
  static readonly GID_DURAK_DOZAVALA = 'durak_dozavala';
  static readonly GID_DURAK_PROSTOY = 'durak_prostoy';
  static readonly GID_POKERS_TEXAS = 'pokers_texas';
  static readonly GID_POKERS_DRAW = 'pokers_draw';
  static readonly GID_POKERS_STUD = 'pokers_stud';
  static readonly GID_POKERS_OMAHA = 'pokers_omaha';
  static readonly GID_POKERS_TEXAS_TUR = 'pokers_texas_tur';
  static readonly GID_SHASHKI = 'shashki';
  static readonly GID_PODDAVKI = 'poddavki';
  static readonly GID_SHAHMATI = 'shahmati';
  static readonly GID_PREFERENCE = 'preference';

  /** Where each module lies; the class has the file's name, unless it stands behind it. */
  private static readonly MODULES = new Map<string, readonly [file: string, name?: string]>([
    [CTNewGame.GID_NARDID, ['nardi/CVNardidGame']],
    [CTNewGame.GID_NARDIK, ['nardi/CVNardikGame']],
    [CTNewGame.GID_UGOLKI, ['ugolki/CVUgolkiGame']],
    [CTNewGame.GID_STOODNO, ['stoodno/CVStoodnoGame']],
    [CTNewGame.GID_DEBERTZ, ['debertz/CVDebertzGame']],
    [CTNewGame.GID_BKOZEL, ['bkozel/CVBkozelGame']],
    [CTNewGame.GID_THOUSAND, ['thousand/CVThousandGame']],
    [CTNewGame.GID_DOMINO_K, ['domino/CVDominoKGame']],
    [CTNewGame.GID_DOMINO_O, ['domino/CVDominoOGame']],
    [CTNewGame.GID_DURAK_PODKIDNOY, ['durak_podkidnoy/CVDurakPodkidnoyGame']],
    [CTNewGame.GID_DURAK_PEREVODNOY, ['durak_perevodnoy/CVDurakPerevodnoyGame']],
    [CTNewGame.GID_DURAK_ALLCARDS, ['durak_allcards/CVDurakAllcardsGame']],
    [CTNewGame.GID_DURAK_DOZAVALA, ['durak_dozavala/CVDurakDozavalaGame']],
    [CTNewGame.GID_DURAK_PROSTOY, ['durak_prostoy/CVDurakProstoyGame', 'CVDurakPorostoyGame']],
    [CTNewGame.GID_POKERS_TEXAS, ['pokers_texas/CVPokerTexasGame']],
    [CTNewGame.GID_POKERS_DRAW, ['pokers_draw/CVPokerDrawGame']],
    [CTNewGame.GID_POKERS_STUD, ['pokers_stud/CVPokerStudGame']],
    [CTNewGame.GID_POKERS_OMAHA, ['pokers_omaha/CVPokerOmahaGame']],
    [CTNewGame.GID_POKERS_TEXAS_TUR, ['pokers_texas_tur/CVPokerTexasTurGame']],
    [CTNewGame.GID_SHASHKI, ['shashki/CVShashkiGame']],
    [CTNewGame.GID_PODDAVKI, ['poddavki/CVPoddavkiGame']],
    [CTNewGame.GID_SHAHMATI, ['shahmati/CVShahmatiGame']],
    [CTNewGame.GID_PREFERENCE, ['preference/CVPreferenceGame']],
  ]);
  private static readonly m_classes = new Map<string, TGameClass>();

  /** Fetches a game's code, which `creatNewGame` needs. False for a game that the client doesn't have. */
  static async loadCode(id: string): Promise<boolean> {
    const [file, name = file?.split('/')[1]] = CTNewGame.MODULES.get(id) ?? [];
    const load = FILES[`../${file}.ts`];
    if (!load || !name) return false;
    try {
      CTNewGame.m_classes.set(id, (await load())[name]);
      return true;
    } catch (error) {
      CTBaseConst.logDEB(`loadCode ${id}`, String(error))();
      return false;
    }
  }

  /** A new module of a game whose code is loaded; none for any other id. */
  static creatNewGame(id: string): CTBaseGame | null {
    const Game = CTNewGame.m_classes.get(id);
    return Game ? new Game(id) : null;
  }
}
