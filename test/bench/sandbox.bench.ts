import { FileSandbox } from '../../src/main/engines';
import { bigGame } from './big-game';
import { medianMs, type Report } from './report';

export default async function sandbox(report: Report): Promise<void> {
  const files = new FileSandbox(bigGame(1999));
  const list = await medianMs(20, () => files.walk(files.ensureRoot(), [], 5000));
  report('Game folder, listing 2,000 files', list, 'ms', 'under 100');
  const write = await medianMs(20, () => files.write_file({ path: 'new.gd', content: 'x' }));
  report('Game folder, writing one file among them', write, 'ms', 'under 100');
}
