/** What the browser remembers of the last sign-in; stored under these names. */
export class LoginData {
  /** Sign in by itself at the next start. */
  m_fsaved = false;
  /** The same inside a social network. */
  m_fsaved_soc = false;
  m_login = '';
  /** "1" after a sign-in through a social network. A password of an older version waits here to be moved away. */
  m_pass = '';
  /** A device's sign key of an older version waits here to be moved away. */
  m_sign = '';
}
