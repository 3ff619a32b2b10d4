// Starts every panel of the page in its own place of the outline. None waits for another: what one
// asks of the main process is shown when it comes.
import * as BvlFlow from '../common/flow';
import { startAccount } from './account';
import { startBuildList } from './builder/build-list';
import { startComposer } from './builder/composer';
import { startGameTools } from './builder/game-tools';
import { startMemoryPanel } from './builder/memory-panel';
import { startPlan } from './builder/plan';
import { startEngine } from './engine';
import { startSettings } from './settings';

// Other hosts of these rules find them here.
Object.assign(window, { BvlFlow });

startComposer();
startEngine();
startAccount();
startSettings();
startGameTools();
startMemoryPanel();
startBuildList();
startPlan();
