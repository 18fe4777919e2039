import { THTTPPack } from './THTTPPack';
import { TXMLPack } from './TXMLPack';

export const THTTPRequestPack = new THTTPPack(/^(GET|POST)/i);
export const THTTPResponsePack = new THTTPPack(/^HTTP/i);

// Header size and size of its length field, in characters.
export const TXMLServerPack = new TXMLPack(19, 6);
export const TXMLClientPack = new TXMLPack(32, 6, true);
export const TXMLServerPack2 = new TXMLPack(36, 8);
/** What the game server sends to this client. */
export const TXMLClient2Pack = new TXMLPack(74, 8, true);
