import { CTUserState } from './CTUserState';

/**
 * The profile as a form uses it: reading gives what the account holds, writing changes only the edit that
 * `doProfileSave` sends.
 */
export class CTUserForm extends CTUserState {
  get login(): string {
    return this.m_login;
  }
  set login(login: string) {
    this.m_newData.m_login = login;
  }

  get password(): string {
    return this.m_password;
  }
  set password(password: string) {
    this.m_newData.m_password = password;
  }

  get name(): string {
    return this.m_name;
  }
  set name(name: string) {
    this.m_newData.m_name = name;
  }

  get nick(): string {
    return this.m_nick;
  }
  set nick(nick: string) {
    this.m_newData.m_nick = nick;
  }

  get gender(): number {
    return this.m_gender;
  }
  set gender(gender: number) {
    this.m_newData.m_gender = gender;
  }

  get birthday(): string {
    return this.m_birthday;
  }
  set birthday(birthday: string) {
    this.m_newData.m_birthday = birthday;
  }

  get color(): number {
    return this.m_color;
  }
  set color(color: number) {
    this.m_newData.m_color = color;
  }

  get avatar(): number {
    return this.m_avatar;
  }
  set avatar(avatar: number) {
    this.m_newData.m_avatar = avatar;
  }

  get email(): string {
    return this.m_email;
  }
  set email(email: string) {
    this.m_newData.m_email = email;
  }

  get phone(): string {
    return this.m_phone;
  }
  set phone(phone: string) {
    this.m_newData.m_phone = phone;
  }

  get language(): string {
    return this.m_language;
  }
  set language(language: string) {
    this.m_newData.m_language = language;
  }

  get country(): string {
    return this.m_country;
  }
  set country(country: string) {
    this.m_newData.m_country = country;
  }

  get city(): string {
    return this.m_city;
  }
  set city(city: string) {
    this.m_newData.m_city = city;
  }

  get hobby(): string {
    return this.m_hobby;
  }
  set hobby(hobby: string) {
    this.m_newData.m_hobby = hobby;
  }

  get credo(): string {
    return this.m_credo;
  }
  set credo(credo: string) {
    this.m_newData.m_credo = credo;
  }

  get meet(): string {
    return this.m_meet;
  }
  set meet(meet: string) {
    this.m_newData.m_meet = meet;
  }
}
