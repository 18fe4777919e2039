/** States of a whole table that the style sheet goes by: classes of the layer that holds the table. */
export type TTableMark =
  /** The own clock runs. */
  | 'vmcl_own_turn'
  /** The player is asked for something over the table: a bid, a bet, a suit. */
  | 'vmcl_asked'
  /** The own hand is enlarged, on a phone. */
  | 'vmcl_hand_large'
  /** Of the table's windows only a question is open that leaves the table in view. */
  | 'vmcl_asked_aside';
