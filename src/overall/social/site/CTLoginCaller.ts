import { CTBaseConst } from '../../../base/CTBaseConst';

/** Gets the network's answer as it came, or nothing. */
export type TOnLogin = (answer?: unknown) => void;

/** Who waits for the login at a network; each network's class holds one. They are called once. */
export class CTLoginCaller {
  /** The network shows no window: it only tells of a login that it has. */
  isAutomatic = false;
  private m_fun: TOnLogin | null = null;

  get isPending(): boolean {
    return this.m_fun !== null;
  }

  wait(onLogin: TOnLogin, isAutomatic: boolean): void {
    this.m_fun = onLogin;
    this.isAutomatic = isAutomatic;
  }

  drop(): void {
    this.m_fun = null;
  }

  answer(answer?: unknown): void {
    const onLogin = this.m_fun;
    this.drop();
    onLogin?.(answer);
  }

  /** Without an answer, and never before the start has returned. A later caller is not meant. */
  giveUp(): void {
    CTBaseConst.addFunRunQueryFreeCursor((onLogin) => onLogin === this.m_fun && this.answer(), this.m_fun);
  }
}
