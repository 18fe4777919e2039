import { CVObject } from './CVObject';

/** The console of a release: everything may call it, and nothing happens. */
export class CVConsoleRelis extends CVObject {
  log(..._values: unknown[]): void {
    // no console in a release
  }

  loginoutpack(_text = ''): void {
    // no console in a release
  }

  add(_name: string, _run: unknown, _owner: unknown = null, _legend: string | null = null): void {
    // no console in a release
  }

  run(..._words: string[]): void {
    // no console in a release
  }

  del(_name: string): void {
    // no console in a release
  }

  help(): void {
    // no console in a release
  }
}
