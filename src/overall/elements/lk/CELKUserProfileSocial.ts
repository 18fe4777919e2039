import { CELKUserProfile } from './CELKUserProfile';

/** The page "About me" inside a social network: name, birthday and place are the network's, and stand on the first page. */
export class CELKUserProfileSocial extends CELKUserProfile {
  protected override readonly m_fixed = ['m_name', 'birthday', 'country', 'm_city'];

  constructor(element: Element) {
    super(element);
    element.classList.add(CELKUserProfile.CLASS_SOCIAL);
  }
}
