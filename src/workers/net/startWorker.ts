import { CNWorker } from './CNWorker';
import type { NetCommand } from './netMessages';

const worker = new CNWorker((notice) => self.postMessage(notice));
self.addEventListener('message', ({ data }: MessageEvent<NetCommand>) => worker.receive(data));
