export { type SocialServices, socialHandlers } from './social-handlers';
