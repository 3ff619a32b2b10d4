export { type RobloxWorld, startRoblox } from './roblox';
export { sampleWorld } from './sample-world';
