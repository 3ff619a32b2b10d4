export { API } from './address';
export { catchRedirect, type RedirectCatcher } from './catch-redirect';
export { createClient, type OpenCloudClient } from './client';
export { createQueue, NoUseTrying, RETRY_STATUS } from './queue';
export * from './sign-in';
