/** What the channel tells its worker. */
export type NetCommand = ['connect', url: string] | ['send', frame: string];

/** What the worker tells its channel. `data` is the received frame, empty for the other notices. */
export interface NetNotice {
  command: 'socket_connect' | 'socket_close' | 'socket_error' | 'socket_data';
  data: string;
}
