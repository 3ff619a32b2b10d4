/** What a street is called in the end, as children type it. */
const STREET =
  'st(?:r?e[ea]?t)?|r(?:oa|ao)?d|ave?(?:nue?)?|boulevard|blvd|lane|ln|cres(?:cent)?|terrace|grove|mews';
/** These also mean other things. */
const WAY = 'drive|drv?|court|ct|way|close|place|square|hill|walk|parade|gardens';
/** No street is called so: "3 keys to the road", "5 minutes drive", "50 coins candy lane". */
const NO_NAME =
  'for|if|i|we|you|u|r|he|she|it|they|the|an?|this|that|my|our|your|of|on|in|at|to|and|or|is|are|how|from|with|into|down|per|more|so|very|too|lane|way|top|am|pm|sec(?:ond)?s?|min(?:ute)?s?|hours?|km|miles?|mph|degrees|points|steps|blocks?|fps|players?|wheel(?= drive)|tennis|basketball|each|every|coins?|gems?|wins|robux|zombies?|monsters?|ghosts?|enemies|will|can|could|years?|hp';
const NAMES = String.raw`(?:(?:(?!(?:${NO_NAME})\b)\p{L}[\p{L}'’.-]{0,29}|\d{1,3}(?:st|nd|rd|th)) ){1,3}?`;
const SMALL_NUMBER = String.raw`two|three|four|five|six|seven|eight|nine|ten|eleven|twelve|\p{L}{3,5}(?:teen|ty)`;

/** A number, up to three names, and what the street is. "2nd", "1 st" and "3d" are no numbers; "at12" is one. */
const HOUSE = new RegExp(
  [
    String.raw`(?:(?<![\p{L}\d.:])|(?<=\bat))(?!\d*(?:st|nd|rd|th|d)\b|1 st |2 nd |3 rd )`,
    String.raw`(?:(?<number>[1-9]\d{0,4})(?!\d)(?:[a-c]\b)?|(?:${SMALL_NUMBER})\b)[ ,-]{0,3}`,
    String.raw`${NAMES}(?:(?<street>${STREET})|${WAY})\b`,
  ].join(''),
  'giu',
);

/** Who says one of these tells where they are, or calls others there. */
const HOME =
  /\b(?:at|to|near|outside|from|add?ress?|addy|liv(?:e|es|ing)|house|home|mine|come|flat|apt|unit|its|it's|number|no|nr)(?: (?:is|its|in|on|at|number|no|nr|round|\d+[a-z]?))*\W*$/i;
/** What is played has numbers, too: "level 7 main street". So have years. "After the game" tells when. */
const PLAYED =
  /\b(?:in(?= (?:1[5-9]|20)\d\d$)|level|lvl|world|stage|zone|area|floor|maps?|tracks?|lap|(?<!\b(?:after|before) (?:(?:the|my|our) )?(?:\w+ )?)(?:race|game)|round|part|chapter|episode|season|mission|quest|update|version|player|team|page|press|obby|tycoon|kart|gta) \d*$/i;
/** "3 new street lights", "4 cars drive to the castle": what many do, unless it goes on as an address does. */
const NO_PLACE =
  /(?:street|road|lane) (?:race|racing|fight|lights|cats|coins|lamps|signs|tiles|pieces)\b|(?:(?<!\bst \w+)s|people|sheep) (?:close|drive|walk|way|parade) (?!(?:is|at \d|come|\w*(?:day|morrow|night))\b)[a-z]/i;
/** "8 Queens Drive Leeds" has the capitals of a place, "3 Friends Drive To The Moon" those of a title. */
const TOWN = / (?:Drive|Close|Way) (?!(?:[Oo]n|[Tt]o|[Uu]nder)\b)/;

/** What needs no look at the words around it. */
const SURE = new RegExp(
  [
    String.raw`\b(?:add?ress?|(?:i|we) live at)(?: is|:| number)? \d|(?<!\ba )\b(?:flat|apt) \d+[a-c]? \p{L}`,
    String.raw`\bpost ?code(?: is|:)? [a-z]{0,2}\d|\bzip(?: ?code)?(?: is|:)? \d{5}`,
    // Who says where they live needs no number.
    String.raw`\b(?:(?:i|we) live|(?:house|home|street) is)(?: (?:in|on|at|near))? ${NAMES}(?:${STREET})\b`,
    String.raw`\d ?\p{L}{3,}(?:street|avenue)\b|\b(?:house(?: number| nr)?|(?:number|nr)(?! (?:is )?[1-3] ))(?: is)? \d+ on ${NAMES}(?:${STREET})\b`,
    String.raw`\b${NAMES}(?:${STREET}) (?:number|no|nr)\.? \d|^${NAMES}(?:${STREET}) [1-9]\d{1,2}$`,
    String.raw`\p{L}(?:str(?:a(?:ß|ss)e|aat|\.)?|weg|allee|gatan|gasse) ?\d|\bstra(?:ß|ss)e \d`,
    String.raw`\d,? (?:bis )?(?:rue|chemin|avenue|boulevard) \p{L}|\b(?:calle|avenida) (?:\p{L}+ ){1,4}\d`,
    String.raw`\b(?:wohnen? (?:am|an|im|in)|habite|chez moi|vivo en)(?: \p{L}+){0,2} \d`,
  ].join('|'),
  'iu',
);

/** Whether a text tells where somebody lives. `read` is the text as people read it. */
export function hasAddress(read: string): boolean {
  if (SURE.test(read)) return true;
  return Array.from(read.matchAll(HOUSE)).some(({ 0: found, index, groups }) => {
    const { number = '', street } = groups!;
    const before = read.slice(Math.max(0, index - 40), index);
    const after = read.slice(index + found.length, index + found.length + 12);
    if (HOME.test(before) || /^\W*$/.test(before + after)) return true;
    const isNoPlace = NO_PLACE.test(found + after) && !TOWN.test(found + after);
    if (PLAYED.test(before + number) || isNoPlace) return false;
    // "1 long road", "three little pigs road", and lists: "1 forest 2 snow road".
    const isCounted = before.split(/\W+/).includes(String(Number(number) - 1));
    if (isCounted || !(Number(number) > 1)) return false;
    // "Zombie Escape 2 Haunted Hill" is the second of its name, "mia 2 Haunted Hill" lives there.
    const isName = !before || /(?:^| )\p{Ll}+ \d \p{Lu}/u.test(before + found);
    return street !== undefined || number.length > 1 || isName;
  });
}
