import { h } from '../../elements';

const WIDTH = 640;
const HEIGHT = 360;
const MARGIN = 60;
const GOLD = '#f5c542';
const CYAN = '63, 208, 230';
/** As long as its data address may be, and how far the quality may go down for that. */
const MOST = 1_300_000;
const LEAST_QUALITY = 0.4;

/** A picture made of the game's title, for a game that has no other. */
export function titleCard(title: string): string {
  const { canvas, paper } = sheet();
  const ground = paper.createLinearGradient(0, 0, WIDTH, HEIGHT);
  ground.addColorStop(0, '#1d2b47');
  ground.addColorStop(1, '#3a1d47');
  paper.fillStyle = ground;
  paper.fillRect(0, 0, WIDTH, HEIGHT);
  paper.fillStyle = `rgba(${CYAN}, 0.12)`;
  for (let i = 0; i < 9; i++) {
    paper.beginPath();
    const [x, y] = [(97 * i) % WIDTH, (53 * i + 40) % HEIGHT];
    paper.arc(x, y, 30 + 22 * (i % 4), 0, 2 * Math.PI);
    paper.fill();
  }

  const text = title.trim() || 'My Game';
  const room = WIDTH - MARGIN;
  const fits = (words: string) => paper.measureText(words).width <= room;
  let size = 64;
  const use = () => {
    paper.font = `800 ${size}px system-ui, sans-serif`;
  };
  use();
  while (!fits(text) && size > 26) {
    size -= 4;
    use();
  }
  paper.textAlign = 'center';
  paper.textBaseline = 'middle';
  paper.fillStyle = GOLD;
  const lines = fits(text) ? [text] : inTwo(text, fits);
  for (const [i, line] of lines.entries()) {
    const y = 166 - ((lines.length - 1) * size) / 2 + i * (size + 6);
    paper.fillText(line, WIDTH / 2, y, WIDTH - 40);
  }
  paper.font = 'bold 20px system-ui, sans-serif';
  paper.fillStyle = `rgb(${CYAN})`;
  paper.fillText('✨ Built with Vellumo', WIDTH / 2, HEIGHT - 40);
  return canvas.toDataURL('image/jpeg', 0.88);
}

/** Any picture in the one size that goes up, cut from its middle; null when it cannot be read. */
export async function normalize(dataUrl: string): Promise<string | null> {
  const picture = h('img', { src: dataUrl });
  try {
    await picture.decode();
  } catch {
    return null;
  }
  const { canvas, paper } = sheet();
  paper.fillStyle = '#0d1017';
  paper.fillRect(0, 0, WIDTH, HEIGHT);
  const { naturalWidth, naturalHeight } = picture;
  const scale = Math.max(WIDTH / naturalWidth, HEIGHT / naturalHeight);
  const [w, t] = [naturalWidth * scale, naturalHeight * scale];
  paper.drawImage(picture, (WIDTH - w) / 2, (HEIGHT - t) / 2, w, t);
  let quality = 0.88;
  let image = canvas.toDataURL('image/jpeg', quality);
  while (image.length > MOST && quality > LEAST_QUALITY) {
    quality -= 0.15;
    image = canvas.toDataURL('image/jpeg', quality);
  }
  return image;
}

function sheet() {
  const canvas = h('canvas', { width: WIDTH, height: HEIGHT });
  const paper = canvas.getContext('2d')!;
  paper.imageSmoothingQuality = 'high';
  return { canvas, paper };
}

/** As many words as fit stand on the first line, the rest on the second. */
function inTwo(text: string, fits: (words: string) => boolean): string[] {
  const lines = ['', ''];
  for (const word of text.split(/\s+/)) {
    const longer = `${lines[0]} ${word}`.trim();
    if (!lines[1] && fits(longer)) lines[0] = longer;
    else lines[1] = `${lines[1]} ${word}`.trim();
  }
  return lines;
}
