import { CTConventionData } from '../../overall/convention/CTConventionData';
import { parseIntDef } from '../../overall/object/parseIntDef';
import { readFields, saveFields, type TGameData } from '../../overall/struct/store/gameFields';
import { isRecord, type StoredRecord } from '../../overall/struct/store/storedRecord';

const CREATE = 'name_var_create_game';
const FIND = 'name_var_find_game';
const KIND = 'type_find_';

/** The conditions under which the player last created and looked for a table, by game. */
export class CTConventionMemory {
  constructor(private readonly m_shared: TGameData) {}

  getCreate(handler: string): CTConventionData | null {
    const stored = readFields(this.m_shared, CREATE)[handler];
    return isRecord(stored) ? toConvention(stored) : null;
  }

  /** Null: everything as it is at first. */
  setCreate(handler: string, convention: CTConventionData | null): void {
    saveFields(this.m_shared, CREATE, { [handler]: convention && Object.fromEntries(convention.m_object) });
  }

  getFind(handler: string): { wishes: CTConventionData; kind: number } {
    const stored = readFields(this.m_shared, FIND);
    const wishes = stored[handler];
    return { wishes: toConvention(isRecord(wishes) ? wishes : {}), kind: parseIntDef(String(stored[KIND + handler])) };
  }

  setFind(handler: string, wishes: CTConventionData, kind: number): void {
    saveFields(this.m_shared, FIND, { [handler]: Object.fromEntries(wishes.m_object), [KIND + handler]: kind });
  }
}

function toConvention(stored: StoredRecord): CTConventionData {
  const convention = new CTConventionData();
  for (const [id, value] of Object.entries(stored)) convention.setParam(id, String(value));
  return convention;
}
