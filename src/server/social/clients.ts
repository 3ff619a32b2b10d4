import type { ApiRequest } from '../http';

type Asked = Pick<ApiRequest, 'headers'>;

const PHONE = /android|iphone|ipad|ipod|mobile/i;

export const isFromPhone = ({ headers }: Asked): boolean =>
  headers['x-bvl-client'] === 'phone' && PHONE.test(headers['user-agent'] ?? '');

/** The desktop application. A child may sit at the family's computer. */
export const isFromComputer = ({ headers }: Asked): boolean => headers['x-bvl-client'] === 'pc';
