import { expect, test } from 'vitest';
import { CTNode } from '../overall/object/CTNode';
import * as params from './serverParams';

test('server parameters are read by id', () => {
  params.parseParamUrl(
    new CTNode(`<urls><url id="A" value="1"/><url value="2"/><url id="" value="3"/><url id="B"/><url id="A" value="4"/>
      <url id="SYSTEMS_REG_SOCIALS" value="vkontakte,facebook"/></urls>`),
  );
  expect(['A', 'B', 'C', ''].map((id) => params.getParametrStr(id))).toEqual(['4', '', '', '']);
  expect([params.isRegVK(), params.isRegFB(), params.isRegML(), params.isHelpFrame()]).toEqual([
    true,
    true,
    false,
    false,
  ]);
});
