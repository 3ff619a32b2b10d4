// Starts every panel of the page in its own place of the outline. None waits for another: what one
// asks of the main process is shown when it comes.
import * as BvlList from '../common/build-list';
import * as BvlFlow from '../common/flow';
import * as plan from '../common/plan';
import * as progress from '../common/progress-text';
import { accountSettings, ownKeySettings, startAccount } from './account';
import { startBanners } from './banners';
import { buildSettings, startBuilder } from './builder';
import { startCalls } from './calls';
import { BvlAvatarProfile } from './character-look';
import { startChat } from './chat';
import { BvlDating } from './dating';
import { godotSettings, startEngine } from './engine';
import { startFirstRun } from './first-run';
import { startGames } from './games';
import { BvlIdeas, startIdeas } from './ideas';
import { browseKitLibrary, kitSettings, startKit, VellumoKitLibrary } from './kit';
import { BvlMedia } from './pictures';
import { startPlayer } from './player';
import { startRobloxImport } from './roblox-import';
import { startSettings } from './settings';
import { startShelves } from './shelves';
import { BvlMediaCache, BvlParent, BvlSocial, startTheme } from './social';
import { socialHost } from './social-host';
import { BvlSocialPage } from './social-page';
import { BvlStarters, startStarterGames } from './starter-games';
import { startSocial, startTabs } from './tabs';
import { BvlWeb, startWebGame } from './web-game';

// Other hosts of these rules find them here.
const BvlPlan = { ...plan, ...progress };
Object.assign(window, {
  BvlAvatarProfile,
  BvlDating,
  BvlFlow,
  BvlIdeas,
  BvlList,
  BvlPlan,
  BvlMedia,
  BvlMediaCache,
  BvlParent,
  BvlSocial,
  BvlSocialPage,
  BvlStarters,
  BvlWeb,
  VellumoKitLibrary,
});

// A file that misses its target would open in place of the page.
for (const event of ['dragover', 'drop']) {
  document.addEventListener(event, (dragged) => dragged.preventDefault());
}

startTheme();
startChat();
startBuilder();
startEngine();
startStarterGames();
startShelves();
startKit();
startIdeas();
startAccount();
const settings = startSettings(
  accountSettings(),
  godotSettings(),
  kitSettings(browseKitLibrary),
  buildSettings(),
  ownKeySettings(),
);
const robloxImport = startRobloxImport(() => void games.BvlMyList.load());
const games = startGames(robloxImport.BvlRbxImport);
Object.assign(window, games, robloxImport);
startWebGame(() => {
  games.BvlMyList.pick();
  games.BvlMyGames.open();
});
startTabs(socialHost(() => games.BvlMyGames.open()));
startBanners();
startFirstRun().catch(() => {});
startPlayer();
startCalls();
startSocial(settings);
