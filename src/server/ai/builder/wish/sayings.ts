import { wholly } from '../words/wordings';
import all from './sayings.json';

/** What a piece of a wish means, and the other words in which children say it. The first that fits counts. */
export const SAYINGS = wholly(Object.assign({}, ...Object.values(all)));
