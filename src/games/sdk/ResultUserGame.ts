import { RateUser } from './RateUser';

/** A row of the result window: one seat of a game, or one player of a tournament match. */
export class ResultUserGame {
  m_id = '';
  m_name = '';
  /** Coins won or lost. */
  m_cash = '';
  /** "win", "lose" or "leave", or another word of the server. */
  m_result = '';
  m_reason = '';
  m_gscore = '';
  /** Rating in the match. */
  m_rategam = '';
  m_rate = new RateUser();
}
