import { allowed } from '../allowed';
import { bvl } from '../bridge';
import { add } from '../chat';
import { byId } from '../elements';
import { orFailure } from '../jobs';
import { refocusPrompt } from '../prompt-focus';
import { watch } from '../state';

/** What helps to find out why something does not work. */
export function startDebug(): void {
  const testPart = byId('testPart', HTMLButtonElement);
  const draw = () => {
    testPart.disabled = !allowed().testPart || testPart.ariaBusy === 'true';
  };
  testPart.onclick = async () => {
    testPart.ariaBusy = 'true';
    draw();
    add('Building test part...', 'st');
    const reply = await orFailure(bvl.testPart());
    const tool = 'tool' in reply && reply.tool ? `[${reply.tool}] ` : '';
    add(tool + reply.text, reply.ok ? 'bot' : 'err');
    testPart.ariaBusy = null;
    draw();
    refocusPrompt();
  };
  watch(draw);

  const log = byId('log');
  bvl.onLog((line) => log.append(`${line}\n`));
}
