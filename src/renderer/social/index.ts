export { mount, type SocialController } from './mount';
export type { Layout, MountOptions, ViewName } from './panel';
