export { socialHandlers } from './social-handlers';
