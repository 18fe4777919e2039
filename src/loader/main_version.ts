import { CLoader } from './CLoader';

/** Defined by the start page's own script. */
type Page = typeof globalThis & { gloabalSetErrorLoadBrauser?: () => void };

try {
  new CLoader().start();
} catch (error) {
  console.error(error);
  (globalThis as Page).gloabalSetErrorLoadBrauser?.();
}
