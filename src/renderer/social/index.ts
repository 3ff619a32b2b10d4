export { BvlSocial } from './bvl-social';
export { avatar } from './frame/avatar';
export { startTheme } from './frame/theme';
export { mount, type SocialController } from './mount';
export type { Layout, MountOptions, ViewName } from './panel';
