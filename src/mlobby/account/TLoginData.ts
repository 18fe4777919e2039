/** What a session restarted inside the page signs in with again. It lives in memory only. */
export interface TLoginData {
  login: string;
  pass: string;
  /** "1": `login` is the code of the social network through which the player signed in on the site. */
  social_login?: string;
}
