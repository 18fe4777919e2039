import { CTBaseConst } from '../base/CTBaseConst';

/** The address of the loader's configuration with a stamp, so that no cache answers for the server. */
export function configAddress(path: string): string {
  const now = new Date();
  const two = (value: number) => String(value).padStart(2, '0');
  const hour = `${now.getUTCFullYear()}${two(now.getUTCMonth() + 1)}${two(now.getUTCDate())}${two(now.getUTCHours())}`;
  return `${path.split('?')[0]}?nc=${hour}${now.getUTCMinutes()}${now.getUTCSeconds()}${Math.random() * 1000}`;
}

/** A version chooses among several versions files: "versions/versions.ini" with 7 is "versions/versions7.ini". */
export function versionsName(path: string, version: string): string {
  const dot = path.lastIndexOf('.');
  return dot < 0 ? path + version : path.slice(0, dot) + version + path.slice(dot);
}

export function versionsAddress(path: string, version: string): string {
  return `${CTBaseConst.pathGet(versionsName(path, version))}?${Date.now()}${Math.random() * 1000}`;
}
