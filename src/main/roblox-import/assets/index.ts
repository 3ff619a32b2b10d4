export { type AssetMap, type AssetMapEntry, type ModelPiece, resolveRefs } from './asset-map';
export { type ConversionResult, convertAsset, modelPieces, numId } from './convert-asset';
export { isMesh, isRbxBinary, sniffAudio, sniffImage } from './file-kinds';
export { type AssetScan, findAssetIds } from './find-asset-ids';
export {
  type AssetMeta,
  isOwned,
  type OwnedAsset,
  type PlaceholderItem,
  type RobloxOwner,
  resolvePlaceholder,
  setPlaceholderResolver,
  split,
} from './ownership';
