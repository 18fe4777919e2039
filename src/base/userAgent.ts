import { CTFunStat } from '../overall/object/CTFunStat';

// What the user agent tells of the browser and the device. Offered by `CTBaseConst`.

function getUserAgent(): string {
  return globalThis.navigator?.userAgent ?? '';
}

/** Whether the number after the token reaches the minimum; null when the user agent lacks the token. */
export function isBiggerVersion(token: string, minimum: number): boolean | null {
  const agent = getUserAgent();
  const at = agent.indexOf(token);
  if (at < 0) return null;
  const from = at + token.length;
  const dot = agent.indexOf('.', from);
  return dot < 0 || CTFunStat.parseIntDef(agent.slice(from, dot), minimum) >= minimum;
}

export function isMicrosoftEdge(): boolean {
  return getUserAgent().includes('Edge/');
}

export function isFirefox(): boolean {
  return getUserAgent().includes('Firefox/');
}

export function isSafariApple(): boolean {
  const agent = getUserAgent();
  return agent.includes('Safari/') && !agent.includes('Chrome/');
}

export function isAppleIphone(): boolean {
  return /iphone/i.test(getUserAgent());
}

export function isMobileAgent(): boolean {
  return /mobile|iphone|android|blackberry|webos/i.test(getUserAgent());
}
