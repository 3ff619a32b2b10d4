import type { BuildFinished, RemoteJobEvent } from '../../common/build';
import { toastText } from '../../common/build-list';
import { bvl } from '../bridge';
import { add } from '../chat';
import { refocusPrompt } from '../prompt-focus';
import { change } from '../state';
import { shareGame } from '../tabs';
import { showToast } from '../toast';
import { celebrate } from './celebrate';
import { addFinish } from './finish-card';

/** What ends without a reply to wait for: build lists, phone jobs, and the notice after each Build. */
export function startFinished(): void {
  bvl.onBuildFinished(finished);
  bvl.onRemoteJob?.(remoteJob);
}

function finished(event: BuildFinished): void {
  if (event.kind === 'list') {
    const { canContinue, undo } = event;
    change({ running: false, buildBusy: false, canContinue, undo });
    addFinish(`📋 ${toastText(event)}`);
    refocusPrompt();
    if (event.celebrate) celebrate();
  }
  showToast(`✅ ${toastText(event)}`, {
    label: 'Share with friends',
    action: () => void shareGame(bvl.shareTarget()),
  });
}

function remoteJob(event: RemoteJobEvent): void {
  switch (event.type) {
    case 'start': {
      change({ running: true, buildBusy: true });
      const project = event.project && ` (${event.project})`;
      add(`📱 From your phone${project}: ${event.prompt || 'Continue Build'}`, 'me');
      break;
    }
    case 'finish':
      change({
        running: false,
        buildBusy: false,
        undo: event.undo,
        canContinue: event.canContinue,
      });
      if (event.text) add(event.text, event.ok ? 'bot' : 'err');
      break;
    case 'sent':
      add('📱 The result was sent to your phone.', 'st');
      break;
    case 'stop':
      add('📱 Stop was pressed on the phone.', 'st');
      break;
    case 'unlinked':
      add(
        '📱 This computer was unlinked from your phone. Switch it on again in Settings if you want.',
        'st',
      );
  }
}
