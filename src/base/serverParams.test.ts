/*
 * Feeds one configuration element to the parser and reads the values back, both directly and
 * through the checks built on them.
 */
import { expect, test } from 'vitest';
import { CTNode } from '../overall/object/CTNode';
import * as params from './serverParams';

test('server parameters are read by id', () => {
  params.parseParamUrl(
    new CTNode(`<urls><url id="VK_GROUP_URL" value="1"/><url value="2"/><url id="" value="3"/><url id="RBK_ESHOP_ID"/>
      <url id="VK_GROUP_URL" value="4"/><url id="SYSTEMS_REG_SOCIALS" value="vkontakte,facebook"/></urls>`),
  );
  // The repeated id ends with its last value, 4; an entry without a value and an id that was not
  // sent both read as empty.
  const ids = ['VK_GROUP_URL', 'RBK_ESHOP_ID', 'OK_GROUP_URL'] as const;
  expect(ids.map((id) => params.getParametrStr(id))).toEqual(['4', '', '']);
  expect([params.isRegVK(), params.isRegFB(), params.isRegML(), params.isHelpFrame()]).toEqual([
    true,
    true,
    false,
    false,
  ]);
});
