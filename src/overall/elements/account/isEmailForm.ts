/** A label cannot hold the dot that ends it, nor an at sign, so the search takes linear time. */
const EMAIL_FORM = /[a-z\d]@(?:[a-z\d][\w-]*\.)+[a-z]{2}/i;

/** Whether some part of the text looks like an e-mail address. */
export function isEmailForm(text: string): boolean {
  return EMAIL_FORM.test(text);
}
