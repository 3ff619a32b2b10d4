/*
 * Fills the window with one story item at a time and moves a cursor, `who` and `at`, through
 * people and their items. Everything that changes the picture goes through show(), which stops the
 * old timer, draws the item, marks it as seen and starts a new timer once its media has loaded or
 * failed to come. That timer leads through goOn() and step() to the next show(). Menu and report
 * halt this circle until they call back. The list belongs to the caller, and seen marks and
 * deletions are written into it.
 */
import type { StoryItem, StoryPerson } from '../../../common/social/media';
import { COLORS } from '../../../common/social/people';
import { h } from '../../elements';
import { isCovered } from '../../show-layer';
import { ago } from '../frame/ago';
import { avatar } from '../frame/avatar';
import { flash } from '../frame/notes';
import type { Panel } from '../panel';
import { flashOver, fullScreen, refill, roundButton } from './full-screen';
import { mediaPic, mediaVideo } from './load-media';
import { storyMenu, storyReport } from './story-boxes';

/** How long each item shows; the bars of the style sheet fill in this time. */
const SHOWN_MS = 5000;
const FIELDS = 'input, textarea';
const DELETED = 'Story deleted.';

/** Plays stories in the whole window, one person after the other. */
export function storyViewer(panel: Panel, people: StoryPerson[], first: number): void {
  let who = first;
  let at = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;
  // The page behind is painted anew on closing only after a deletion; merely watching leaves it as
  // it is.
  let isChanged = false;
  const stop = () => clearTimeout(timer);

  const { el, close } = fullScreen(panel, {
    label: 'Story',
    key({ key, target }) {
      // There they move the cursor or the choice, and somebody may be writing a report.
      if (target instanceof Element && target.matches(FIELDS)) return;
      if (key === 'ArrowRight') step(1);
      if (key === 'ArrowLeft') step(-1);
    },
    // Unlike step(), a swipe stays with the same person: past the first or last item it does
    // nothing.
    swipe(way) {
      if (people[who]?.items[at + way]) show(who, at + way);
    },
    closed() {
      stop();
      if (isChanged) void repaint();
    },
  });

  // When the last story of all is gone, the viewer closes before it can say so, and the panel
  // tells it instead.
  async function repaint(): Promise<void> {
    await panel.render();
    if (people.length === 0) flash(panel, DELETED);
  }

  // Crosses from person to person: if the first has two items, forward from their second leads to
  // the next person's first, and back from there returns to the second. Back at the very start
  // plays that item again, and forward past the very end closes.
  function step(way: 1 | -1): void {
    if (people[who]!.items[at + way]) show(who, at + way);
    else if (way > 0) {
      if (people[who + 1]) show(who + 1, 0);
      else close();
    } else if (people[who - 1]) show(who - 1, people[who - 1]!.items.length - 1);
    else show(who, 0);
  }

  /** It waits below a call. */
  function goOn(): void {
    // While covered it asks again after another full turn, and so on until the story can be seen.
    if (isCovered(el)) timer = setTimeout(goOn, SHOWN_MS);
    else step(1);
  }

  function show(person: number, place: number): void {
    stop();
    who = person;
    at = place;
    const story = people[who]!;
    const { user, items, mine } = story;
    const item = items[at]!;
    const again = () => show(people.indexOf(story), items.indexOf(item));
    // Timer and bar both halt while a box is open, and `again` restarts the item from its
    // beginning. `bar` is declared further down, which works because this runs only on a click.
    const open = (box: () => void) => () => {
      stop();
      bar.classList.remove('vs-run');
      box();
    };
    const tool = mine
      ? roundButton(
          '⋯',
          'Story options: delete, who saw it',
          open(() => storyMenu(panel, el, item, again, () => onGone(story, item))),
        )
      : roundButton(
          '⚑',
          'Report this story',
          open(() => storyReport(panel, el, item, again)),
        );
    // At the third of four items the first two bars are full, the third will run and the last is
    // empty.
    const bars = items.map((_item, each) => h('i', { class: each < at && 'vs-past' }));
    const bar = bars[at]!;
    const area = h('div', {
      class: 'vs-stage vs-storystage',
      bg: COLORS[(user.avatar?.c ?? 0) % COLORS.length],
    });
    area.append(h('span', { class: 'vs-sign', text: item.kind === 'video' ? '🎬' : '🖼️' }));
    const zone = (label: string, way: 1 | -1) =>
      h('button', {
        type: 'button',
        class: `vs-zone vs-zone${way}`,
        'aria-label': label,
        on: { click: () => step(way) },
      });
    refill(
      el,
      h('div', { class: 'vs-storybars', 'aria-hidden': 'true' }, bars),
      h(
        'header',
        { class: 'vs-fullhead' },
        avatar(user.avatar, 'sm'),
        h(
          'span',
          { class: 'vs-words' },
          h('b', { text: mine ? 'Your story' : user.display_name || user.username }),
          h('small', { text: ago(item.at) }),
        ),
        item.close && h('span', { class: 'vs-pill', text: '⭐ Close friends' }),
        tool,
        roundButton('✕', 'Close', close),
      ),
      area,
      item.caption && h('p', { class: 'vs-storytext', text: item.caption }),
      zone('Back', -1),
      zone('Next', 1),
    );
    // Marked before the server answers, so going back to the item does not report it twice. The
    // person stays unseen until all of their items are seen.
    if (!item.seen && !mine) {
      item.seen = true;
      story.unseen = items.some(({ seen }) => !seen);
      void panel.call(`/social/stories/${item.id}/seen`, { method: 'POST' });
    }
    // Its time begins once there is something to see, or nothing comes.
    void fill(area, item).then(() => {
      // Loading takes time, in which the viewer may have moved on or a box may have opened.
      // Starting the timer then would skip ahead in another item or behind the box.
      if (!area.isConnected || el.querySelector('.vs-overbox')) return;
      bar.classList.add('vs-run');
      timer = setTimeout(goOn, SHOWN_MS);
    });
  }

  async function fill(area: HTMLElement, item: StoryItem): Promise<void> {
    // Returning early still settles the promise, so an item with nothing to load gets its time and
    // does not hold up the rest.
    if (!item.parts) return;
    if (item.kind === 'video') {
      const [src, poster] = await Promise.all([mediaVideo(panel, item), mediaPic(panel, item)]);
      if (!src || !area.isConnected) return;
      const video = h('video', { src, poster, autoplay: true, playsinline: true });
      // Browsers may refuse to start a video by themselves unless it is muted.
      video.muted = true;
      area.replaceChildren(video);
    } else {
      const src = await mediaPic(panel, item);
      if (!src) return;
      area.replaceChildren(h('img', { src, alt: item.caption || 'Story' }));
    }
    // The person's colour goes only once a picture or video covers the stage; the early returns
    // keep it.
    area.style.background = '';
  }

  // The change is noted first, because closing reads it. If items remain, the next one moves into
  // the freed place: deleting the last of three shows index 1. If none remain, the person goes
  // too, and whoever moves up is shown from the start.
  function onGone(story: StoryPerson, item: StoryItem): void {
    isChanged = true;
    story.items = story.items.filter((each) => each !== item);
    if (story.items.length === 0) {
      people.splice(people.indexOf(story), 1);
      if (people.length === 0) {
        close();
        return;
      }
      show(Math.min(who, people.length - 1), 0);
    } else show(who, Math.min(at, story.items.length - 1));
    // Comes after show(), which refills the element that carries the message.
    flashOver(el, DELETED);
  }

  show(who, 0);
}
