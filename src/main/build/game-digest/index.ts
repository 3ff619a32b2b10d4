export { godotDigest, is3D, robloxDigest, scriptLine } from './game-digest';
