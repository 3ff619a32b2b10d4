const words = (list: string) => new Set(list.split(' '));

const HAPPY = words(
  'thanks thank thx thankyou ty cool nice good great awesome amazing perfect fun funny love lovely like better best cute beautiful pretty sweet yay yeah yes wow woow woah whoah whoa lol haha hahaha hehe works worked bravo epic brilliant fantastic wonderful excellent super likes loves gg peaceful cozy',
);
/** What goes along with that. */
const BESIDES = words(
  'omg i it its is are was that thats the this they theyre he hes she shes we an a my me you u ur your so very much really too just also now then finally game one ever again looks look sounds oh ok okay bye for lot of and mom mum mommy mummy dad daddy sister brother friend friends many says said aw aww awww little job work guys',
);
/** "cute", "a better one", "nice game for me", "is he nice" and "that was better" ask for something. */
const IS_WISH =
  /^\W*(?:(?:better|cute|pretty|super)[^\w!]*$|(?:an?|is|are|was)\b)|\b(?:was better|too (?:many|much)|game for|like \d+)\b|^(?:they|hes?|shes?|(?:my )?(?:mum|mom|dad|daddy|brother|sister|friends?))\b.* too (?:good|nice)\b/i;

const GOOD_PET = /^\W*good (?:boy|girl|dog|doggy|puppy|cat|kitty|horse|bunny|bear)s?\W*$/i;

/** "they are big thats good" */
const IS_GOOD =
  /^(?!.*\b(?:make|add|put|give|want|can|could|should|would|but|if|when|not|cant|too)\b).+\bthat['’]?s (?:so |really |very )?(?:good|nice|cool|great|fine|perfect)\W*$/i;

/** "thx its better now", "haha so cute": praise, thanks or laughter from the first word to the last. */
export function isPraise(text: string): boolean {
  const said =
    text
      .toLowerCase()
      .replace(/['’]/g, '')
      .replace(/\b(?:well done|not bad)\b/, 'great')
      // "my brother says its boring but i like it"
      .replace(
        /^(?:\w+ )?my \w+ (?:says?|said|thinks?|thought) .* but (?=i (?:really |still )?(?:like|love))/,
        '',
      )
      // "haha the teacher is funny"
      .replace(
        /\b(?:the|my|that|this|those|these) \w+ (?=(?:is|are) (?:so |really |very )?(?:funny|cool|awesome|amazing)\W*$)/,
        'it ',
      )
      .match(/[a-z]+/g) ?? [];
  const isOnly = said.every((word) => HAPPY.has(word) || BESIDES.has(word));
  return (
    IS_GOOD.test(text) ||
    GOOD_PET.test(text) ||
    (isOnly && said.some((word) => HAPPY.has(word)) && !IS_WISH.test(text))
  );
}
