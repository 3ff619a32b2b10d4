import { isEnglish } from '../words/english';
import { isFirstName } from '../words/no-slips';
import { topicIn } from '../words/topics';

/** "im lea im 7", "hello i am Paul 7 years old", "my name is Emilia and I am 6" */
const INTRODUCES =
  /^\W*(?:(?:hi|hey|hello)\W+)?(?:my name(?: i|['’]?)s|i ?['’]?a?m) ([a-z]+|\d+)(?:\W+(?:and )?(?:(?:i ?['’]?a?m )?\w+ years old|i ?['’]?a?m \w+))?\W*$/i;

/** The name, or the age, that somebody tells who wishes for nothing yet. */
export function introducedAs(wish: string): string | undefined {
  const name = INTRODUCES.exec(wish)?.[1]?.toLowerCase();
  if (!name || topicIn(wish)) return undefined;
  // "im messi" wants to be a footballer.
  const isTold = /\bmy name|\d/i.test(wish);
  return isFirstName(name) || (isTold && !isEnglish(name)) ? name : undefined;
}
