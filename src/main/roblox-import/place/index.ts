export {
  type PlaceNode,
  type PlaceTree,
  readModel,
  readPlace,
  readPlaceGently,
  SERVICES,
} from './place-tree';
export type { PlaceValue } from './place-value';
export { isA, propsOf } from './reflection';
