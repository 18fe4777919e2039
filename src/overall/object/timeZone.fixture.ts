import { onTestFinished } from 'vitest';
import { cdp } from 'vitest/browser';

type TSession = { send(method: string, params: object): Promise<unknown> };

/** The browser lives in that zone until the test ends. */
export async function setTimeZone(zone: string): Promise<void> {
  const set = async (timezoneId: string): Promise<void> => {
    await (cdp() as TSession).send('Emulation.setTimezoneOverride', { timezoneId });
  };
  onTestFinished(() => set(''));
  await set(zone);
}
