import { buyPage } from './buy-page';
import { earningsPage } from './earnings-page';

/** Two pages, each drawn into an element of its host. */
export const BvlEarn = { render: earningsPage, buy: buyPage };
