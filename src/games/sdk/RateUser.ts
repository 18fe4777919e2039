/** How a game changed a player's ratings; NaN while the server has not told. */
export class RateUser {
  /** Change of the overall rating and the rating it applies to. */
  m_urch = Number.NaN;
  m_urv = Number.NaN;
  /** The same for the rating in this game. */
  m_grch = Number.NaN;
  m_grv = Number.NaN;
}
