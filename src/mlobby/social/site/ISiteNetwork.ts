import type { TSiteIdentity } from '../../../overall/struct/user/socialRequests';
import type { CVLobby } from '../../CVLobby';

/** Who plays, as a network says. */
export type TNetworkIdentity = Omit<TSiteIdentity, 'loctopday'>;

/** One try to sign in, as the network's steps see it. */
export interface ISiteTry {
  readonly view: CVLobby;
  /** The network shows no window of its own. */
  readonly isAutomatic: boolean;
  /** Wraps a step that a later answer starts: it does not run once the try is over. */
  step<A extends unknown[]>(run: (...answer: A) => void): (...answer: A) => void;
  /** Null: the network vouches for nobody. */
  end(identity: TNetworkIdentity | null): void;
}

/** A network through which one signs in from the web site, or Yandex Games. A module with these functions is one. */
export interface ISiteNetwork {
  signIn(attempt: ISiteTry): void;
  cancel(): void;
  /** Its page interface is there and has started. */
  isReached(): boolean;
  /** It may have a window open in which the player signs in. */
  isAsking(): boolean;
}
