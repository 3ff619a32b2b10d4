export { BuildTap } from './build-tap';
export { PhoneRemote } from './phone-remote';
