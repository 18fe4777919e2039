import { CTDemand } from '../../object/CTDemand';

/** The account's calls to a social network; fetched only inside the frame of one. */
export const SOCIAL_CALLS = new CTDemand(() => import('./socialCalls'));
