import { type BuildResult, wayOn } from '../../common/build';
import { finishText } from '../../common/flow';
import { addOutOfCredits, takePlanLine } from '../account';
import { add, lastText } from '../chat';
import { change, engine, state } from '../state';
import { addFinish } from './finish-card';

/** Shows how a Build, a chat turn or a fix went. */
export function showResult(result: BuildResult): void {
  showAnswer(result);
  const way = wayOn(result);
  if (way) add(way, 'st');
}

function showAnswer(result: BuildResult): void {
  if (result.code === 'out_of_credits') {
    change({ balance: 0 });
    addOutOfCredits(result.text);
    return;
  }
  if (result.code === 'signed_out') change({ signedIn: false });
  if (lastText() !== result.text) add(result.text, result.ok ? 'bot' : 'err');
  if (state.costRate && result.charged) {
    const charged = result.charged.toFixed(6);
    add(`AI usage: $${charged} at provider cost. Server costs tracked separately.`, 'st');
  }
  const { check } = result;
  if (check?.text) add(check.text, check.clean || check.fixed ? 'st' : 'err');
  const plan = takePlanLine();
  if (plan) add(plan, 'st');
}

/** The big card, only after a Build that the AI really finished. */
export function showFinish(result: BuildResult): void {
  const text = finishText(engine(), result);
  if (text) addFinish(text, result.shots?.after);
}
