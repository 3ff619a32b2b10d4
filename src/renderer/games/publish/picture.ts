import { bvl } from '../../bridge';
import { h } from '../../elements';
import { orFailure } from '../../jobs';
import { normalize, titleCard } from './thumbnail';

const MAX_BYTES = 15 * 1024 * 1024;
const TYPES = ['image/png', 'image/jpeg', 'image/webp'];
const CARD_NOTE = 'Title card (made from your title).';

/**
 * The picture of the game that is published: the player's own, else one of the running game, else a
 * card with its title. `title` gives the title as it stands.
 */
export function createPicture(title: () => string) {
  let source: 'card' | 'shot' | 'upload' = 'card';
  let canShoot = false;
  /** Counts what the player asked for; what comes for an older count is dropped. */
  let run = 0;
  /** What the note says of the picture that shows. */
  let about = '';

  const image = h('img', { id: 'pubThumbImg', alt: 'The picture of your game' });
  const note = h('p', { id: 'pubThumbNote', class: 'note', role: 'status' });
  const file = h('input', { type: 'file', accept: TYPES.join(','), hidden: true });
  const own = h('button', { id: 'pubUpload', type: 'button', class: 'small' }, 'Upload picture…');
  const shoot = h('button', {
    id: 'pubShot',
    type: 'button',
    class: 'small',
    text: 'Take a picture of my game',
  });
  const card = h('button', { id: 'pubCard', type: 'button', class: 'small' }, 'Use a title card');

  const show = (picture: string, from: typeof source, text: string) => {
    image.src = picture;
    source = from;
    about = text;
    note.textContent = about;
  };
  const showCard = (text = CARD_NOTE) => show(titleCard(title()), 'card', text);

  async function autoShot(): Promise<void> {
    shoot.hidden = !canShoot;
    if (!canShoot) return;
    shoot.disabled = true;
    run += 1;
    const asked = run;
    note.textContent = 'Taking a picture of your game… (a game window opens for a moment)';
    const reply = await orFailure(bvl.publishAutoThumb());
    shoot.disabled = false;
    const isOld = () => asked !== run || source === 'upload';
    if (isOld()) return;
    const picture = reply.ok ? await normalize(reply.dataUrl) : null;
    if (isOld()) return;
    if (picture) show(picture, 'shot', 'Picture taken from your game.');
    else {
      showCard('Could not take a picture, so here is a title card. You can upload your own.');
    }
  }

  async function useOwn(): Promise<void> {
    const chosen = file.files?.[0];
    // So that the same one can be chosen again.
    file.value = '';
    if (!chosen) return;
    if (!TYPES.includes(chosen.type)) {
      note.textContent = 'Please pick a PNG, JPG or WebP picture.';
      return;
    }
    if (chosen.size > MAX_BYTES) {
      note.textContent = 'That picture is too big (15 MB max).';
      return;
    }
    run += 1;
    const asked = run;
    const picture = await dataUrlOf(chosen).then(normalize, () => null);
    if (asked !== run) return;
    if (picture) show(picture, 'upload', 'Your picture.');
    else note.textContent = 'Could not read that picture.';
  }

  own.onclick = () => file.click();
  file.onchange = () => void useOwn();
  card.onclick = () => {
    run += 1;
    showCard();
  };
  shoot.onclick = () => {
    if (source === 'upload') source = 'card';
    void autoShot();
  };

  return {
    element: h('div', { class: 'pubThumb' }, image, note),
    tools: h('div', { class: 'row' }, own, shoot, card, file),
    /** Starts from the title card. */
    reset(shootable: boolean): void {
      canShoot = shootable;
      showCard();
      void autoShot();
    },
    /** Whatever is on its way comes too late. */
    drop(): void {
      run += 1;
      note.textContent = about;
    },
    followTitle(): void {
      if (source === 'card') image.src = titleCard(title());
    },
    get url() {
      return image.src;
    },
  };
}

function dataUrlOf(file: File): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result));
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(file);
  });
}
