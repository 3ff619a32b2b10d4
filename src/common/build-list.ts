import { DEFAULT_SITE_URL } from './sites';

/** US dollars for one Build, while this computer knows fewer than two charged Builds of its kind. */
export const DEFAULT_COST = { normal: 0.02, fast: 0.005 } as const;
/** The most changes that one build list takes. */
export const MAX_ITEMS = 10;
/** The most AI steps of a Build that only fixes something. */
export const QUICK_FIX_STEPS = 5;

/** What one Build of each kind is expected to cost, in US dollars. */
export interface CostBasis {
  normal: number;
  fast: number;
  quick: number;
  /** The normal or the Fast figure comes from this computer's own recent Builds. */
  fromHistory: boolean;
}

/** Who pays for a Build, and how. */
export interface Payer {
  /** The owner's own AI key pays; then the other two are false. */
  ownKey?: boolean;
  ownerFree?: boolean;
  /** The AI provider's price without markup. */
  costRate?: boolean;
}

export type BuildEstimate = CostBasis & Required<Payer>;

/** One change of a build list as the page sends it. */
export interface BatchItem {
  text: string;
  fast: boolean;
}

export const STATUS_WORDS = {
  waiting: 'Waiting',
  running: 'Building',
  done: 'Done',
  partial: 'Partly done',
  stopped: 'Stopped',
  skipped: 'Skipped',
  failed: 'Did not work',
  cancelled: 'Cancelled',
} as const;

export type BatchStatus = keyof typeof STATUS_WORDS;

export interface BatchItemView extends BatchItem {
  /** From 1. */
  n: number;
  status: BatchStatus;
  word: string;
  /** The Build's answer, up to 300 characters. */
  result: string;
  charged: number;
  check: { text: string; ok: boolean } | null;
}

/** A build list as the page sees it. */
export interface BatchView {
  /** Counts the lists of this run of the application, from 1. */
  id: number;
  paused: boolean;
  cancelled: boolean;
  finished: boolean;
  /** Index of the running item; -1 when none runs. */
  current: number;
  total: number;
  /** Items that neither wait nor run. */
  done: number;
  /** Why the list stopped early, or empty. */
  note: string;
  charged: number;
  items: BatchItemView[];
}

export type BatchReply = { ok: true; batch: BatchView } | { ok: false; text: string };
export type BatchControl = 'pause' | 'resume' | 'skip' | 'cancel';

// ---- What kind of change a request asks for ----

const COLOURS = 'red|blue|green|yellow|orange|purple|pink|black|white|gold|brown|gr[ae]y'.split(
  '|',
);
const LOOKS =
  'bigger|smaller|taller|shorter|wider|thinner|faster|slower|higher|lower|brighter|darker|louder|quieter';
const WORD = "[\\w'-]+";

const SMALL_EDIT = anyOf([
  're-?colou?r\\w*',
  'colou?r|paint|move|shift|nudge|rename|tweak|adjust|increase|decrease|rotate|resize',
  'bigger|smaller|faster|slower|brighter|darker',
  `call (?:it|him|her|them|the ${WORD})`,
  `change (?:the|its|his|her) (?:${WORD} )?(?:name|title|text|label|colou?r|speed|size|height|width|number|price|cost|time|timer|font|sound|volume|gravity|health|damage)`,
  `set (?:the |its )?(?:${WORD} ){0,2}to \\d+`,
  `turn (?:it|the ${WORD}) (?:${WORD} )?(?:${COLOURS.join('|')})`,
  `make (?:it|them|the ${WORD}(?: ${WORD})?) (?:a (?:bit|little) )?(?:${COLOURS.join('|')}|${LOOKS})`,
]);
const BIG_EDIT = anyOf([
  'adds?|adding|build|create|new|another|more|levels?|system|shop|store|map|world|multiplayer|online',
  'leaderboard|enemy|enemies|boss|quest|inventory|script|game where|whole|entire|everything',
  'from scratch|obby|tycoon|menu|ui|gui|npc|pets?|weapons?|vehicle|cars?',
]);

/** Whether the hint to use Fast mode suits this request: one small edit and nothing else. */
export function suggestFast(request: string): boolean {
  const text = request.trim();
  if (text.length < 4 || text.length > 90) return false;
  if (text.split(/\s+/).length > 16 || (text.match(/[.!?;\n]/g) ?? []).length > 2) return false;
  return SMALL_EDIT.test(text) && !BIG_EDIT.test(text);
}

const FAULT = anyOf([
  'fix|fixes|fixed|bugs?|buggy|stuck|broken|break|breaks|errors?|wrong|frozen|laggy',
  "cannot|won'?t|can'?t|(?:glitch|crash|freez)\\w*",
  'falls? through|not working|stopped working|no longer',
  "(?:do|does|did|is|are)(?: not|n'?t) work(?:s|ing)?",
]);
const TWEAK = anyOf([
  'smaller|bigger|larger|faster|slower|higher|lower|louder|quieter|brighter|darker',
  'colou?rs?|rename|move|shorter|longer|less|more',
]);
const BIG_WISH = anyOf([
  'add|create|new|levels?|modes?|features?|redesign|rewrite|remake|whole|entire|multiplayer',
  'shop|boss|menu',
]);
const JOINED = anyOf(['and|also|then|plus']);
const LISTED = [
  /(?:^|\s)\(?[1-9][).]\s/,
  anyOf([
    '(?:two|three|four|five|several|some|few) (?:changes|things|fixes|bugs|problems)',
    'also|another thing|secondly',
  ]),
  /\bnext,/i,
  /\n\s*[-*•]/,
];
const SENTENCE_BREAK = /[.!?\r\n]+\s*(?=[^\s.!?])/g;

/**
 * Whether a request only mends or tweaks the open game, so that a few AI steps are enough. One fault
 * may be told at length; a fix joined to something new is a normal Build.
 */
export function isQuickFix(request: string, hasGame: boolean): boolean {
  // Phones write a curly apostrophe.
  const text = request.trim().replaceAll('’', "'");
  if (!hasGame || !text) return false;
  const big = BIG_WISH.test(text);
  if (text.length > 280 || (text.match(SENTENCE_BREAK) ?? []).length >= 3) {
    const listed = LISTED.some((sign) => sign.test(text));
    return text.length <= 700 && FAULT.test(text) && !big && !listed;
  }
  if (FAULT.test(text)) return !(big && JOINED.test(text));
  return text.length <= 80 && TWEAK.test(text) && !big;
}

/** The changes typed into the list box, one a line, without their bullets and numbers. */
export function parseList(typed: string): string[] {
  return typed
    .split(/\r?\n/)
    .map((line) => line.replace(/^\s*(?:[-*•]|\d+(?:\)|\.(?!\d)))\s*/, '').trim())
    .filter((line) => line.length >= 2);
}

function anyOf(choices: string[]): RegExp {
  return new RegExp(`\\b(?:${choices.join('|')})\\b`, 'i');
}

// ---- What it costs ----

/** From what this computer's latest Builds were charged, in US dollars. */
export function estimateBasis(costs: Record<'normal' | 'fast' | 'quick', number[]>): CostBasis {
  const normal = average(costs.normal);
  const fast = average(costs.fast);
  const usual = normal ?? DEFAULT_COST.normal;
  return {
    normal: usual,
    fast: fast ?? DEFAULT_COST.fast,
    quick: average(costs.quick) ?? quickCost(usual),
    fromHistory: normal !== null || fast !== null,
  };
}

function average(amounts: number[]): number | null {
  if (amounts.length < 2) return null;
  return amounts.reduce((sum, amount) => sum + amount, 0) / amounts.length;
}

function quickCost(normal: number): number {
  return Math.max(0.005, 0.3 * normal);
}

/** Rounds cents up, so that a Build never costs more than was said. */
export function usd(amount: unknown): string {
  const dollars = typeof amount === 'number' && amount > 0 ? amount : 0;
  if (dollars >= 0.995) return `$${(Math.round(dollars * 100) / 100).toFixed(2)}`;
  if (dollars >= 0.01) return `$${(Math.ceil(dollars * 100 - 1e-9) / 100).toFixed(2)}`;
  return dollars > 0 ? 'less than $0.01' : '$0.00';
}

function aboutUsd(amount: number): string {
  const text = usd(amount);
  return text.startsWith('$') ? `about ${text}` : text;
}

const AT_COST = 'AI provider cost, no markup. Server costs tracked separately.';

/** What a whole build list will cost; empty without items. */
export function estimateLine(
  items: Pick<BatchItem, 'fast'>[],
  basis: (Partial<CostBasis> & Payer) | null,
  who: Payer | null,
): string {
  if (items.length === 0) return '';
  const fast = items.filter((item) => item.fast).length;
  const normal = items.length - fast;
  const kinds = fast === 0 ? '' : ` (${normal > 0 ? `${normal} normal, ` : ''}${fast} Fast)`;
  const count = `${items.length} ${items.length === 1 ? 'Build' : 'Builds'}${kinds}`;

  if (who?.ownKey) return `Total estimate: ${count}, using your own AI key (no Build Credits).`;
  if (who?.ownerFree) return `Total estimate: ${count}, free for you (owner account).`;
  if (who?.costRate || basis?.costRate) return `${count}: ${AT_COST}`;
  const total =
    normal * (basis?.normal || DEFAULT_COST.normal) + fast * (basis?.fast || DEFAULT_COST.fast);
  return `Total estimate: ${aboutUsd(total)} of Build Credits for ${count}. Bigger changes can use a bit more.`;
}

/** What the next Build will cost. */
export function singleEstimate(
  basis: (Partial<CostBasis> & Payer) | null,
  options: Payer & { fast?: boolean; quick?: boolean } = {},
): string {
  if (options.ownKey) return 'This Build uses your own AI key (no Build Credits).';
  if (options.ownerFree) return 'This Build is free for you (owner account).';
  if (options.costRate || basis?.costRate) return AT_COST;
  const normal = basis?.normal || DEFAULT_COST.normal;
  if (options.quick) {
    const amount = aboutUsd(basis?.quick || quickCost(normal));
    return `Quick fix · ${amount} of Build Credits (up to ${QUICK_FIX_STEPS} steps).`;
  }
  return options.fast
    ? `This ⚡ Fast Build: ${aboutUsd(basis?.fast || DEFAULT_COST.fast)} of Build Credits.`
    : `This Build: ${aboutUsd(normal)} of Build Credits. Big builds can use more.`;
}

// ---- What the player reads ----

export function bubbleText(view: BatchView | null): string {
  if (!view) return '';
  if (view.finished) {
    const built = view.items.filter((item) => item.status === 'done').length;
    const end = view.cancelled ? ' (cancelled)' : '';
    return `Build list finished: ${built} of ${view.total} built${end}.`;
  }
  const item = view.items[view.current];
  const position = item ? item.n : Math.min(view.done + 1, view.total);
  const paused = view.paused ? ' · Paused (after this one)' : '';
  const running = item ? ` · ${item.fast ? '⚡ ' : ''}${item.text.slice(0, 60)}` : '';
  return `Build list: ${position} of ${view.total}${paused}${running}`;
}

/** Whole percent. */
export function progress(view: Pick<BatchView, 'done' | 'total'> | null): number {
  return view?.total ? Math.round((view.done / view.total) * 100) : 0;
}

export function toastText(event: {
  kind?: string;
  ok?: number | boolean;
  total?: number;
  label?: string;
}): string {
  if (event.kind === 'list') {
    return `Build list finished: ${Number(event.ok ?? 0)} of ${event.total ?? 0} built.`;
  }
  return `Build finished${event.label ? `: ${event.label.slice(0, 60)}` : ''}.`;
}

export function shareText(name: string, siteUrl?: string): string {
  const title = name
    .replace(/[\r\n]+/g, ' ')
    .trim()
    .slice(0, 60);
  const game = title ? `"${title}"` : 'a game';
  const site = (siteUrl || DEFAULT_SITE_URL).replace(/\/$/, '');
  return `I just built ${game} with Vellumo! 🎮 Make your own game just by typing: ${site}/Vellumo`;
}
