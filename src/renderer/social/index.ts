export { BvlSocial } from './bvl-social';
export type { SocialController } from './controller';
export { avatar } from './frame/avatar';
export { startTheme } from './frame/theme';
export { playTone } from './frame/tones';
export { BvlMediaCache } from './media/video-cache';
export { mount } from './mount';
export type { Layout, MountOptions, ViewName } from './panel';
export { BvlParent } from './parents/bvl-parent';
