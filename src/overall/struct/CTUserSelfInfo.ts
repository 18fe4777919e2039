import { CTFunStat } from '../object/CTFunStat';
import { CTSinglePay } from './CTSinglePay';
import { CTUserInfo } from './CTUserInfo';

/** The record of the own account: what only its owner knows, and the one-time offers made to them. */
export class CTUserSelfInfo extends CTUserInfo {
  static readonly TYPE_CAPABILITY_MONEY = 'money';
  static readonly TYPE_CAPABILITY_MINBALANCE = 'minbalance';
  static readonly TYPE_CAPABILITY_PRIVTABLE = 'privtable';

  /** The own id as a number; above 0 while signed in. */
  m_uid!: number;
  /** Address of the photo in the social network. */
  m_purl!: string;
  m_project!: number;
  m_friend!: number;
  m_external!: string;
  /** Days of the paid status that are left, counted from `m_statusData`. */
  m_statusLeft!: number;
  /** YYYY-MM-DD. */
  m_statusData!: string;
  m_login!: string;
  /** In memory only: never shown, logged or stored in clear. */
  m_password!: string;
  /** The application's id in the social network. */
  m_aid!: string;
  m_auth_key!: string;
  m_access_token!: string;
  m_secret!: string;
  readonly m_singlePayC = new CTSinglePay();
  readonly m_singlePayW = new CTSinglePay();
  readonly m_singlePayG = new CTSinglePay();

  constructor() {
    super();
    this.reset();
  }

  override reset(): void {
    super.reset();
    this.m_uid = 0;
    this.m_purl = '';
    this.m_project = 0;
    this.m_friend = 0;
    this.m_external = '';
    this.m_statusLeft = 0;
    this.m_statusData = '';
    this.m_login = '';
    this.m_password = '';
    this.m_aid = '';
    this.m_auth_key = '';
    this.m_access_token = '';
    this.m_secret = '';
  }

  isCapability(_type: string): boolean {
    return false;
  }

  getCapability(_type: string): string {
    return '';
  }

  getBalanceFun(): number {
    return 0;
  }

  getParseStDate(): Date | null {
    return CTFunStat.parsingDate(this.m_statusData, '-', 2, 1, 0);
  }

  isStatusLeft(): boolean {
    return this.m_status !== CTUserInfo.STATUS_ORDINARY && this.getParseStDate() !== null;
  }

  override clone(): CTUserSelfInfo {
    const copy = new CTUserSelfInfo();
    this.setInfo(copy);
    return copy;
  }

  override setInfo(target: CTUserSelfInfo): void {
    super.setInfo(target);
    target.m_uid = this.m_uid;
    target.m_purl = this.m_purl;
    target.m_login = this.m_login;
    target.m_password = this.m_password;
    target.m_project = this.m_project;
    target.m_friend = this.m_friend;
    target.m_external = this.m_external;
    target.m_statusLeft = this.m_statusLeft;
    target.m_statusData = this.m_statusData;
    target.m_aid = this.m_aid;
    target.m_auth_key = this.m_auth_key;
    target.m_access_token = this.m_access_token;
    target.m_secret = this.m_secret;
  }
}
