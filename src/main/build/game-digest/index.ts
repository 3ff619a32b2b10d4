export {
  type GodotDigestOptions,
  godotDigest,
  is3D,
  MAX,
  robloxDigest,
  scriptLine,
} from './game-digest';
export { projectTexts } from './project-texts';
