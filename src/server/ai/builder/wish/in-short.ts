import { anywhere } from '../words/wordings';

/** Up to five words. */
const SOME = '[\\w+ ][\\w+ ][\\w+ ][\\w+ ][\\w+ ]';

const HIM = '(i|you|he|she|it|him|her|me|{(the|my) NAME})';
const GROWS =
  '(grows?|[(gets?|becomes?|be|is) ][(much|really|very) ]((bigg|fatt|tall|long|larg|strong)er|fat|huge|giant))';
const LOOT = '{coins?|gold|money|gems?|diamonds?|stars?|treasures?|candy|candies}';
const BEAT = '(kill|beat|shoot|hit|defeat|fight|destroy)';

const LOOKS = '[(make|can|could|let|i want|i would like) ]';
const ALL = '(everything|it all|all of it|(the|a) [whole ]world|the [whole ]game)';
/** What has a colour, and no shape that could change. */
const SCENERY =
  'sky|ground|grass|floor|water|sea|lava|trees|bushes|walls|platforms|blocks|road|track|field|background';

const BOTH = '{the NAME[ NAME]} and {the NAME[ NAME]}';

const DULL = 'boring|dull|empty|plain|bland|sad|lame|pale|ugly';

/** What takes several words, or a roundabout way, in the few that the ways of asking know; one after the other. */
export const IN_SHORT = anywhere({
  // "make it so the bears are slow", "can we make it so that there are no bears"
  '^[(can|could) (you|we) |i want you to ](make|have) it so [that ]there (is|are) ': '',
  '^[(can|could) (you|we) |i want you to ](make|have) it so [that ]i am ': 'make me ',
  '^[(can|could) (you|we) |i want you to ](make|have) it so [that ]{(the|my) NAME|he|she|they} (is|are) ':
    '$1 should be ',
  '^(i|we) dont (need|want) (so|that|this|too) many {\\w+}$': 'less $1',
  // "5 zombies would be ok"
  '^{NUMBER \\w+} would be$': '$1',
  '^it shouldnt be winter$': 'make it summer',
  '^i (dont want it to be|didnt want it to be|hate it being) (dark|night)$': 'make it day',
  '^make {(the|my) NAME|them|him|her|it} not (?=\\w+ (me|us)$)': '$1 shouldnt ',
  '^dont let {(the|my) NAME|them|him|her|it} [(get|come) ](near|touch|reach|close to) (me|us)$':
    '$1 shouldnt chase me',
  '^make {(the|my) NAME|them|him|her|it} less (mean|scary|evil|dangerous)$': 'make $1 nice',
  // "my taxi shouldnt be yellow i want black"
  '^{(the|my) NAME} (shouldnt be|isnt) COLOR,? [but ](i want|it should be|make it) [(it|him|her) ][to be ](?=COLOR$)':
    'make $1 ',
  '(?<=\\b(should|must|can|could)) all (?=(have|be|wear|get) )': ' ',
  // "faster but only a little bit", "more cheese but not too much"
  ',? but (only|(not|dont make (it|him|her|them)) (TOO|that) (GRADE|much|many)[ (please|or i [NAME ]NAME)])$':
    '',
  // "we want to play to 15 instead of 5"
  '(?<=\\b(to|until|till) \\d+[ \\w+]) instead of \\d+$': '',
  // "i would rather have a red truck than a blue one"
  '(?<=\\b(rather|prefer)\\b.*) than an? COLOR \\w+$': '',
  '^(id|i would) rather have ': 'i want ',
  // "make it bigger but dont add more farmers"
  '(?<=\\w \\w.*),? but dont add [any ]more \\w+$': '',
  // "the game gets boring after a while, make it harder"
  '(?<=^|\\b(boring|easy|hard) )(after a (while|bit)|at some point),? (?=(make|add|can|could|put)\\b)':
    ', ',
  '(at least|exactly) (?=(double|twice|more|some|\\d+) )': '',
  // "the first level is easy but the second one is impossible"
  '^.*\\b(second|third|next|last|other) (one|level) is (impossible|TOO (hard|difficult))$':
    'make it easier',
  // "i want to shoot three lasers at once"
  '^(i want to|let me|can i|i want|make me) [be able to ](shoot|throw|fire|zap|squirt|have) {NUMBER} NAME[ NAME] (at once|at the same time|together|at a time)$':
    '$1 shots',
  '^[make it so that ](i want to|let me|can i|i can) [be able to ](shoot|throw|fire) {NUMBER} [NAME ](balls|lasers|stars|arrows|bullets|fireballs|snowballs|rockets|bombs|spells)$':
    '$1 shots',
  // "every samurai should have a different colour"
  '^(every|each|every single) {\\w+} (should|must|can) have (a different|its own|their own|an own|another) colou?r$':
    'make the $1s different colours',
  // "he shouldnt be a giant but a normal boy"
  '^((the|my) NAME|he|she|it) (shouldnt|mustnt) be an? {NAME} but an? [(normal|real|usual) ](?=NAME$)':
    'turn the $1 into a ',
  '(i am|he is|she is) only an? [little |small ](kid|child|beginner|boy|girl|player)$': '',
  // "i keep missing the goal, can you make it bigger"
  '^(i|we) .*\\bthe {goal|net|hoop|basket|ring|pins}\\b.*,? [(so|and|please) ][(can|could) you ][please ]make it (?=[(much|at least) ][twice as ]\\w+$)':
    'make the $1 ',
  'be [(really|very|super|so|TOO) ]bad (?=so (i|we) )': 'be slower ',
  '(?<=at the end) (that|who|which) (is|are) [NAME ](hard|difficult|strong) to (beat|kill|defeat)':
    '',
  '^give (them|us|the \\w+) both (?=(more|NUMBER) (lives|hearts)\\b)': 'give us ',
  // "the gaps should not be so wide"
  // "i dont want to fight a bear any more, take a crocodile instead"
  '^i dont want to (fight|race|shoot|beat|play|drive) [against ][(an?|the|this|those) ]{NAME}[ any ?more],? [(but|and) ](take|use|put|make it|i (want|would) (rather )?[to ][(fight|race|shoot|beat|play|have) ][against ]){[(an?|some) ]NAME}[ instead]$':
    'turn the $1 into $2',
  // "the owls are cool but too fast for me, can you slow them down"
  '^{(the|my) NAME (is|are)} [(so|very|really|quite|pretty) ](cool|funny|nice|great|good|cute|fun|awesome|ok|okay|pretty|fine|beautiful),? but [(they|he|she|it) (is|are) ][still ](?=TOO GRADE\\b)':
    '$1 ',
  // "can one of the ghosts be my friend and the others stay evil"
  '(?<=\\bone\\b.*),? (and|but) the (rest|others?) [(should|must|can) ][(stay|remain|be|are|is|keep)[ being] ][(as|so) ](evil|bad|mean|scary|enem(y|ies)|the same|like that|they are)$':
    '',
  '^[(can|could|make|let|i want) ]one (of the {\\w+}s|{(?!(of|more|day)\\b)\\w+}) [(should|must|can|to) ][be ][(a|my) ](friend|pet|nice|friendly|good|kind)$':
    'add a nice $1$2',
  '^[the ]first[ one] to {\\d+}[ (points?|goals?)] wins(?=,| and )': 'play to $1',
  // "the hoop is too high up for me, can you make it lower"
  '(?<=^the (hoop|basket|net) is TOO high[ up][ for (me|us|him|her)]),? [(so|and) ][(can|could) you ][please ]make it [much ]lower$':
    '',
  // "i want to fight three robots instead of the goblins"
  '^(i (want|would like|would rather)[ to]|can (i|we)|let me|we want to) (fight|battle|race|play)[ against] {[(an?|some|NUMBER) ]NAME} (instead of|and not|not) [(an?|the|my|those|these) ]{(?!(NUMBER|just|only)\\b)NAME}$':
    'turn the $2 into $1',
  // "i want to race against 5 cars instead of just three"
  '(?<=\\b(fight|race|against) NUMBER NAME) ([and ]not|instead of) [(just|only) ](NUMBER|one)$': '',
  // "make the fish glow and make them yellow": the fish.
  '^[(can|could) you ]make {the NAME} (glow|shine|sparkle|glitter) and [make ][(them|it|him|her) ]{COLOR}$':
    'make $1 $2, give $1 sparkles',
  // "i would like to be in a yellow kart", "i want red skis"
  '^((i want|i would like|can i|let me) [to ](be in|drive|have|get|ride)|i want|give me|i would like) (an? |my )?{COLOR} {kart|skis|skates}':
    'make my $2 $1',
  // "the ships are so far away from each other that i never get past the third one"
  '(?<=\\b(is|are) (TOO GRADE|TOO far [(away|apart) ][from each other]))[ ]?that (i|we|he|she|it|they|you|nobody|everybody|everyone|(the|my) NAME) .*$':
    '',
  '(?<=\\b(is|are) TOO far) (away |apart )*from each other': ' apart',
  // "the blue truck always beats me, make him slower": whoever beats me is not the one i drive.
  '^((the|my) [NAME ]NAME|he|she|it|they) [(always|keeps?|just|only) ](beats?|beating|wins?|winning|overtakes?|overtaking|passes|catch(es)?)[ against][ (me|us)][ (every time|all the time)],? [(so|please) ][(can|could) you ][please ]make (him|her|it|them) ':
    'make the enemies ',
  '^{the others|they|the \\w+s} (are|is|get|drive) [always ]((miles|far|way|so far|too far|long) )+(ahead|away|in front|gone)\\b.*$':
    '$1 are too fast',
  // "let an alien chase me but only one"
  '^(let|make) {(an?|some|NUMBER) NAME} {chase|hunt|attack|follow|help} me': 'add $1 that $2s me',
  '(?<=\\ban? \\w+.*),? but only one\\b': '',
  // "can we have carrots on the way, 12 would be good", "more than one robber, maybe 4 or 5"
  '{NUMBER} or NUMBER(?= \\w+$|$)': '$1',
  '^((can|could) (we|i|you) |i (want|need|would like) |please )*(add |put |have |there should be )?[(more than one|some|more) ]{\\w+}[ (in|on|along) the \\w+],? [(maybe|like|about) ]{\\d+}( (would be|is|are) (good|enough|nice|great|fine|cool|perfect|ok)|(?<=more than one .*))$':
    '$2 $1',
  'more than one (?=\\w+)': '3 ',
  '(?<=^((can|could) (you|we|i) |i want to )?)hide {(more|some|an?) \\w+}': 'add $1 to find',
  '(?<=^((can|could) (you|we|i) |i want to )?)hide {NUMBER (?!more)\\w+}':
    'there should be $1 to find',
  // "our team is blue and the other one should be red"
  '(?<=^(our|my|the) team .*)the other (one|team)': 'the enemies',
  '(?<=^|(,|\\b(and|but|so)) ){(the|my) [(other|bad) ]NAME|he|she|it|they} (shouldnt|mustnt) be [(quite|all) ](TOO|that) {GRADE|good}(?=$|,| and | but )':
    '$1 is too $2',
  '(?<=\\bjump [(much|way|even) ])(further|farther|longer|wider)$': 'higher',
  '(?<=\\b(should|must|can) )only have (?=\\w)': 'have only ',
  // "it takes so many punches until he falls", "i have to hit them 100 times"
  '^it takes TOO (many|much|long) .*\\b(until|till|to) .*\\b(falls?|dies?|dead|gone|kill|beat|defeat)\\b.*$|^(i|we) (have to|must|need to) (hit|shoot|punch|kick) (him|her|it|them|the \\w+) (TOO (many times|much|often|long)|\\d+ times)$':
    'make the weapon bigger',
  '(double|twice) the size': 'much bigger',
  'half the size': 'much smaller',
  'half as long': 'much shorter',
  'half as (big|large|wide|tall)': 'much smaller',
  'half as (fast|quick)': 'much slower',
  'half as many (?=\\w+)': 'half the ',
  // "make another maze thats harder than this one"
  '^(make|build) another {maze|level|race|game|world|map} (that|which) is (?=[much |even ]COMPARED\\b)':
    'make the $1 ',
  // "i dont want a bike any more, a scooter is cooler"
  '^i dont (want|like) [(an?|the|my) ]{NAME}[ any ?more],? an? {NAME} (is|would be|looks) [(much|way) ](cooler|better|nicer|funnier|prettier|more fun)$':
    'turn the $1 into a $2',
  // "he has to be hit at least 5 times before hes dead", "he should only need one punch"
  '^(he|she|it|they|the [NAME ]NAME) (has to|have to|should|must|needs? to) [only ](be hit|get hit|take|stand|survive|need) [only ](one|1|once)\\b.*$':
    'make the weapon bigger',
  '^(he|she|it|they|the [NAME ]NAME) (has to|have to|should|must|needs? to) (be hit|get hit|take|stand|survive|need) NUMBER (times|hits|shots|punches|kicks)\\b.*$':
    'make the weapon smaller',
  // "octopuses should guard the treasure"
  '^{\\w+s} should (guard|protect) (the|my) \\w+$': 'add $1 that hunt me',
  // "too many cats but dont take them all away, leave two", "not so many cats, two is enough", "i only want to keep 2 cats"
  '^.*\\bmany {\\w+s}\\b.*,? [(and|but|so) ][only ](leave|keep) [only ]{NUMBER}[ of (them|those)]$':
    'only $2 $1',
  '^.*\\bmany {\\w+s},? {NUMBER} (is|are|would be) (enough|ok|fine|good)$': 'only $2 $1',
  '^.*?{\\w+s} (is|are) TOO (many|much|long)[ for (me|us|him|her)],? [(but|and|so) ]{NUMBER} (is|are|would be) (enough|ok|fine|good)$':
    '$2 $1',
  '^[i ][only ](want to |have to )?(leave|keep) [only ](?=NUMBER \\w+s$)': 'only ',
  '^(take|remove|put) some[ of] {(the|my) \\w+s} (out|away)[ but .*]$': 'less $1',
  // "there are so many trees that you can't get through, take half of them away"
  '^[.* ]TOO many {\\w+s}\\b.*\\b(take|remove|delete) (half|some|a few|a bit|many|most|lots)[ of (them|those|it)][ (away|out)]$':
    'less $1',
  '^[no ]i meant? that {he|she|it|they} {help|chase|follow|hunt|attack}s? ': '$1 should $2 ',
  '^[(just|only|maybe) ]like (?=NUMBER$)': 'only ',
  '^[(ok|no) ]forget (?=(the|my) \\w+$)': 'remove ',
  '^that (was|is) (?=(too|to|so) (?!many|much)GRADE$)': 'it is ',
  '^{COLOR} everything$': 'make everything $1',
  '^[no ]better {an? WORLD}$': 'make it $1',
  '^in (?=COLOR$)': '',
  '^[(can|could) you ]make it so [that ](i|we) [can ]see {them|it|him|her|(the|my) NAME}[ better]$':
    'make $1 bigger',
  '^i [really ]miss {the [NAME ]NAME}$': 'bring $1 back',
  // "no the other thing, the puppy", "the other one, the robot, should be gold"
  'the other (one|thing|guy),? {(the|my) NAME}(?=$|,| (should|must|can|is)\\b),?': '$1',
  '(?<=^|\\b(now|but|because|and) )there (too|to|so) (?=GRADE$)': 'they are too ',
  '^(put|make|change|turn) {(the|my) NAME|me|him|her|it|them} back to {small|big|slow|fast}$':
    'make $1 $2',
  // "the other team red and my team blue"
  '(the|my|our) team(?= COLOR\\b)|(?<=^give )(the|my|our) team': 'me',
  // "hello, i am her dad. could you …"
  '^[(hello|hi|hey)(,|!|\\.)* ](,|!|\\.| )*(i am|this is) (?!an? |the )NAME [NAME ](RELATIVE|mother|father|nanny)(,|!|\\.)+ (?=\\w)':
    '',
  // "make it go on longer, its over after 20 seconds"
  '(?<=\\b(longer|slower|easier|more time)),? [(but|and|because) ](it|the game|time|he|she) (is|was|ends?|stops?|runs?|loses?) [(always|already) ][(over|finished|done|up|out) ](after|in) .*$':
    '',
  '(?<=\\bthe )(castle|house|maze|school|garden|stone|brick|outside) (?=walls?\\b)': '',
  // "different colours like at a disco", "green like tinkerbells"
  '(?<=\\w+ \\w+ \\w.*)(?<!\\b(looks?|be|is|are|feels?|sounds?|something|more|stuff|things?|game)),? [(just|exactly) ]like (in|at|on|from|during|the ones?|our|a real|real) .*$':
    '',
  '(should|must|can|could) [all ]have [(all|many|lots of) ]different colou?rs':
    'should be different colours',
  '^(can|could|make|let|i want) {(the|my) NAME} [to ][all ]have [(all|many|lots of) ]different colou?rs':
    'make $1 different colours',
  '^give {(the|my) NAME|them} different colou?rs$': 'make $1 different colours',
  '(?<=\\b(bigger|smaller|longer|shorter)) (at the (beginning|start)|at first|in the beginning)$':
    '',
  // "way too high for the first level", "too slow for soccer"
  '(?<=\\b(too|so) GRADE) for (?!(me|us|him|her|it|them|my)\\b|.*\\b(make|can|could|give|add|put|and)\\b)\\w+[ \\w+][ \\w+][ \\w+]$':
    '',
  // "make the firefly shine more"
  '^((can|could|make|let|i want) |){(the|my) NAME|him|her|me|he|she} [(should|to) ](shine|glow|sparkle|glitter)[ (more|brighter|a lot|even more)]$':
    'give $1 sparkles',
  // "too hard for me and also for my mum"
  '(?<=\\b(TOO GRADE|COMPARED)) for (me|us|him|her|my [NAME ]RELATIVE) and [also ][for ](me|us|him|her|my [NAME ]RELATIVE)$':
    '',
  '{COMPARED|GRADE},? but [still ](not|dont make it) [(too|so|that|totally) ](boring|easy|hard|scary|ugly|crazy|long|short|GRADE)$':
    '$1',
  '^why (is|are) {(the|my) NAME} (so|that|such) (ugly|boring|dull|weird)$': '$1 is so ugly',
  '^[make ]the gravity [should be |is ](less|lower|weaker|smaller|lighter)$': 'less gravity',
  // "fairies are small so make her tiny"
  '^(?!the )\\w+s are [(really|very|always|usually|supposed to be|all) ]GRADE,? so [(please|can you) ](?=make (him|her|me|my|the) )':
    '',
  '^i prefer {COLOR} {NAME}$': 'make the $2 $1',
  '(?<=\\b(a|the|an|some|my) )(brick|wooden|stone|straw|glass) (?=(house|castle|bridge|tower)s?\\b)':
    '',
  '(?<=\\b(rain|snow|storm|raining|snowing)) (a lot|hard|heavily|really hard|so much|like crazy)\\b':
    '',
  '(?<=^make .*\\b(slower|faster|bigger|smaller)) (in|on|at) the \\w+$': '',
  '(my|the) (opponent|rival)(?! team)': 'the enemy',
  '^why cant {(the|my) NAME|he|she|it|they} be (?=\\w)': '$1 should be ',
  '(?<=\\b(more|rather) COLOR) than COLOR$': '',
  [`^i (dont like|hate|dont want) (the|this|that) COLOR {${SCENERY}}$`]:
    'change the colour of the $1',
  happier: 'happy',
  '^[the \\w+ should have |make the \\w+ have |i want ](less|no|lower) gravity$': 'less gravity',
  'half as (big|large|tall|huge)': 'smaller',
  '^[(i want|add|put|there should be|give me) ](some |many )*(stars and (a|the) moon|(a|the) moon and stars)$':
    'make it starry',
  '^(can there be|there should be|i want|let there be|add) snowflakes? [that |which |to |should ]fall(s|ing)?\\b.*$':
    'make it snow',
  // "make the sky green", and then "a darker green"
  '^[(make it|can it be) ][a ]{darker|lighter|brighter} COLOR$': '$1',
  '^more like {COLOR}$': '$1',
  '^less {rain|snow|fog}$': 'no $1',
  '^no,? day$': 'make it day',
  '^not [(so|really|very|even) ]{GRADE} at all$': 'it isnt $1',
  // "the ship is slower than a snail"
  '^{(the|my) NAME|it|he|she|they} (is|are) [(even|way|much) ]slower than (an? NAME|in real life|they should[ be]|normal|usual|real \\w+)$':
    'make $1 faster',
  '^{(the|my) NAME|it|he|she|they} (is|are) [(even|way|much) ]faster than (an? NAME|in real life|they should[ be]|normal|usual|real \\w+)$':
    'make $1 slower',
  '^{(the|my) NAME|it|he|she|they} (is|are) [(even|way|much) ]smaller than (an? NAME|in real life|they should[ be]|normal|usual|real \\w+)$':
    'make $1 bigger',
  '^{(the|my) NAME|it|he|she|they} (is|are) [(even|way|much) ]bigger than (an? NAME|in real life|they should[ be]|normal|usual|real \\w+)$':
    'make $1 smaller',
  // "the aliens look nice but i want them evil"
  '^{(the|my) NAME} (is|are|looks?) [\\w+ ]\\w+,? but i (want[ed]|would like) (him|her|it|them) [to be ](?=\\w)':
    'make $1 ',
  '^i (look like|am) an? NAME,? but (?=i want to (be|look like) )': '',
  '^(i want to|can i|could i|let me|make me|i should) look like (?=an? )': 'i want to be ',
  // "the dino is faster than a car thats not possible make it slower"
  '^{(the|my) NAME|it|he|she} is COMPARED than .+? (make|can you make|could you make) (it|him|her|them) {COMPARED}$':
    'make $1 $2',
  '^{(the|my) NAME} (isnt|arent) {COLOR} enough$': 'make $1 $2',
  // "make her the fastest swimmer in the sea"
  '(?<=\\bmake (him|her|me|it|(the|my) NAME) )the {fast|slow|bigg|small|strong|high}est \\w+[ (in|of|on) .*]$':
    '$1er',
  // "make the dragons as small as mice thats funny"
  '(?<=\\w+ \\w+ \\w.*),? (that|it|this) (is|would be|will be|looks?) ((so|much|more|really|way) )*(funny|funnier|cool|cooler|nice|nicer|better|great|fun|awesome|good|cute|cuter|unfair|prettier|pretty)$':
    '',
  '^[(make|can|could|let|i want|i would like) ](it|everything|the (game|world)) [(should|to) ][be ]((much|more|a bit|really|so|very) )*(colder|cold|freezing|frosty|icy)$':
    'make it snow',
  '^[(can|could|should) (we|i) |i want to |i would like to |it should ][(play|be|fight|race|jump|drive|ride|run) ][it |this ](at|in the|by) {night|sunset|evening|dark|morning|rain|snow}[time][ (when|instead) .*]$':
    'make it $1',
  '^everything (is|looks) TOO (small|tiny|little)$|^TOO (small|tiny|little) everything$':
    'make everything bigger',
  '^everything (is|goes|moves|runs) TOO (fast|quick)$|^TOO (fast|quick) everything$':
    'make everything slower',
  '^everything (is|goes|moves|runs) TOO slow$|^TOO slow everything$': 'make everything faster',
  // Whose it is
  '(?<=^(make|paint|colou?r|turn|give|i want|can) )(mine|my (own )?one)': 'the hero',
  '^(mine|my one) (?=(should|is|has|have|needs)\\b)': 'the hero ',
  '^[and ]theirs (?=COLOR$)': 'the enemies ',
  '^[and ]theirs[ too]$': 'the enemies',
  '^theirs (?=(should|is|are|have|needs?)\\b)': 'the enemies ',

  '^the {NAME} are TOO many$': 'too many $1',
  '^i (cant|never) get away$': 'make it easier',
  '^(pick|catch|eat|collect|get|find|grab|hit) (it|them|(the|my) NAME) [up ](faster|quicker)$':
    'make me faster',
  '^there (?=(coming|chasing|running|following|killing|getting|all|always|attacking)\\b)':
    'they are ',
  '(?<=(is|are) not {GRADE}) at all$': ' enough',
  '^{(the|my) NAME|he|she|it|they} (dont|doesnt) (scare|frighten) (me|us|anyone|anybody)$':
    'make $1 scarier',
  '^make {him|her|it|them} worse$': 'make $1 slower',
  '\\bthe second one\\b': 'the other one',
  // "can i be snow white" is another matter.
  '(?<=^(make (it|them|the NAME)|(it|they|the NAME) should be) )snow white$': 'white',
  // "the dog and the cat are too big"
  [`^${BOTH} are {TOO \\w+}$`]: '$1 is $3, $2 is $3',
  [`^${BOTH} should {.+}$`]: '$1 should $3, $2 should $3',
  [`^${BOTH} (needs?|wants?|have|get) {(?!to\\b).+}$`]: 'give $1 $3, give $2 $3',
  '^give {the NAME} and {the NAME} {.+}$': 'give $1 $3, give $2 $3',
  [`^(take|put) ${BOTH} (away|out)$`]: 'remove $1, remove $2',

  // What was there before
  '^[no |actually |but ]{[the |an? ]NAME} (was|were|is|are) [way |much |so |even ](better|nicer|cooler|cuter|funnier|prettier|more fun)$':
    'back to $1',
  '^no {[the |an? ]NAME} (was|were) (good|nice|cool|cute|fun)$': 'back to $1',
  '^{the NAME} (was|were) [(all right|just) ](fine|ok|better)$': 'back to $1',
  '^[no |but ](he|she|it|they) (was|were) (better|nicer|cooler|cuter) as {[an? ]NAME}$':
    'back to $1',
  '^i liked (it|him|her|them) [better |more ]{COLOR}[ (better|more)]$': 'back to $1',
  '^i liked {(the|an?) NAME} (more|better|best)$': 'back to $1',
  '^[no ](i want|can (i|we) have|give me|bring|put) {(the|my) NAME} back$': 'back to $1',
  '^[no ][i want to |can (we|i) ]((change|turn|make|put) (it|me|him|her|them)|go|switch|swap) back [in]to (?!(normal|usual|regular)\\b)':
    'back to ',
  '^(put|change|turn|make|paint) {(the|my) NAME} back [in]to {COLOR}$': 'make $1 $2',
  '^(put|make|turn|change|set|i want) {(the|my) NAME} [back ][to ](how|like|as|the way) (it|he|she|they) (was|were)$':
    'make $1 normal',
  '^{make (the|my) NAME normal} again$': '$1',
  '^(undo|cancel|forget) {(the|my) NAME}$': 'remove $1',
  '^(leave|keep) {it|him|her|them|(the|my) NAME} out$': 'remove $1',
  '^(he|she|it) (shouldnt|mustnt) be (there|here|in (it|the game))$': 'remove him',
  '^(make|have) it so [that ][the ]{NAME} (isnt|arent) (there|here|in (it|the game))$':
    'remove the $1',
  '^(kick|throw|chase|send) (out|away) (?=(the|all|my) )': 'remove ',
  '^i want no more (?=\\w)': 'no more ',
  '^dont forget (?=(the|my) NAME$)': 'add ',
  '^(can|could|should|make) [the ]{\\w+s} be {NUMBER}$': '$2 $1',
  '^more than {NUMBER} {\\w+s}$': '$1 more $2',

  '^i wish for ': 'i want ',
  '^or at least (?=\\w+$)': '',
  '^[what ]if (i|we) (was|were) {COMPARED}$': 'make me $1',
  ' for once$|(?<=^(remove|delete|take away|no) .*) if (there (is|are) any|possible)$': '',
  '(?<=\\b(darker|lighter|brighter)) like (it is|its) .*$': '',
  // "my brother wants it blue"
  '^(he|she|my [NAME ]RELATIVE) (wants?|needs?) {it|him|her|them|(the|my) NAME} [to be ]{COLOR|COMPARED}$':
    'make $1 $2',
  // "no keep the witch but a nice one"
  '^[(no|ok|but),? ](keep|leave) {(the|my) NAME},? (but|only|just) [make (it|him|her|them) |an? ]{NAME}[ one]$':
    'make $1 $2',
  '^(can|could) (we|he and i|she and i|they and i) [all ]be friends$': 'make the enemies nice',
  // "can i have one as a pet", "i want one to come with me"
  '^(can i |could i |i want[ to] |i would like[ to] |let me )*(have |keep |get |take )?{one|him|her|it|them} (as (a|my) [NAME ](friend|pet|buddy|helper)|to (come|go|fly|ride) with (me|us))s?$':
    'make $1 nice',

  // How one asks
  '^[[(lets|(i|we) want to|can (we|i)) ]play ]{basketball|bowling|a maze|a race}[ instead]$':
    'turn it into $1',
  '^(it|that) is TOO high (to|for me to) \\w+$': 'make me jump higher',
  '^(turn|switch) off the lights?$|^[(turn|switch) ][the ]lights? (off|out)$': 'make it night',
  '^[i want to |(can|could) i |let me ]pick up {\\w+s}$': 'collect $1',
  [`^${LOOKS}the sky [(should|to) ][(look|be) ][more ]like [(a|the|in the|at) ][it is ]{sunset|night|day|evening}[time]$`]:
    'make it $1',
  '^[(can|could|should) ][(add|put|i want|there should be|make|give me) ](some |more |many |a |the |little )*[moon and ]stars?[ and [(a|the) ]moon] (in|on|to|at|up in) the sky$':
    'make it starry',
  // "the sky is boring put stars"
  '^the sky (is|looks) [(so|too|very|a bit) ](boring|dull|empty|plain|ugly),? [(and|so) ][(can you|please) ](add|put|make|i want) [(some|more|many|a) ]stars?$':
    'make it starry',
  // "the walls are dull, make them pink", "the ground is boring, put flowers on it": what is bad about it needs no answer of its own.
  [`^{(the|my|this) NAME|it|everything} (is|are|looks?) (so |too |to |very |really |all |just |only )*(${DULL}|COLOR),? [(and|so|but|then) ][(can|could) (you|we) |please ]make (it|them|that|everything|him|her) (?!an?\\b)`]:
    'make $1 ',
  [`^{(the|my|this) NAME} (is|are|looks?) (so |too |to |very |really |all |just |only )*(${DULL}|COLOR),? [(and|so|but|then) ](can|could) (they|it|he|she) `]:
    'can $1 ',
  [`^(the|my|this) (${SCENERY}|world|place|level|map|garden|forest|park|room|maze) (is|are|looks?) (so |too |to |very |really |all |just |only )*(${DULL}),? [(and|so|but|then) ][please ](?=(put|add|i want|there should|can (you|we|i)|could|more|some|give) \\w)`]:
    '',
  // "add clouds it looks empty"
  [`(?<=^(add|put|make|can|could|i want|more|some|give) .*\\w),? (it|that|everything) (is|looks) (so |too |very |really |all )*(${DULL})$`]:
    '',
  // "its boring that everything is green"
  '^((it|that) is (boring|ugly|sad|stupid)|why is|i dont like|i hate)[ (that|when|it|because|how)] everything (is|looks?) (so |too |all |just |only )*(the same[ colou?r]|COLOR)$':
    'the colours are ugly',
  '^{(the|my) NAME|they|it|he|she|them} (should |could |must |can )*(be|have|get|wear) [in ](an? (different|new|\\w+er)|another|nicer|better|prettier) colou?rs?$':
    'change the colour of $1',
  '^(can|could) {(the|my) NAME|they|it|he|she} (be|have|get|wear) [in ](an? (different|new|\\w+er)|another|nicer|better|prettier) colou?rs?$':
    'change the colour of $1',
  [`^${LOOKS}[(it|this|everything|the [whole ]game) ][(should|to) ][(look|be|feel) ][(more|a bit) ]like [(in|at) ](christmas|xmas|winter)$`]:
    'make it snow',
  [`^${LOOKS}[(it|this|everything|the [whole ]game) ][(should|to) ][(look|be|feel) ][(more|a bit) ]like [in ]{spring|summer|autumn|fall|halloween}$`]:
    'make it $1',
  // "if you make the wolves smaller they are not so scary"
  '^if (you|we) {(make|give|add|put|take|remove|change) .+?}(,? [then ](he|she|it|they|i|we|(my|the) [NAME ]NAME) (is|are|am|isnt|arent|can|cant|will|wont|would|might|gets?|doesnt|dont|\\w+s)\\b.*|)$':
    '$1',
  // "more flowers red ones", "more candy but red"
  '^[(add|put|i want) ]{(more|some|many|\\d+) }{NAME},? [(but|and|like) ]{COLOR}[ ones?]$':
    '$1$2, make the $2 $3',
  '^(we are|i am in) the {COLOR} team$': 'make me $1',
  '(?<=^i want )(the|my|our) team(?= to (be|have|wear)\\b)': 'the hero',
  '(the|my|our) team(?= (is|are|should|has|have|wears?|needs?|must)\\b)': 'the hero',
  // "make the ground like sand", "the grass should look like in the desert"
  [`^${LOOKS}{(the|my) (${SCENERY})} [(should|to) ][(look|be|feel) ][more ]like [(in|on|at) ][(an?|the|real|it is) ][\\w+ ]{(?!instead)NAME}[ instead]$`]:
    'make $1 out of $2',
  // "everything made of ice cream"
  [`^${LOOKS}${ALL} [(should|must|to) ][be ][(made|built) ](of|out of|from) (cand(y|ies)|sweets|icecreams?|sugar|lollipops?|cakes?)$`]:
    'make it candyland',
  [`^${LOOKS}${ALL} [(should|must|to) ][be ][(made|built) ](of|out of|from) {NAME}$`]:
    'everything should be $1',
  '^let (?=(the|my) NAME follow me$)': 'make ',
  '^(make|let) {(?!(him|her|it|them|me)\\b)[(the|my) ]NAME} (?=(come|go) [along ]with me$)':
    '$1 should ',
  '^there should come (?=(an?|some|more|\\d+) )': 'there should be ',
  '^one {NAME} (should|must|can) be (the|a) boss$': 'add a $1 boss',
  '^{(the|my) NAME} (should|must|can) (talk|speak)$|^(can|make|let) {(the|my) NAME} (talk|speak)$':
    'let $1$2 say hello',
  '^i am not (?=\\w+ enough$)': 'he isnt ',
  // "some should be blue some red"
  '^some [of them ](should be|are) {COLOR},? [and ]some [of them ][(should be|are) ]{COLOR}$':
    'make them $1 and $2',
  // In "add a fire" it may be one to put out.
  '^[and ](we need|(can|could) (we|i) (have|make)|make|light|build) a [NAME ]fire[ (to|for|where|with) .*]$':
    'add a campfire',
  '^i (dont like|hate) (the|this) (city|town|place|world)\\b.*$|^(the|this) (city|town|place|world) is [so |really |too ]boring$':
    'another place',
  // What is told of a game, and what would help
  '^(nobody|no one) is (here|there)$': 'add a friend',
  '^there is (nobody|no one) to (race|play|fight) (against|with)$': 'more enemies',
  '^i (die|died|lose|lost),? [(and|but) ]why$': 'why did i die',
  '^they are [so |too |very |always ](mean|bad|evil)$': 'make the enemies nice',
  '^make it fair(er)?$': 'make it easier',
  '^{he|she|they|(the|my) NAME} (isnt|arent|(is|are) not) [(very|so|really) ](nice|kind|friendly) (to|with) (me|us|him|her)$':
    'make $1 nice',
  '^it (was|is) [TOO ]dark (and|so) (i|we) (cant|couldnt|didnt) see\\b.*': 'it is too dark',
  '^(i|we|he|she|they|my [NAME ]NAME) (dont|doesnt|didnt) like it when it (is|gets|got|was|becomes) [TOO ]{dark|loud|fast|hard}$':
    'it is too $1',
  '^(it|the game|the round) (ended|ends|stopped|stops|was over|is over) [TOO ](suddenly|soon|early|quick|quickly|fast)[ and (i|he|she|we) (was|were|is|am|got) .*]$':
    'make it easier',
  '^it is TOO (loud|noisy)\\b.*$': 'no music',
  // "Emma is scared of the spiders"
  '^(?!i\\b)[my [NAME ]]NAME is [TOO |a bit |very ](scared|afraid|frightened) of {(the|those|these) NAME}$':
    'i am scared of $1',
  // "two of them found it too fast"
  '^.*\\b(found|finds?|thinks?|thought) (it|this|the game) [(is|was) ]TOO {GRADE}$': 'it is too $1',
  // "there is a shark i dont like it"
  '^there (is|are) [(an?|the|some|NUMBER) ]{[NAME ]NAME},? [(and|but) ]i (dont like|hate|dont want) (it|him|her|them|that)$':
    'i dont like the $1',
  // "they shoot back thats mean"
  '^(he|she|it|they|(the|my) NAME) \\w+ .*\\b(that|it|this) is [(so|really) ](mean|unfair|not fair)$':
    'make it easier',
  '^(boom|bam|bang|splash|plop|ouch|ow) (?=(i|we|he|she|it|they|the) \\w)': '',
  // "they fall so fast that my daughter gives up", and not "make him so fat that the ground shakes"
  '^{(?!(make|let|can|could|add|give|turn|i want)\\b|.*\\b(should|must)\\b).*} so {GRADE} that .*$':
    '$1 too $2',
  '^[(it is|it was|already) ]NUMBER[ ](to|:|-)[ ]NUMBER (against (me|us)|for (him|her|them|the NAME))$':
    'make it easier',
  // "he gets bored after one minute" tells of no time for the game.
  '(?<=\\b(is|was|gets?|am|are|it|game|i|he|she) (bored|over|dead|done|finished|tired|ends?|stops?|stopped|out|gone|die|lose|lost|died)) (after|in) [(only|just|like) ](an?|one|half an?|NUMBER) (second|minute|hour|sec|min)s?':
    '',
  '^(can|could) {he|she|it|they|(the|my) NAME} [please ](go away|leave|disappear|be gone)[ again]$':
    'remove $1',
  // "the octopus is missing", "its boring without an octopus"
  '^the {NAME} (is|are) missing$|^it is (boring|sad|empty|no fun) without [(an?|the|any) ]{NAME}$':
    'there is no $1$2',
  '^(he|she|my [NAME ]RELATIVE) (wants?|would (like|love)) to see (?=(an?|some|more) )': 'i want ',
  '^(he|she|my [NAME ]RELATIVE) (doesnt like|hates|dislikes|cant stand) (?=(the|my) )':
    'i dont like ',
  '^my [NAME ]RELATIVE (is crying|cries|cried|starts crying)$': 'make it easier',
  // "she gets upset when the wolf catches her"
  '^[(he|she) is [NAME ]NUMBER (and|so) ](he|she|they|my [NAME ]NAME) [(always|just) ](cry|cries|cried|screams?|panics?|starts? (to cry|crying)|(is|was) crying|(gets?|is) [(so|very|really) ](sad|upset|angry|frustrated|mad)) (when|if|every time|each time|because|whenever) [NAME ][NAME ]NAME ((lose|die|fall|catch|get|touch|hit|bite|eat|come|appear)(e?s)?|got|caught|lost|fell|came|ate|bit)[ (him|her|them|off|down|in|again)]$':
    'make it easier',
  '^(it|everything) (is|looks) all (the same[ colou?r]|COLOR)$|^everything (is|looks) (so |too |just |only )*(the same[ colou?r]|COLOR)$':
    'the colours are ugly',
  // "change the cats color to pink"
  '^(change|make|turn) the {\\w+?}s colou?r ((in)?to )?{COLOR}$': 'make the $1 $2',
  '^(switch|change) to (?=an? NAME$)': 'i want to be ',
  '^can (i|we) (?=(collect|find|pick up) (?!(it|them|him|her|more|the)\\b)\\w)': 'i want to ',
  // "there are only 2 kids"
  '^[but |why ](there (is|are)|(is|are) there) (only|just) NUMBER {(?!(hearts?|lives|life|minutes?|seconds?)\\b)NAME}$':
    'more $1',
  '^make it {COLOR} (everywhere|all over|all around)$': 'make everything $1',
  // "make them pink instead of green": how they are now needs no answer.
  '(?<=\\b(COLOR|GRADE|nice|friendly|cute|funny|happy)),? ([and ]not|instead of) [(so|being) ](COLOR|GRADE|mean|evil|sad)$':
    '',
  '^[(yes|yeah|ok|now|please) ]do (?=(another|a second|one more|some) (?!(time|one|colou?r|game)\\b)\\w|an? COMPARED \\w+$)':
    'i want ',
  '^[(yes|yeah|ok|now|please) ]do {(the|my|all) NAME|it|him|her|them} (?=(COLOR|COMPARED)\\b)':
    'make $1 ',
  '^(the|my) {NAME} (should|must|could) be [way |much |a lot ]more$': 'more $1',
  // "sometimes a rock falls and thats bad"; "bombs should fall too"
  '^[(sometimes|and then) ][(make|let|can|could) ]{[(an?|some|more) ](?!(i|you|he|she|it|they|we|\\w+(thing|body|one))\\b)NAME} [(should|must|can|could) ]falls?[ down| from (the sky|above)],? (and|but) ((that|it) is|they are) (bad|dangerous|evil)$':
    'add $1 that falls on me',
  '^[(sometimes|and then) ][(make|let|can|could) ]{[(an?|some|more) ](?!(i|you|he|she|it|they|we|\\w+(thing|body|one))\\b)NAME} [(should|must|can|could) ]falls?[ down| from (the sky|above)],? (and|but) [(i|you) ](dont|cant|must not|mustnt|shouldnt|have to|must|should) (catch|touch|eat|dodge|avoid)[ (it|them)]$':
    'add $1 that falls on me',
  '^[(sometimes|and then) ][(make|let|can|could) ]{[(an?|some|more) ](?!(i|you|he|she|it|they|we|\\w+(thing|body|one))\\b)NAME} [(should|must|can|could) ]falls?[ down| from (the sky|above)]$':
    'add $1 that falls down',
  // "and behind it a big robot"
  '^[and ]{(behind|beside|next to|near|under|above|in front of|in|on) (it|him|her|me|them|the NAME)},? [(there (is|are|should be)|i want|put|add) ]{(an?|some|NUMBER) [NAME ]NAME}$':
    'add $2 $1',
  '(?<=\\w (that|which) falls?)$': ' down',
  // "a friend worm"
  '(?<=\\ban? )friend {(?!(an?|the|my|that|who|which|to|for|with|called|named|in|on|at|like|and)\\b)NAME}':
    '$1 friend',
  '[an? ][whole |big ](army|herd|flock|swarm|pack|crowd) of (?=\\w)': 'many ',
  // Where something stands, the game decides.
  '(?<=^(add|put|i want|give me|there should be|an?|some|more) [\\w+ ][\\w+ ]\\w+) (somewhere|here and there|all over the place|every (once in a while|now and then))(?=$| (where|to|so|for) )':
    '',
  '^the (game|race|level|maze) (needs|should have|must have) (?=(an?|more|some|\\d+) \\w)':
    'i want ',
  '^[(no|oh|but) ]wait,? (?=(make|add|give|put|can|i|the|no)\\b)': '',
  '^(make|do|have) it [so ][that ](i|we) [(always|can|could) ]win': 'let me win',
  '^[(that|it) is ][way ]too much$': 'less',
  // Those that are there are to stay.
  '^it {rain|snow}s,? (?=\\w)': 'it is $1ing ',
  '^(remove|delete|take[ (out|away)]) [all ][the ]{NAME}[ (out|away)],? but (leave|keep) {NUMBER}$':
    'only $2 $1',
  '^[(make|let|tell|can|could|i want) ]{the NAME|they|them|him|her} [(should|must|to) ]stop (chas|follow|hunt|attack|bit|hurt|catch)ing (me|us)$':
    '$1 shouldnt chase me',
  '^[(make|let|i want|can|could) ][the ]{snow|rain} [(should|must|to|can) ](fall|come|drop)s?( (down|hard|really|from|the|sky|now|everywhere))*$':
    'make it $1',
  '^the (background|place|scene) (is|should be|could be) [(in|at|on) ][(the|an?) ]{WORLD}$':
    'make it $1',
  '^{they|the \\w+} shouldnt ((eat|steal) [all ](my|the)|take [all ]my) \\w+$':
    '$1 shouldnt hurt me',
  // "his tractor is called Freddy", where he drives it
  '^(his|her) (?=(?!name)\\w+ is (called|named) \\w+$)': 'the ',
  '^[the ]{winter|summer|spring|autumn|night|snow|rain} should (come|start|begin)[ (now|soon|early)]$':
    'make it $1',
  '^{they|the \\w+} shouldnt hurt [me ][(so|that|too) ]much$': 'easier',
  // "delete the lions they eat me": why they go is told.
  '(?<=^(delete|remove|take (out|away)|get rid of|no) .*\\w) they [(always|keep|all) ](eat|bite|hurt|sting|kill|scare|attack|chase|catch|get)(ing)? me$':
    '',
  // "they must not hurt me, just walk around": whoever is nice walks along.
  '^(can |could )?{they|the NAME} [should ][only ][(walk|fly|swim|run|stand|move|play|sleep|sit)[ (around|there|here)] and ]not (?=(hurt|bite|attack|eat|kill|touch|chase) (me|us|him|her)\\b)':
    '$1 shouldnt ',
  '(must not|(are|is)nt allowed to|isnt supposed to|arent supposed to) (?=(hurt|bite|attack|eat|kill|touch|chase) (me|us|him|her)\\b)':
    'shouldnt ',
  '(?<=^(they|he|she|the \\w+) shouldnt \\w+ (me|us|him|her)),? [(but|and) ][(they|he|she) should ][only ](walk|fly|swim|run|stand|move|look|play|sit)\\b.*$':
    '',
  // "make the tigers stop" wants them to stand still, and the music is to go.
  '^[(make|let|tell|can) ]{the (?!rain|snow|music|song|fog|storm|thunder|wind|fire|time|clock|noise|sound|game)NAME|them|they|him|her} [(should|must|can|to) ](stop[ moving]|stand still|not move|freeze)$':
    'make $1 slower, stand still',
  '^i dont want {him|her|them}$': 'remove $1',
  'no {NAME} (chas|hunt|attack)ing[ (me|us|people)]': 'the $1 shouldnt chase me',
  '^[no ][stop ][(that is|those are) ]enough {NAME}$': 'i want the $1',
  '{them|the \\w+s} (both|all) (?=(COLOR|GRADE)\\b)': '$1 ',
  '{should|must|can} (both|all) be (?=(COLOR|bigger|smaller)\\b)': '$1 be ',
  '(?<=^[make ])both (?=[should be |are ](COLOR|COMPARED)$)': 'them ',
  '^(it|that) is TOO high,? [and |so ](?=i cant )': '',
  '{it|he|she|they|am|is|are} still (?=(TOO |GRADE\\b))': '$1 ',
  '^dont (let|make) {(the|my) NAME|them|him|her} (?=NAME (me|us|her|him)\\b)': '$1 shouldnt ',
  '^no,? (?=((that|this|it|he|she) is|they are|not (so|too|that|an?)) |COMPARED$|less$|fewer$|(two|three|four|five|\\d+) \\w)':
    '',
  '^[no,? ](not|i (dont|didnt) (want|mean|say)) (that|this|it)[ one],? (?=i (said|want|meant?) )':
    '',
  '(i|we) would [really |also ](love|like)( to have|(?= (the|my|all|an?|some|more|him|her|it|them|everything)\\b))':
    'i want',
  '^why cant (i|we)': 'i want to',
  '^why (is|are) there TOO (few|little) ': 'more ',
  '^why (is|are) there TOO (many|much) ': 'less ',
  // "why isnt the fox pink", "why dont i have a sword", "why is there no snow"
  '^why (isnt|arent) {it|he|she|they|(the|my) NAME} (?=\\w)': '$1 should be ',
  '^why dont i have (?=\\w)': 'give me ',
  '^why (dont|doesnt) {he|she|they|(the|my) NAME} have (?=\\w)': '$1 should have ',
  '^why (is|are) there no (?=\\w)': 'i want ',
  // "its a brown dog not a black one"
  '(?<=\\b(COLOR) \\w+),? [(and|but) ]not an? COLOR one$': '',
  // "its a red car not green"
  '(?<=\\b(COLOR) (?!(and|or)\\b)\\w+),? [(and|but) ]not COLOR$': '',
  ' any ?more| at all$| at all(?=,)': '',
  '(?<=\\bskins) (that|which|to|where|like|you|i) .*': '',
  '^do it (?=(in|on|at|under) )': '',
  '{at night|in the (dark|rain|snow)} (?=(in|on) (an?|the) )': '$1, ',
  ' at night with (?!.*\\b(moon|stars?)\\b)(?=\\w)': ', make it night, with ',
  'be able to ': '',
  '^[(actually|no|ok|now) ](bring|put|turn|switch|play|i want|(can|could) (i|we) have) [(the|my) ]music( back| on| again)+(?=[,? but .*]$)':
    'add music',
  '^(that|this|it) is an? (hard|difficult) (word|sums?|question|task|one|level|game)$': 'easier',
  '^[can you |could you ](take|remove|get rid of) some[ of (them|those|these)][ (away|out)]$':
    'fewer',
  '^(can|could|should) {they|he|she} (skate|swim|run|walk|jump|dance|play) with (me|us)$':
    '$1 should come with me',
  '^there (is|are) (hardly|barely|almost not) any[ left]$': 'more of them',
  '^[can you |could you ](make|do) it so [that ]i can ': 'let me ',
  '(make|let) {[the ](rain|snow|music|fog|storm|thunder|timer|clock)} stop$': 'stop $1',
  '[a |some |more ]jump[s|ing][ |-](boost[er]s?|power[ ups?])(?! pads?)': 'higher jumps',
  '^i want [all ]{(the|my) NAME} in (different|many|all) colou?rs?$': 'make $1 different colours',
  '^{\\w+s} in (different|many|all) [the ]colou?rs$': 'make the $1 different colours',
  '(?<=\\w) (?=in (every|all|different|many) [the ]colou?rs?$)': ', ',
  // Behind "the ghost hit me" may follow "make him slower": then that is the wish.
  '^(he|she|it|they|[(the|an?|NUMBER) ][NAME ](?!(should|must|can|could|will|would|do|does|did|wo|ca|that|who)(nt)?\\b)NAME|.* and) [always |still ]((kill|catch|swallow|burn|eat|get|bite|hurt|hit|pinch|sting|scratch|poke|push|touch)(s|es|ed)?|got|caught|found|bit|ate|stung) me[ (ouch|ow|again|whole|(on|in) (the|my) NAME|from [the ]NAME)](?!.*\\w)':
    'easier',
  // "can i pet the dog" wants no pet dog.
  '(?<=\\b(i|we|me|us|to) )pet (?=(the|my) )': 'stroke ',
  // "can i make friends with the dog", who chases me
  '^(can (i|we)|(i|we) want to|let me) (make|be|become) friends with {the NAME}$': 'make $1 nice',
  '^(they|the \\w+) .* and [they |he |she |it ](always|keeps?) (kill|catch|eat|get|bite|hurt|hit|find)(s|es|ing)? me$':
    'easier',
  '^{make it|(it|this|the game) (isnt|is TOO)} {((more|less|so|very|really|that) )*}dangerous':
    '$1 $2hard',
  '^(make|put) it (at|in the) (?=(night|dark)$)': 'make it ',
  '(?<=\\w)(?<! be) (in (the|my) game|like (mine|ours))$': '',
  '(?<=\\b(it|game) [(to|should) ])(last(ed|s)?|go(es)? on|takes?|took) (?=longer$)': 'be ',
  '{harder|easier} to (get|catch|beat|win|play|reach|do)[ (it|them)]$': '$1',
  // "a monster girlfriend", where one is a monster
  '(?<=\\ban? )NAME (?=(girl|boy)friend$)': '',
  // "he is lonely give him a brother"
  '^(i am|he is|she is) [so |very ](lonely|alone),? [so |and ](?=(give|add) )': '',
  '^{an? NAME[ NAME]} would be [so |really ](cool|nice|great|fun|awesome|good|cute|funny|scary)$':
    'add $1',
  '(?<=\\b(an?|more|some|\\d+) (NAME )?NAME) (there|in (it|here|there|the NAME))(?= (that|who|which) )':
    '',
  'best (?=friends?\\b)': '',
  '(?<=^i want my [\\w+ ]\\w+) (in it|to help me)$': '',
  // "i have a dog" may tell of the one at home.
  '(make|do) it so [that ](i|we|he|she) (have|has|get|gets|own|owns) (?=an? )': 'i want ',
  '{is|are}nt (bad|evil|mean|dangerous)': '$1 nice',
  '^i dont want {(the|my) NAME|them|him|her|it} to be (bad|evil|mean|scary|dangerous|angry|wild)$':
    'make $1 nice',
  // Whoever chases somebody does so when he is near.
  '(?<=^(the|an?) .* (me|you|us|him|her)) (when|if) (i|you|he|she|we|they) (gets?|comes?|goe?s?|is|are|am) [too |very |really ](close|near)[ to (it|him|her|them)]$':
    '',
  '^{(an? |\\b)NAME (?!(should|must|can|is|are)\\b)NAME[ NAME]} (when|if) (i|you|he|she|we) (comes?|arrives?|(get|go|walk)s? (there|by|past|in|close|near))$':
    '$1',
  // "there are snakes watch out"
  '(?<=^[and ]there (is|are) \\w.*),? [so |you (must|have to) ](watch out|look out|be careful|beware)$':
    ' to avoid',
  // What somebody does whom one touches, and who touches one
  '^(if|when|every time) (i|you|we|he|she) (touch|hit|(run|walk|bump) into|meet)(es|s)? {(the |an? )NAME},? [then ](i|you|we|he|she|it) (lose|die|(is|are|am) (dead|out))s?\\b.*':
    'watch out for $1',
  '^(if|when|every time) {[the |an? ]NAME} (touch|catch|bite|hit|get|eat|sting)(es|s)? (me|you|us|him|her|it),? [then ](i|you|we|he|she|it) (lose|die|(is|are|am) (dead|out))s?\\b.*':
    'watch out for $1',
  '{(the |an? |\\b)NAME (should|must|can) (hurt|bite|sting|kill|attack) (me|you|us|him|her|it)} (when|if) (i|you|we|he|she|it|they) (touch|hit|catch|get)(es|s)? (them|him|her|it|me|you|us)$':
    '$1',
  '(super duper|super mega|mega super)': 'super',
  '^all (?=(should|must|have to) be )': 'everything ',
  '^[(can|could) ]everything [be ][(a (bit|little)|much|way) ]{bigger|smaller}(?=$| so )':
    'make everything $1',
  '^[(add|put|make|i want|i need|there (is|are)) ](no|more|some|not enough) NAME (to|(i|you) can) (stand|land|walk|step) on$':
    'more platforms',
  '^make {(the|my) NAME} (less|not so) COLOR$': 'change the colour of $1',
  // "i dont like the red cape make it blue"
  '^i (dont like|hate) (the|my|his|her) [COLOR ]{NAME},? [(and|so|but) ](make it|(can|could) it be|i want it[ to be]|it should be) {COLOR}$':
    'make the $1 $2',
  // Of fish that one catches "they are too fast" is said, and not of whoever hunts.
  '^(i|we|he|she) (cant|never) (catch|get|reach) {the NAME},? they are TOO (fast|quick)$':
    '$1 are too fast',
  '^it would be (cool|nice|good|great|better|fun|awesome) if (i|we) had (?=NUMBER )': 'i want ',
  '^[(put|add|i want|make) ]snow (everywhere|(on|over) (everything|the (trees|ground|hills|grass)))$':
    'cover everything with snow',
  // "a timer with 2 minutes would be good"
  '^{an? [NAME ]NAME (with|of|for) .+} would be [(so|really|very|much) ](cool|nice|great|fun|awesome|good|better)$':
    'add $1',
  // "make it wider the tunnel"
  '^make it {GRADE|COLOR} {(the|my) NAME}$': 'make $2 $1',
  '^(make it|can it be|it should be) {(?!COLOR\\b)NAME} and not {NAME}$': 'change the $2 to $1',
  '^{(the|my) NAME} (shouldnt|mustnt|isnt supposed to) be {COLOR}$|^i dont want {(the|my) NAME} to be COLOR\\b.*$':
    'change the colour of $1$3',
  // "make it go that fast that i fly"
  '^(make|can|could|let|i want) {it|me|him|her|them|(the|my) NAME} [to ](go|be|run|drive|fly|move|swim) (that|this|so) {GRADE}[ (that|as|so) .*]$':
    'make $1 $2',
  '^[(can|could) (you|we) ]slow everything down[ a (little|lot)]': 'make everything slower',
  '^[(can|could) (you|we) ]speed everything up[ a (little|lot)]': 'make everything faster',
  // "snakes should be in the jungle": there are none yet.
  '^{\\w+s} should be (in|on|at|under) the WORLD$': 'there are $1',
  '(?<=\\b(nice|good|friendly|kind)),? (they|he|she|it) (dont|doesnt|wont|cant) NAME[ (me|you|us|anyone|anybody)]$':
    '',
  // "bananas should be red": those that are there
  '^{(?!(it|he|she|they|i|we|you|that|this|there|who|what|(every|some|no)(one|body|thing)) )NAME} (?=(gets|needs|wants|should|must) )':
    'the $1 ',
  '^.*\\bwrong (animal|hero|character|person),? [i (said|meant|wanted?) ][an? |the ]{NAME}$':
    'i want to be a $1',
  '^(this is|i (drew|made|have)) (my|an?|the) {NAME}.* (make (him|her|it)|i want (him|her|it) to be|(he|she|it) (should|must|can) be) (the (player|hero|main character)|me)$':
    'i want to be a $1',
  '^[i (meant|said|mean) ]{(an?|the) NAME} (should|must) be (the (player|hero|main character)|me)$':
    'i want to be $1',
  '^make {(an?|the) NAME} (the (player|hero|main character)|me)$': 'i want to be $1',
  '^not an? {NAME} an? {NAME}$': 'not a $1, a $2',
  // "he is not a shark he is a whale"
  '^[no,? ](he|she|it) isnt an? NAME,? [but ]{(he|she|it) is an? NAME}$': '$1',
  // "birds that want to eat me", "add a bird and it eats me"
  '(?<=\\w) (that|who|which) (wants?|tries|try) to {eat|catch|bite|hunt|chase|kill|attack|get} ':
    ' that $1 ',
  '(?<=\\b(an?|add|some|more) [NAME ]NAME) and (he|she|it|they) {eat|catch|bite|hunt|chase|kill|attack|get}(s|es)? (?=(me|us)$)':
    ' that $1 ',
  '^make {[the ]NAME} and {[the ]NAME} {NAME}$': 'make $1 $3, make $2 $3',
  '^(turn|change) everything [in]to {COLOR}$': 'make everything $1',
  // "the bad guys they are too fast"
  '^{(the|my|all) NAME|baddies?} (they|he|she) (?=(is|are|keeps?|always|kills?|\\w+s?) )': '$1 ',

  // "he should not grow", "when he eats he should get bigger", "make him grow"
  [`^.*\\b(shouldnt|mustnt|doesnt|dont|cant|never|stop)[ (make|let|making|letting|want)][ ${HIM}][ to] (${GROWS}|growing)\\b.*$`]:
    'remove growing',
  [`^(?!.* \\d)(?=.*\\b((eat|collect|catch|find|pick|take)(s|es|ing)?|gets? an?|grows?$)\\b).*?\\b${HIM} [(want|wants|should|must|can|have|needs) ][to ]${GROWS}\\b.*$`]:
    'give $1 growing',
  '^[let me |i want to |can i |he should |make (it|him|her|me) ]eat [the |all the ](enemies|baddies|monsters|others)$':
    'add growing',

  '^[(could|can) it be ](nothing|(without|not) anything) [TOO ](dangerous|scary|evil)[ in it]$|^(no|without) scary (stuff|things?)$':
    'no enemies',
  // "without anything that can hurt her"
  '^(without (anything|anyone|anybody|things)|nothing|nobody|no one) [(that|who) ][(can|could|should|will) ](hurt|harm|kill|attack|chase|scare)s? (me|us|him|her|them|you)$':
    'no enemies',

  // Who it is that comes
  '^(i|he|she) ((am|is) [all |so ](alone|lonely)|(dont|doesnt) want to be [all ](alone|lonely))$':
    'add a friend',
  '^[i want ]{my (?!friends? (should|must|have|wants?|would)\\b)[NAME ]NAME} (should|must|have to|wants? to|would like to|to) be in (it|the game|this)(?=$| (and|too|he|she)\\b)':
    'add $1',
  '^[the ]{trees|bushes|flowers|plants|clouds|houses} are [(always|all) ]in (the|my) way$':
    'fewer $1',
  '^my friend (comes|joins|is coming)[ along](?=$|,| (and|but) )': 'add a friend',
  '{COMPARED|longer|shorter},? [but |and ]not (COMPARED|longer|shorter)$': '$1',
  '(?<=\\w )((that|who|which) is (called|named)|whose name is|with the name) (?=\\w)': 'called ',
  '{(the|my|all) NAME} should only be (?=(GRADE|COLOR)$)': '$1 should be ',
  // "no trolls just dragons": that only some are wanted is not heard any more.
  '^{no (?!\\w+(ou|s)s )\\w+s} (?=\\w+s$)': '$1, ',
  'but dont let (it|him|her|them) (?=(hurt|chase|catch|eat|kill|attack|bite|scare) )':
    'that doesnt ',
  // "a snake but not a scary one" takes none away.
  'but not an? (scary|mean|bad|evil|angry|dangerous) one$': 'but a nice one',
  '^add my (friend|pet|buddy) the (?=NAME$)': 'add my ',
  '^{(can|could) my .+} be (there|here|in (it|the NAME))$': '$1 come',
  '{an? NAME} (as|for|that is|who is|and make (it|him|her)) (the|an?|my) [NAME ]boss': '$1 boss',
  '^the (last|first|biggest) {(?!one\\b)NAME} (is|should be) (giant|huge|big|bigger|[the |a ]boss)$':
    'add a $1 boss',
  'against another {NAME}$': 'against a $1',
  'boss (fight|battle|level)s?': 'boss',
  '{an? [NAME ]}boss {NAME}(?=$| (that|who|which|with) )': '$1$2 boss',
  // "a cat that is really big" is another one.
  '(?<=\\ban? [NAME ]NAME (that|who) is [\\w+ ]\\w+) and (has|wears) ': ', give it ',
  '{an?} {[NAME ]NAME} (that|who|which) is [(very|really|so|super) ]{big|huge|giant|small|little|tiny|COLOR} and [(very|really|so|super) ]{big|huge|giant|small|little|tiny|fast|slow|COLOR}$':
    '$1 $3 $4 $2',
  '{an?|some|more|\\d+} {[NAME ]NAME} (that|who|which) (is|are) ((very|really|so|super|quite) )*{big|huge|giant|small|little|tiny|fast|slow|COLOR}(?=$|,)':
    '$1 $3 $2',
  '^(when|after|if) .* {an? [NAME ]boss}[ NAME]$': 'add $1',
  '(i want to|let me|can i) (fight|beat|defeat) (?=an? (NAME )?boss\\b)': 'add ',
  '(?<=\\b(boss|end)) [(that|who|which) ][WHO |you ](have to|can|must) (fight|beat|defeat|kill)[ him| her| it]':
    '',
  '{an? (friend|pet|buddy|companion|helper)},? (like|such as|[and ](it|he|she) (is|should be)) (?=an? )':
    '$1, ',

  // "a friend called Bella" is no dog, as other friends are.
  '{an?|my|another}[ (new|best|little)] friend(?= (called|named) NAME)': '$1 nice kid',
  '{an?|my|another}[ (new|little)] pet(?= (called|named) NAME)': '$1 companion',

  // Two wishes without any sign between them
  '{\\d+ NAME} (?=\\d+ NAME)': '$1, ',
  // "save 8 people in 2 minutes"
  '(?<=\\d+ NAME) (in|within) (?=NUMBER (minute|second)s?$)': ', ',
  // "two dragons one red one black"
  '{(two|2) }{NAME},? one {COLOR},? [and ]one {COLOR}$': '$1$2, make the $2 $3 and $4',
  '{one COLOR} (?=one COLOR)': '$1, ',
  '{no NAME} (?=(no|only) \\w)': '$1, ',
  '{COMPARED} (?=(?!\\1)(COMPARED|better)\\b)': '$1, ',
  '^{((make|turn) it|(can|could) it be|it should be) .+} against (?!(my|the|me)\\b)':
    '$1, turn the enemies into ',
  // "race on the moon against aliens"
  '{(in|on|at) [the |a ]NAME} against (?!(my|the|me)\\b)': '$1, add ',

  // What those leave who are beaten
  [`(when|if|every time|each time) (i|you|we) ${BEAT}( NAME)*? (i|you|we|they|it) [(should|can|will) ](get|earn|win|drop|leave|give)s?[ (some|an?|more|me|you)] ${LOOT}`]:
    'turn the loot into $1',
  [`(i want|give me|get|[i |you |we ][should |can ]get|add|earn) [(some|an?|more) ]${LOOT} (when|if|for|every time|each time|from) [(i|you|we) ]${BEAT}[ing][ (the|an?|all|them)][ NAME]`]:
    'turn the loot into $1',
  [`[make |let ][the |all ]NAME [(should|can|must|could|to) ](drop|leave)s? [(some|an?|more) ]${LOOT}`]:
    'turn the loot into $1',

  // "one of them should be a vampire"
  '^{one|two|some} of (them|the NAME) (is|are|should be|can be|could be|must be) {an? [NAME ]NAME|\\w+s}$':
    'add $1 $2',
  '^{make (everything|it|the game)} (happen|take place) (?=(in|on|at|under) )': '$1 ',

  '^(i want to|can i|let me) (be|go|play|walk|run)[ alone| by myself] without {(the|my) NAME}$':
    'remove $1',
  '^[(can|could) you ](make|do|have) it [so ][that |where ]there (is|are) no (?=\\w)': 'no ',

  // "make the washing machine the bad guy"
  '^make (the|an?) {NAME[ NAME]} (the|an?) (baddie|enemy|villain)$':
    'there should be a $1 who chases me',
  '^there (is|are) only one kind of {NAME}$': 'all $1 look the same',
  '^(put|paint|make|turn) {(the|my) NAME} [in[to] ]the colou?rs of the rainbow$':
    'make $1 rainbow coloured',
  '(?<=^(i want|add|give me|there should be) .*\\w) to$': '',

  '^i (dont (want|like)|hate) [the ]{NAME},? {NAME} are (better|nicer|cooler)$':
    'turn the $1 into $2',
  '^[make ]{the NAME} (should be|is) a baby$': 'make $1 smaller',
  '^[(can|could) (we|i) |i want to ]play [it |this ]at {night|sunset}$': 'make it $1',
  '^make the {NAME} (less|fewer)$': 'less $1',

  // "add his wolf family"
  '^{add|i want|there should be} (an?|his|her|my|the) [whole ]{NAME} family$': '$1 some $2s',

  // "there is a shark i dont like it": nobody asks for one.
  '^there (is|are) [(an?|some|the|these|so many) ]{[NAME ]NAME}(,|\\.|!| )+(and |but |so )?(i (dont (like|want|need)|hate) (it|them|him|her|that)|(take|remove|delete|get rid of) (it|them|him|her)[ (away|out)])$':
    'remove the $1',
  // "no cats, make dogs"; "can you use pears and not apples"
  '^(no|not|i dont want|dont have) [the |any ]{\\w+s},? (make|do|use|have|put|take) {\\w+s}$':
    'no $1, i want $2',
  '^[(can|could) (you|we) ](use|have|take) {\\w+s} and not {NAME}$': 'turn the $2 into $1',
  // "can teachers be the zombies"
  '^(can|could|make|let) {(?!the\\b)\\w+s} [be ]the {\\w+s}$': 'turn the $2 into $1',
  '^[and ]an? {COLOR} one,? and an? {COLOR} one$': 'one $1 and one $2',
  '^(put|add) {an? [NAME ]NAME} in (that|which) ': 'add $1 that ',

  // "some of the cows should be sheep"
  '^[(can|could) you ][make |can |could |let ]{NUMBER} of (the|my) {\\w+s} [(should|must|can) ][be ]{\\w+s|sheep|fish|mice}$':
    'turn $1 $2 into $3',
  '^[(can|could) you ][make |can |could |let ](half|some) of (the|my) {\\w+s} [(should|must|can) ][be ]{\\w+s|sheep|fish|mice}$':
    'turn half the $1 into $2',
  // "i want them to steal my food"
  '^i want them to (?=(steal|eat|catch|guard|bite|scare) )': 'they should ',
  ' this time$': '',
  '(?<=^(the|my|make|let|can) .*)go (somewhere else|far away|to another place)$': 'go away',
  // Why it is to be so: "only 5 carrots, she is little"
  '(?<=\\w),? (she|he) is (little|small|young|a baby|a kid)$': '',
  '^(can|could) (we|i) (try|play|do) (it|this) with ': 'i want ',
  'some(body|one) (that|who) (?=(helps?|protects?|follows?|plays? with) (me|us|him|her)\\b)':
    'a friend who ',
  '^instead of [(the|those|these) ]{\\w+s},? (some |a few )?{\\w+s}(?=$| (that|who) )':
    'add $2 instead of the $1',

  // "i dont want to catch pancakes, pizza"
  '^i (dont (want|like)|hate) to (catch|collect|eat|find|pick|pick up|look for|search for) [the |any ]{\\w+s},? (?=\\w)':
    'no $1, ',

  // How many
  '(way|much|even) (?=more \\w+$)(?!more (GRADE|fun)\\b)': '',
  '^[no,? ]not NUMBER,? [but ](?=NUMBER\\b)': '',
  // "not that friend a bunny"
  '^[no,? ]not (that|this) NAME,? [but ](?=an? NAME$)': 'no ',
  '^[no,? ]not \\d+ {NAME},? [but ]{\\d+}$': '$2 $1',
  '^[(i want|there should be|(can|could) there be) ](0|zero) (?=\\w+s$)': 'no ',
  '^[(can|could) (we|i) ]play without [(the|any) ](?=\\w+s$)': 'no ',
  '^(kick|throw|get|send) {[all ]the NAME} out$': 'remove $1',
  '^(make|be|become) friends with {(the|my) NAME}$|^i want {(the|my) NAME} to (like|love) (me|us)$':
    'make $1$2 nice',
  '^dont (make|add|put) (so|too|that) many ': 'less ',
  // "i dont want to be slow", "i hate how fast the bears are"
  '^i (dont want to be|hate being|dont like being) [(TOO|that|this) ]{GRADE}$': 'i too $1',
  '^i (dont like|hate) how {GRADE} {he|she|it|they|(the|my) NAME} (is|are)$': '$2 is too $1',
  '^i (dont like|hate) [(that|when|how) ]{(the|my) NAME} (being|is|are) COLOR$':
    'change the colour of $1',
  '^(can|could) it not be {night|dark|day}$': 'dont make it $1',
  '^(can|could) {(the|my) NAME} not be COLOR$': 'change the colour of $1',
  '^(can|could) (i|we) not have [(the|any) ]': 'no ',
  '^(can|could) {(the|my) NAME|he|she|it|they} not (?=\\w)': '$1 shouldnt ',
  '^there (should|can|must) (only|just) be (?=\\w)': 'only ',
  '^make there be (?=NUMBER\\b)': '',
  '^(change|set|make) the number of {\\w+s} (to|be) {NUMBER}$': '$2 $1',
  '^there (is|are) {\\w+s} everywhere,? (it|that|this) is TOO (much|many)$': 'less $1',
  // "bears but smaller"
  '^{\\w+s} but {COMPARED}$': '$2 $1',
  '^shrink {(the|my|all) \\w+|him|her|it|them|me}$': 'make $1 smaller',
  '^an? {WORLD} world$': 'make it $1',
  '^dont (make|paint|turn) ((the|my) NAME|him|her|it|them|me) COLOR,? [(but|and) ](?=(make|paint|turn) )':
    '',
  // "dont let the bears run so fast"
  '^dont (let|make) {(the|my) NAME|them|him|her|it} (run|go|be|move|drive|fly|swim) TOO (?=GRADE$)':
    '$1 is too ',
  '^(switch|go|change) [it ]to (?=(night|day)(time|)$)': 'make it ',
  'in the middle of the night$': 'night',
  '^[.* ]{NUMBER} (is|are|would be) enough$': '$1',
  '^\\d+ {NAME} (is|are) TOO (many|much|long),? [(do|make it|put|only) ]{NUMBER}[ (is|are) (enough|ok|fine)]$':
    '$2 $1',
  '^[.* ]TOO (many|few|much|little),? [(do|make it|put|only) ]{NUMBER[ NAME]}$': '$1',
  '{COMPARED} than (that|this|it|before)$': '$1',
  // "make the sky pink", and then "the same with the ground"
  '^[do ]the same (with|for|to) {(the|my) NAME}$': '$1',
  // "take the sharks away", and then "one shark is ok"
  '^{NUMBER[ NAME]} (is|are)[ (fine|good|better|best|cool|alright|all right|allowed)]$': '$1',
  '(?<=^|, ){NUMBER [NAME ]NAME} would be [more ](enough|fine|ok|perfect|cool|nice|great|fun|good|funny|better|cooler|nicer|funnier|harder|easier)$':
    '$1',
  '^(NUMBER|that|those) (is|are) ([way ]too (much|many|long)|[quite |so ](an? lot|many|much))$':
    'less',
  '^NUMBER (is|are) [way ]too (little|few|short)$': 'more',
  '^[no,? ](that|it|those|they) (is|are|was|were) TOO (much|many),? (?=[only |make it |i want ]\\d)':
    '',
  '^there (is|are) only NUMBER {NAME},? [(but|and) ](i|we) (want|need) (more|many|a lot|lots)[ (of them|NAME)]$':
    'more $1',
  '^(i|we|he|she) [can ]only (find|see|found|saw|got|gets?|catch|caught)(es|s)? NUMBER {(?!(hearts?|lives|life|minutes?|seconds?)\\b)NAME}[ and .*]$':
    'more $1',
  // "i dont need that many hearts 3 is ok"
  '^.*\\b(need|want|many|much|too) .*?{\\w+s},? {NUMBER} (is|are)[ (enough|fine|good)]$': '$2 $1',
  '^\\d+ (is|are) TOO NAME,? [i want |but ](do|make it|make|take|only) {\\d+}$': 'make it $1',
  '[i want to |let me |can i ](deliver|sell|serve|cook|bake) {NAME} instead$': 'only $1',
  '^(no|not) more than {NAME} {NAME}$': 'only $1 $2',
  '^{NUMBER} {NAME} only$': 'only $1 $2',
  '^{\\w+s} only$': 'only $1',
  '^(leave|keep|i|make|have) only (?!(jump|run|walk|play|have)\\b)[want |need ][to have ]': 'only ',
  '(delete|remove) [all ][the ]{NAME},? (except[ for]|(but|and) (keep|leave)) [just |only ]{NUMBER}[ of them]':
    'only $2 $1',
  '^(no more|enough|stop the|i dont want) winter$': 'make it summer',
  '^{remove|delete|take away} the (first|second|third|last) {NAME}$': '$1 1 $2',
  '{an?|another} {NAME},? but an? {COLOR} one$': '$1 $3 $2',
  '(?<=^(add|put|i want|there should be) .*) and (he|she|it) is {slow|fast|big|small|tiny|huge}$':
    ', make it $1',
  '[way |much |even |many ]more {NAME}[ (in|on) the NAME](,|!|\\.)* (like|about|maybe) [an? ]{\\d+|hundred|thousand|ten|twenty|fifty}[ of them]':
    '$2 $1',
  'one of (the|my) (?=\\w)': 'one ',
  '{NUMBER NAME} ([and ]not|instead of) NUMBER': 'only $1',
  '(?<=^.*\\d),? or so$': '',
  // "2 cats, a black one and a white one"
  '{NUMBER NAME},? (one|an?) {COLOR}[ one],?[ and] (one|an?) {COLOR}[ one]$':
    '$1, one $2 and one $3',
  // "put a dog in it. no wait a bunny"
  '^{add|put|i want|give me|bring} (an?|some|NUMBER) [NAME ]NAME[ in[ it]](\\.|,|!| )+(no|wait|sorry)(,| )+(wait,? )?{(an?|some|NUMBER) [NAME ]NAME}$':
    '$1 $2',
  // "one more fox at the end thats really big"
  '{an?|another|one more} {NAME} at the end (that|who) is ((very|really|so|super) )*{big|huge|giant}$':
    '$1 $3 $2 at the end',
  // In a maze one finds them all before.
  '(?<=\\w) (before|until) the [NAME ](door|gate|exit) opens$': '',
  '{NAME} (slices?|pieces?)': '$1',
  '(?<!\\b(how|what) )(like|about|maybe|around|exactly|at least) (?=\\d)': '',
  // "i have only one life i want 9"
  '(?<=^|, )(i|we) (have only|only have|have) NUMBER {NAME}[ left],? [(and|but) ]((i|we) (want|need)|give me|make it) {NUMBER}$':
    '$2 $1',
  '(?<=\\d \\w+),? [(and|but) ]not more$': '',
  '(?<=\\b(friends?|enem(y|ies)|nice|good|bad|evil)),? [and ]not [(my|an?|the|so) ](friends?|enem(y|ies)|nice|good|bad|evil|mean)$':
    '',
  ' for a (while|moment)$': '',
  // "can she fly for a little bit"
  '(?<=^(can|could|let|make|i want) .*) for$': '',
  // In "i want a castle underwater" only the castle is new.
  '(?<=^(i want|add|put|build|make|there should be) an? [NAME ](castle|palace|house|tower|city|bridge)) underwater$':
    ', make it underwater',
  '(?<=\\b(that|who|which)) (nearly|almost|always|sometimes) (?=\\w+ (me|us|him|her)\\b)': ' ',
  // "less knights, like 4"
  '^[i want |i need |add |put ](less|fewer|more|not so many|not that many) {NAME}[ ]?,? [(only|just) ]{NUMBER}$':
    '$2 $1',
  // "many carrots, not just one"
  '(?<=\\b(many|more) \\w+),? [and ]not [only ](one|1)$': '',
  '^(i want to|can i|let me) (shoot|fire) (torpedo[e]s|rockets|missiles)$': 'give me a cannon',
  '(?<=\\b(NUMBER|more|last) )(try|tries|chances?|attempts?)': 'hearts',
  '[(it|there) (is|are) ]only NUMBER {NAME},? (that|it|this) (isnt (much|many|long|enough)|is TOO (few|little|short|boring))':
    'more $1',
  // "there are too many little fish, make it 8"
  '^[.* ]TOO (many|much|few|little) [(little|small|big) ]{NAME},? [(do|make it|put|only|i want) ]{\\d+}$':
    '$2 $1',
  '^[[(can|could) you ]make it so [that ]](i (should |want to |)|can i |let me )(start|begin) with (?=\\w)':
    'i want ',
  '^(can|could) (i|we) {sell|serve|cook|bake|help|heal|feed} (?!the\\b)': 'i want to $1 ',
  '(double|twice) the speed': 'much faster',
  'half the speed$': 'much slower',
  'half a minute': '30 seconds',
  '(an?|one) (?=(minute|second)$)': '1 ',
  'hardly any (?=\\w)': 'not enough ',
  '^(take away|remove|take out) (some|a few|a bit of)( of the|) (?=\\w)': 'less ',
  '^(take|remove) (some|a few)[ of the] {NAME} (away|out)$': 'less $1',
  '{\\d+} {NAME} more(?=$|,| and )': '$1 more $2',
  '(infinite|unlimited|endless|infinity) (?=lives|hearts?|health)': '99 ',
  '(infinite|unlimited|endless|infinity) time': 'no timer',
  // "3 laps is boring do 10"
  '^.*\\b\\d+ {NAME}[( only| (is|are|isnt|arent) .*?)],? (do|make it|[but ]i want) {\\d+}$':
    '$2 $1',
  // "there are three cats but i only want two because …", "only one life is mean, give me 5"
  '^[(no|why|but) ][there (is|are) ][only ]NUMBER {NAME}( (is|are|isnt) [\\w+ ]\\w+|(?<=(there|only) .*)),? [(but|and|so) ](i (only )?(want|need)|give me|make it|can i have) {NUMBER}(?=$| because\\b)':
    '$2 $1',
  'full of': 'with many',

  // How it is
  'the whole time': 'all the time',
  // "now its good but a bit slow"
  '^[ok ][now ]{it|this|that|the game|(the|my) NAME} (is|looks) [\\w+ ](good|fine|nice|great|ok|okay|cool|better|fun|cute) but [(still|just) ][(a (bit|little)|kind of|very|so|really|TOO) ]{GRADE}$':
    '$1 is too $2',
  '(?<=\\b(falls?|dies?|loses?|crash|crashes) every time) (i|he|she|it) \\w+$': '',
  '^((everybody|everyone|they all) (is|are)|(they|the others) are all) (?=(faster|quicker|better|stronger) (than|then) (me|us)\\b)':
    'the enemies are ',
  '(?<=\\b(but|and) )weaker\\b': 'slower',
  '(?<= TOO GRADE) and i (dont like|hate) (it|that)$': '',
  '^i (am|was|have) (?!not\\b).*(done|finished|there|through),? (that|it) is (?=TOO GRADE$)':
    'it is ',
  // "its too long my finger hurts"
  '(?<=\\b(too|so) GRADE) (?=(my|i|he|she|they) \\w)': ', ',
  '^[(but|and|now|ok|just) ]a little (?=COMPARED$)': '',
  '(NUMBER|ten|hundred) ?(x|times|percent) (?=more |(hard|eas|fast|slow|bigg|small|high))': 'much ',
  '{GRADE}([ way| much| even| and| very] \\1)+': 'much $1',
  // "he is gigantic, make him small"
  '^(he|she|it|they) (is|are) \\w+,? [so |and ][please ](?=make (him|her|it|them) )': '',
  '^{(the|my) NAME} (is|are) \\w+,? [so |and ][please ]make (him|her|it|them) ': 'make $1 ',
  // "he is as big as a house" is no complaint.
  '(is|are) as {GRADE} as an? NAME$': 'should be $1',
  // "as big as in real life", "as fast as my brother"
  'as {GRADE} as [(in|on|at) ][(an?|the|my|his|her|our) ][\\w+ ]NAME$': '$1',
  '^(that|those) (is|are) (?=[way ]too (many|few) \\w)': '',
  'twice as many (?=\\w)': 'double the ',
  '(twice|NUMBER times) as (?!many\\b){GRADE}[ as (me|him|her|i am|(the|an?) NAME)]': 'much $1',
  '[fast ][(like|at) ][an? ](\\d+|NAME) (mph|kmh|(miles|kilometers|kilometres) (an|per) hour)':
    'faster',
  // But "more like the sky" asks for no more.
  '(?!more ){COLOR|GRADE(?= (like|as) (an?|the) )} (like|as) [an? |the |in ]NAME[ NAME]$': '$1',
  '{an? }{NAME} (that|which|who) is {GRADE}$': '$1$3 $2',
  '{be|am|is|are|make [the ]\\w+} the (?=\\w+est\\b)': '$1 ',
  '{be|is|make it|have|it} (always|forever|all the time) (?=(day|night|snow|rain|sunny|dark|summer|winter))':
    '$1 ',
  '{\\w+er} then (?=(me|us|i|him|her|the|my|it|now|before|that)\\b)': '$1 than ',
  // "the squirrel is brown but i wanted him red", "the zombies are green but they should be more like grey"
  '{(the|my) NAME} (is|are) COLOR,? [(but|and|so) ]((i want[ed]|i would like|make|can you make|can|could) (it|them|him|her|he|she|they)|(it|they|he|she) (should|must)) [[to ]be ][more ][like ](?=COLOR\\b)':
    '$1 should be ',
  '^[no,? ]not (this|that) colou?r,? [but ](?=COLOR$)': '',
  // "not that pink, lighter"
  '^[no,? ]not (that|so|this) COLOR,? [(but|more|make it) ](?=(lighter|darker|brighter)$)': '',
  '(?<=\\bcolou?r .*),? (it|that) is [TOO ]COLOR$': '',
  // "i mean the hero blue, not the sky"
  '{COLOR},? [and ]not (the|my) NAME$': '$1',
  '(out of|made of|from) (?=[pure ](gold|silver)\\b)': '',
  'blonde?': 'yellow',
  // There is one blue, and one pink.
  '(?<=\\w )(dark|darker|light|lighter|bright|brighter|neon|pastel|hot|baby(?= \\w+$)) (?=COLOR\\b)':
    '',

  // Of whom one speaks, why, and when
  // "ghosts? can they be bunnies", "ghosts? i am scared of ghosts"
  '^[the ]{\\w+s}\\?+ {.*}\\b(they|them)\\b': '$2the $1',
  '^[the ]NAME\\?+ (?=\\w)': '',
  '(i am|he is|she is) only \\d+\\b.*': '',
  ' while (i|you|we) (play|walk|run|drive|jump)\\w*': '',
  '(?<=\\w) like in [an? |the |my ][NAME ]NAME$': '',
  '(?<=^(less|more|fewer|make|add|remove|\\d+|.* \\d+) .*) it is TOO (easy|hard)': '',
  // "i cant get up there it is too high" asks for one thing.
  '{i cant (get|reach|jump)( NAME)*?} (it|they|that) (is|are) TOO NAME': '$1',

  '[add |put |write ]my name,? it is {NAME}': 'call me $1',
  '{(the|my) NAME} {.+?},? and (called|named) {NAME}$': '$1 $2, call $1 $3',

  // What it is called
  '^[and ]give {him|her|(the|my) NAME} (a|the) name,? {NAME}$': 'call $1 $2',
  '(?<!(to be|me|i am|play as) [the |an? ])(?<!(an?|another|there is no) )(goalie|goal ?keeper|(?<=the )keeper)':
    'enemy',
  '(goalies|goal ?keepers|keepers|(?<=the )[other ]players|(other|opposing) (team|players)|opponents|rivals)':
    'enemies',
  'the computer (?=(is TOO (good|strong|smart|fast|hard)|(always|never|wins?|cheats?|beats?|should))\\b)':
    'the enemies ',
  'snow ?storms?': 'snow',
  '^{[the |my ]NAME} (go|run|drive|fly|swim|move)s? (crazy fast|like (crazy|mad))$':
    '$1 are too fast',
  'palm[ |-](?=trees?\\b)': '',
  // People wear one colour, which is theirs.
  '^{(the|my) NAME|his|her|my} (suit|clothes|outfit|uniform|robe|fur|skin) (should|must|can) be (?=COLOR$)':
    'make $1 ',
  '(?<=^(make|paint|colou?r|turn) ){(the|my) NAME|his|her|my} (suit|clothes|outfit|uniform|robe|fur|skin)(?= COLOR$)':
    '$1',
  '(?<=^(make|paint|colou?r|turn) )his (?=COLOR$)': 'him ',
  '(?<=^(make|paint|colou?r|turn) )my (?=COLOR$)': 'me ',
  '^give {(?!(me|him|her|us|you|it|them|the|my|all|every\\w*|each|back|more|some)\\b)NAME} (?=an? \\w)':
    'give the $1 ',
  '^{an? }{NAME} in {COLOR}$': '$1$3 $2',
  '(?<=\\b(needs|should have|wants) ){an? }{NAME} in {COLOR}$': '$1$3 $2',
  // "my taxi driver"
  '(my [NAME ]driver|(the|my) (skater|rider|skier|snowboarder|surfer|biker))(?= (should|needs?|is|has|wants|must|can)\\b)':
    'my guy',
  // "my pizza guy"
  '{the|my} (?!(COLOR|GRADE|other|old|last|first|second|evil|police)\\b)NAME {guy|man|girl|boy|lady|dude}(?= (should|needs?|is|has|wants|must|can)\\b)':
    '$1 $2',
  'machine guns?': 'gun',
  '(better|stronger|cooler|super|mega|[more ]powerful) (?=(gun|weapon|sword|laser|bow|cannon|fire)s?\\b)':
    'bigger ',
  '(shiny|sparkl(y|ing)|glitter(y|ing)|glowing|neon) (?=COLOR\\b)': '',
  '^(can|could|should) {an? NAME} be (my|our) (friend|pet)$': 'add $1 who is nice',
  'bows? and arrows?': 'bow',
  '(t-?|tee )shirts?': 'shirt',
  'treasure chests?': 'treasure',
  'water ?slides?': 'slide',
  'swimming pool': 'pool',
  '(black and white|white and black)$': 'white, give it spots',
  '(?<=\\b(be|am)) superhero$': ' a superhero',
  '^instead of [the |an? |my ]{NAME},? (i want|there should be|(can|could) (we|i) have|put|add|use|give me|make) [an? |some ]{NAME}$':
    'add $2 instead of the $1',
  '^instead of [the |an? |my ]NAME,? (?=(i want to|can i|let me|make me) )': '',
  '[a ](rainbow|multi.?colou?r(ed)?|colou?rful) (hair|mane|tail|stripes|fur|colou?rs)':
    'rainbow-colours',
  'dog ?house': 'kennel',
  '(?<=\\bbuy .*) (with|for) (the|my|your) NAME$': '',
  '((i want to|can i|let me) buy )?(hats?|clothes|skins?) shops?': 'shop',
  '(i want to|can i|let me) buy (an? )?(hats?|clothes|skins|things|stuff)': 'add a shop',
  'bouncy castles?': 'trampoline',
  '(jump|bounc\\w+|spring) ?-?pads?': 'trampoline',
  '[(nitro|turbo|super|speed|rocket)( |)](boost[er]s?[ pads?| buttons?]|power(-| |)ups?)':
    'speed-boost',
  'double.jump[s|ing]': 'double-jump',
  '(another|second|2nd|extra) jump': 'double-jump',
  '(race|sports?) cars?': 'car',
  'police cars?': 'policecar',
  '(time limits?|count ?downs?|stop ?watch)': 'timer',
  // "a clock that counts down from 2 minutes"
  '(timer|clock) that (counts|goes|runs|lasts) [down ][(from|for) ](?=NUMBER )': 'timer ',
  '{NUMBER} {minute|second}s? timer': 'timer $1 $2s',
  '(timer|clock) [(is|of|with|for|from|to|at) ]{\\d+}$': 'timer $1 seconds',
  '[thunder and ]lightnings?': 'thunder',
  '[a ]day (and|to) night[ cycle]': 'day-night',
  'night and day[ cycle]': 'day-night',
  [`${SOME}(night|dark),?[ and] (then|later) ${SOME}(morning|day|light|bright)(?! \\w)`]:
    'add day-night',
  [`${SOME}(day|sunny|light|morning),?[ and] (then|later|ends?) ${SOME}(night|dark)(?! \\w)`]:
    'add day-night',
  '{dark|light|bright|day|night} slowly': '$1',
  '^[(make|turn) it [into ]]an? {foggy|misty|rainy|snowy|stormy|sunny|dark} {morning|day|evening|night|WORLD}$':
    'make it $1, make it $2',
  // The night has its stars.
  'the sun (go|goes|should go|is) down,? and [it ]is (night|dark)': 'make it night',
  '{night|dark|black}[time] (with|and there (is|are|should be)) [the |some |many |shiny |bright |a ](stars?|moon)[ and [the |some |many |a ](stars?|moon)][ in the sky]':
    '$1',
  '(?<=\\w)(?<!\\b(dark|bright|light|so i|so we|that|who|which|they)\\b.*)(?<!\\b(it|be|is|sleep|only|me|walk|come|out|them|him|her)) at night$':
    ', make it night',
  '{\\w\\w\\w+}( \\1)+': '$1',
});
