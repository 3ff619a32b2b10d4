import { bvl } from './bridge';

const start = document.getElementById('start')!;

bvl.getSettings().then((settings) => {
  start.textContent = settings.signedIn ? `Signed in as ${settings.username}` : 'Signed out';
});
