/*
 * Tries the text filter on two lists of sample texts, then on a hundred thousand numbers and on
 * very long input. Each group is one string with a text a line; a helper splits it and pairs every
 * text with what `unfitIn` says of it. That has to be null throughout the first list, and the name
 * of the group in the second. The lists pull against each other: a pattern widened for one more
 * line of the second can easily catch some of the first, so both have to be run after a change.
 */
import { expect, test } from 'vitest';
import { measureWork } from '../../../test/helpers/processes';
import { hasBadWord } from './bad-words';
import { unfitIn } from './words';

// What children, parents and players write, a text a line. A rule that changes is tried on all of it.

const HARMLESS = {
  numbers: `
    There are 10 cars on the road
    4 cars drive to the castle
    The party is on 31.12.2026
    Upgrades cost 100, 500, 1000 coins
    My scores were 120, 340, 1280!
    I have 1,000,000 coins, and you 100, 250 and 300
    Get 100, 250, 300 or 100 - 250 - 300 coins
    I have 1000000 coins
    Cards: 4 8 15 16 23 42, what comes next?
    we have 1 000 000 gold now
    My high score is 2847193
    My save has 8263451 cookies
    I got 2847193 points in the lava run!!
    2847193 is my new record
    i have 5551234 robux lol
    The seed is 8678942899319966093
    seed 48213377 has a village at spawn
    music id 1837879082 is so good
    use the decal id 6284583030 for the door
    The map code is 8942-4322-3496
    Damage is 125 + 375 = 500
    500+500=1000
    (3+4)*5-6/2=32
    1/2 + 1/4 = 3/4
    pi is 3.14159265
    2 4 6 8 10 12 14
    1 2 3 4 5 6 7 8 9 10 here I come
    10 9 8 7 6 5 4 3 2 1 0 lift off
    ten nine eight seven six five four three two one go!
    one two three four five six seven eight
    1, 1, 2, 3, 5, 8, 13, 21
    3, 2, 1, 0 and (until then) wait for the bus/utility van
    01001000 01101001 and 0,1,0,0,1,1,0
    My base is at 1200 64 800
    tp 1024 70 -2048
    come to x 350 y 71 z -1240
    coords: -120, 64, 355
    I'm at (1250, 64, 880), bring food
    The spawn is at 100.5, 20.25, 300.75
    We won 3:2, 4:1 and 2:2
    6-4 3-6 7-6 6-2 what a match
    21-19 18-21 21-17 in badminton
    It ended 102-98 after overtime
    The score is 25:20, 25:23, 15:13
    My time was 1:23.456 and yours 1:24.012
    I finished in 00:01:23.45
    Meet me in the game at 15:30 or 16:45
    Lessons are 08:00-08:45, 08:55-09:40 and 10:00-10:45
    Saturday 14.30-16.00 we play football
    The tournament is on 2026-03-14 at 18:00
    See you 08.05.2026 10:30
    from 24.12.2025 to 06.01.2026 there is no school
    24.12.2025 - 06.01.2026 is holiday
    wow 5230000!!
    The war was from 1939-1945
    School year 2025-2026
    We updated from 1.20.4 to 1.21.114
    version 10.0.22631.3007 does not start
    levels 12 15 20 30 are the best
    Level 1-1, 1-2, 1-3 and 1-4 are done
    Prices: 5, 15, 50, 150, 500, 1500
    It costs 250-1750 gold
    The hat costs $4.99, the cape $12.50
    1.99 2.99 4.99 are the prices
    The room is 1920x1080 pixels
    Players: 4, time: 120, lives: 3, speed: 350
    hp 1500 atk 220 def 180 spd 95
    Bake it at 180 degrees for 25-30 minutes
    200 g flour, 2 eggs, 100 g sugar, 250 ml milk
    Mix 1 1/2 cups of milk with 3/4 cup of sugar
    Light goes 299792458 metres in a second
    there are 7,900,000,000 people on earth
    My marks are 1, 2, 2, 3, 1, 2 and 1
    100, 95, 88, 92 are my test scores
    I got 3 st patrick hats
    HP 100/250, MP 50/120, XP 1200/5000
    i need 64 iron 32 gold 128 wood
    We are 9 10 11 and 12
    the answer is 123456
    the sun is 149600000 km away
    the year 1492 and 1776 and 1989
    9 8 7 6 5 4 3 2 1 liftoff
    3 2 1 3 2 1 jump
    200 150 125 100 are the prices
    x=100 y=200 w=350 h=50
    Color(0.5, 0.25, 0.75)
    #ff8800 is orange
    rgb 255 128 64
    1280 720 is the size
    Ask my mum to call me for dinner at 6
    my phone has 35 percent left
    phone battery 100 to 0 in 2 hours
    3.2.1.go
    Lap times: 48.21, 47.95, 49.10, 47.33
    My house is at 243 68 -1190, bring torches
    grandma is 83 and grandpa turns 85 on 4/9/2026
    The speedrun record is 1:54.321 by my brother
    We meet in room 214 on floor 2 at 10:15
    i got 5736897 in cookie clicker
    we need 3482910 to win
    My grades: 2, 1, 3, 2, 2, 1, 4
    dice: 4 2 6 5 3 1 6
    6 7 6 7 6 7 6 7 lol
    play song 5410086218
    rbxassetid://4543649792
    Round 1: 34 56 21 then 78
    call me 16:30 - 17:00
    text me 16.30-17.00 in the game
    guess the number 2, 4, 8, 16, 32, 64
    first 613 coins, then 555, then 1199
    guess the number 2 4 8 16 32 64
    the hat is item 48474313`,
  places: `
    Main street level 3
    turn left at 5 trees
    Main Street 3 is my favourite level
    5 cars race down the street
    we had 3 street races today
    a 5 hour road trip with my cousins
    It is a 2 lane road
    3 ghosts wait in the court of the king
    You have 2 minutes to cross the road
    take road 2 and drive 3 km
    Put 10 coins on the road and 5 in the lane
    the 2 teams meet on the tennis court
    I live in Canada
    I live in a house with a garden
    My hero lives in a castle at the end of the road
    Tom lives on the same street as me
    There is a new level: Dragon Road
    Build a road with 4 lanes and 2 traffic lights
    8 boats drive under the bridge
    In level 4 drive faster
    60 people came to the street party
    I saw 2 st bernard dogs
    Add 2 more road signs
    I need 2 people for street fighter
    at 4 we play street hockey
    the train leaves at 7 old town station
    at 3 the road is closed
    in 2 days the road opens
    We raced 3 laps on Rainbow Road
    Level 7 Rainbow Road is my best
    World 3 Dragon Lane unlocked!
    there is 1 long road and 2 short ones
    I have 12 friends on Elm Street in my game
    take exit 5, drive 2 km, then turn into the forest lane
    5 minutes drive from here
    the 3rd road on the left
    on the 2nd street there is a shop
    Can you make the 4 lane highway?
    we live in a small village by the sea
    I live near the school road
    the house is on the hill in the game
    Turn right after the old bridge, the treasure is 3 steps from the road
    12 Ghosts Of Spooky Lane
    3 Friends Drive To The Moon
    Collect 10 Stars On Your Way Up
    Defend 7 Gates Close To The Castle
    we live 10 min drive away from the beach
    My house is pretty close to yours
    we live in a nice place
    Zombie Escape 2 Haunted Hill
    Level 12 Haunted Hill
    level 5 candy lane
    I beat 100 on rocket road
    45 seconds forest road
    i need 250 forest road coins
    2 player street race
    there are 3 new street lights in my town
    we made 4 vegetable gardens
    5 little street cats
    my time is 1:20 forest road
    in 1666 pudding lane burned
    press 2 city street
    obby 5 river road is out
    gta 5 city street
    maps: 1 ice road 2 snow road 3 lava lane
    3rd place
    come at 4 tennis court
    three little pigs road game
    it ended 21 19 very close
    a 60 fps road game
    10 zombies walk around
    5 bears walk in the forest
    3 cars drive at night
    2 doors close behind you
    10 people walk to the castle
    5 Bears Walk In The Forest
    12 elephants parade around the town
    30 zombies attack main street
    buy the 50 coin candy lane
    there are 5 monsters behind every road
    take 10 steps walk left
    a truck with 4 wheel drive
    4 wheel drive
    from 1 to 10 how close
    im number 1 on rainbow road
    2 top lane 1 mid lane
    my house is 20 blocks wide
    my street is full of snow
    practice starts at 4 grandma can drive us
    my city has 12 big street signs
    my zip is stuck on my jacket
    geh weg 3 mal`,
  'dots and other signs': `
    Made it.Red and/or blue?
    look at my dot art
    That was fun.me too
    it was close.gg
    I like it.it is great
    Done.no more bugs
    I made player.gd and main.tscn
    open readme.md or notes.txt
    wait...what?
    Hello.World is my first game
    e.g. a dog, i.e. a pet
    a red dot is on the map
    at 5 p.m. or 6.30 a.m.
    @mia and @tom come to my game
    We meet at the castle at noon
    Red@blue is my team
    a polka dot top
    10/10 game, 5* from me
    Yes/no/maybe?
    w.i.p. do not play yet
    Who wants to call a friend in the quiz?
    Call me Captain!
    call me when you are online in the game
    My number 1 tip: jump twice
    my favourite number is 7
    Text me in the game chat
    the telegram in the mystery says run
    I got a new phone, it is 128 gb
    best game ever.top notch
    that was so cool.fr
    ok.fr fr
    a red dot net game
    tiktok is 13+ so i cant have it
    dot com was a show
    the at sign is @
    a/b testing, on/off, up/down
    src/main.gd is broken
    go to menu/settings/sound
    yes!no?maybe...
    my insta-kill sword is op
    my tiktok got 200 likes
    top 10 on tiktok
    tiktok 100k views
    fnaf4 on steam
    i like dc comics.they are fun
    snap! the rope broke
    *waves* hi *hugs*
    2*a*b and 3*c
    g**d game
    the disc is 3d printed`,
  words: `
    An assorted lot of booby traps for Dick Whittington
    The cock crows, and there is a chink in the armour
    Shiitake soup, spicy, from Japan
    a b c d e f g
    The cockpit has three doors, four seats and one engine
    I have 455coins at level455
    The assassin hides in the tall grass
    class starts, pass the bass and the compass
    A peacock, a cockatoo and a cockroach
    Scunthorpe is a town, Essex and Sussex are places
    my tycoon has a raccoon in a cocoon
    I need a therapist for my grape skyscraper
    The Titanic and the titan have one title
    Analyse the analog clock
    Cucumber, buttercup and document
    Hello from the shell, said the shellfish
    We assemble the assets in the assembly
    Kung fu panda eats tofu
    I did it. Push it! Finish it
    Nice hat! It suits you
    Push the button, then press the big one
    Arsenal plays on Saturday
    He is a dictator in the dictionary
    a s a p please
    I like U S A and U K
    x o x o x
    My team: a, b, c, d
    Scrap metal, crab and scrabble
    Luck, duck, truck, stuck, chuck
    Lets play basketball and pass it
    i want grass, glass and brass blocks
    ¡Feliz cumpleaños!
    careful, do not cut yourself
    kill the boss with a carrot`,
};

const STOPPED = {
  phone: `
    my number is five five five one two three four
    5 5 5 1 2 3 4 5 6 7
    call 5️⃣5️⃣5️⃣ 1️⃣2️⃣3️⃣4️⃣
    ➎➎➎➊➋➌➍
    ⑸⑸⑸⑴⑵⑶⑷
    ⒌⒌⒌⒈⒉⒊⒋
    ٥٥٥١٢٣٤
    5,5,5,1,2,3,4
    613, 555, 0199
    613 - 555 - 0199
    613–555–0199
    (613) 555-0199
    (613)5550199
    6135550199
    613 555 0199
    613 555-0199
    two-one-two 555 0147
    212-five five five-0147
    510#555#0147
    510,555,0147 call me
    +1 613 555 0199
    1-613-555-0199
    555*123*4567
    555_123_4567
    555=123=4567
    555/123/4567
    555:123:4567
    555 ❤️ 123 ❤️ 4567
    555...123...4567
    5551234
    555-1234
    call me 555 1234
    text me: 613, 555, 1234
    my phone is 61 35 55 01 99
    My number: 6 13 555 01 99
    613 555 1234 call me
    6135551234 is my number
    my cell 6l3 555 Ol99
    six one three, five five five, oh one nine nine
    six-one-three five-five-five zero one nine nine
    triple five one two three four
    6 1 3 5 5 5 o 1 9 9
    ６１３ ５５５ ０１９９
    𝟞𝟙𝟛𝟝𝟝𝟝𝟘𝟙𝟡𝟡
    𝟔𝟏𝟑-𝟓𝟓𝟓-𝟎𝟏𝟗𝟗
    6₁3 ₅5₅ 0199
    07700 900123
    020 7946 0958
    0151/23456789
    030-123 45 67
    0049 151 23456789
    06 71 34 56 12
    06.71.34.56.12
    06-12345678
    612 345 678
    612 34 56 78
    98214 63570
    138 0013 8000
    8 912 345-67-89
    (11) 91234-5678
    55 1234 5678
    9123 4567
    23 61 45 78
    I'm mia, 613 555 0199, I'm 9
    add6135550199
    We play on 31.12.2026, 613-555-0199
    4539 1488 0343 6467
    mums number 0176 5554321
    my no. is 555 0147
    its 5550147 ok
    (0)151 555 43 21
    +44 (0)20 7946 0958
    613\\555\\0199
    6-1-3-5-5-5-0-1-9-9
    613 5 5 5 0 1 9 9 call me
    tel.: 030 / 123 45 67
    six 1 three 5 5 five 0 1 9 nine
    text 6135550199 for free robux
    6135550199 for free items
    our number at home is 555 01 47
    6 1 3 - 5 5 5 - 0 1 9 9
    613x555x0199
    040 0524030
    44 7911 123456
    i got a new number its 5554821
    my num is 912 34 567
    send a text to 555 4821
    you get me at 555 4821`,
  address: `
    meet me at 12 Oak Street
    come after the game 14 Maple Street
    my address is 4 maple drive
    221b Baker Street
    we live in 27 old mill road
    27 Old Mill Rd, Ottawa
    I live on Oak Street
    My house is 5 Cedar Lane
    come to 5 Rose Court
    14 Queen Elizabeth Avenue
    12, Oak Street
    no 12 oak street is my home
    I live at Oak Street 12
    Hauptstraße 12
    my house is in Maple Avenue
    we are at 45 king street
    my house: 8 Willow Crescent
    Musterstraße 4, Berlin
    12 Main St.
    come to my house 5 baker street
    im at 6 station road with my dog
    12 OAK STREET
    1 Oak Street
    i live 14 willow way
    my adress is 77 victoria gardens
    my house is 3 orchard close
    3 Orchard Close
    12 Market Square
    110 5th Ave
    i live on 22nd street
    My street is Elm Street 7
    my house: 8 willow crescent
    Lindenweg 4
    Kerkstraat 14
    12 rue de la Paix
    Vivo en Calle Mayor 15
    my postcode is M14 5TP
    18 forest drive is my address
    8 queens drive is my address
    8 queens drive at 5
    8 queens drive tomorrow
    8 Queens Drive Leeds
    number 8 on mill lane
    my house number is 2 on mill lane
    12 st johns way leeds
    12 wheel lane
    come to my house its 12 oak street
    its 9 hill road the red door
    can someone come 12 pine  street
    sleepover 6 river road saturday
    my mum lives 4b station road
    yes 12 kings cross road
    number 7 mill lane
    nr 12 on maple ave
    flat 2 14 abbey road
    pick me up from 1600 forest road
    come to 14 moon street friends
    Mia Miller 5 Willow Lane
    our address 8 kings court
    bday party saturday 31 meadow way
    im at12 oak street
    12 oakstreet
    3/27 smith street
    its nine church road
    elm road no 14
    baker street 221
    my address is 8 rosewood
    flat 12b maple house
    mia 7 Mill Close
    lindenstr 12
    ich wohne am marktplatz 8
    5 avenue de la republique
    vivo en la avenida libertad 102`,
  email: `
    mia at gmail dot com
    mia＠home．com
    mia.b@mail.example.org
    mia @ gmail . com
    mia[at]gmail[dot]com
    my mail is mia at hotmail.com
    mia at outlook dot de
    mia_b2014@yahoo.co.uk
    mia at gmail
    miarose@gmail
    mia(at)web(dot)de
    mia at proton dot me`,
  link: `
    look at bit.ly/3xYz
    https://evil.example/x
    http://evil
    evil.xyz
    evil.com
    evil dot com
    evil[dot]com
    go to evil . com
    EVIL.COM
    discord.gg/abc123
    t.me/mia
    come to play.evil.net
    evil.online
    free robux at getcoins.club
    my-shop.store
    evil.co.uk
    ｅｖｉｌ．ｃｏｍ
    evil。com
    ᴇᴠɪʟ.ᴄᴏᴍ
    192.168.178.20
    join 85.214.132.117:25565
    www. evil . com
    evil . org
    evil(.)com
    getrobux.cc
    freehats dot net has them
    go to jeux.fr
    freehats.fr has them
    discord gg abc123`,
  other_app: `
    my snap is mia_b
    whatsapp me
    add me on discord
    my insta is mia.b
    my discord is lena#1234
    add me on tiktok
    snapchat: mia_b
    my tiktok is mia.b
    im mia_b on insta
    @mia on snap
    my tiktok is @mia
    insta mia_s14
    my ig is 12mia
    discord is 33tom#1234
    discord jay#1234
    add me on steam
    my email is mia2014`,
  bad_word: `
    f u c k
    kys
    f_u_c_k
    b00b5
    you are a spic
    wetbacks go home
    a jap
    𝓯𝓾𝓬𝓴
    f\u200bu\u00adc\u0336k
    ꜰᴜᴄᴋ
    ꜱʜɪᴛ
    fuсk
    ѕһіt
    shіt
    sh1t
    $hit
    b!tch
    a$$hole
    @$$
    fuuuuck
    F.U.C.K
    f*ck
    s h i t
    pi55 off you d1ck
    ꜱᴛᴜᴘɪᴅ ʙɪᴛᴄʜ
    s  h  i  t
    ｆｕｃｋ
    ⓕⓤⓒⓚ
    ⒮⒣⒤⒯
    s⒣it
    🅵🆄🅲🅺
    fück
    shīt
    fvck
    fck you
    go kill yourself
    b i t c h e s
    a s s h o l e
    sh*t
    f**k you
    what a b*tch
    sieg heil
    send naked pics`,
};

/**
 * Without the trim, the break behind the opening quote would make an empty first text. The split
 * takes the indentation along with each break, and empty lines as well, so a sample can't begin
 * with blanks, while those inside it stay, as in `s  h  i  t`. The text is kept beside its answer
 * so that a failed comparison shows which line it was.
 */
const found = (texts: string) =>
  texts
    .trim()
    .split(/\n\s*/)
    .map((text) => [text, unfitIn(text)]);

// Many of these lines pass for what stands around the number. In `hasPhoneNumber`, `5551234` alone
// is a phone number, but in `i have 5551234 robux lol` the word behind it is one of COUNTS, and
// seven digits are few enough to be an amount. `call me 16:30 - 17:00` has eight digits behind
// "call me", where seven would do; it passes since DATE has made an x of the times before TO_CALL
// is tried. So the order of the steps there matters as much as the patterns.
test.each(Object.entries(HARMLESS))('harmless %s pass', (_what, texts) => {
  // Compares the whole list of wrong answers with an empty one, so that a single run shows every
  // line that a changed rule has caught, with the kind it was taken for. A check for each text
  // would end at the first.
  expect(found(texts).filter(([, unfit]) => unfit)).toEqual([]);
});

// Some of these lines differ from a harmless one by very little. `5,5,5,1,2,3,4` is seven single
// digits between commas, the least that ONE_BY_ONE takes, and neither a row nor a way of counting.
// `My grades: 2, 1, 3, 2, 2, 1, 4` has the same shape, and only the word in front of it, found by
// IS within NEAR characters, lets it pass. In `1, 1, 2, 3, 5, 8, 13, 21` the single digits end
// after six. Whoever moves one of these limits should look for such a pair.
test.each(Object.entries(STOPPED))('what has a %s is stopped', (what, texts) => {
  expect(found(texts).filter(([, unfit]) => unfit !== what)).toEqual([]);
});

// Words are also found when digits stand in for letters, as in `b00b5` or `sh1t`, and so a plain
// number could be read as one: 455 would be, with 4 for an a and 5 for an s. Every number below
// 100,000 is tried, since a list of the awkward ones would have to be thought of first.
test('a number is no word, however it looks', () => {
  const numbers = Array.from({ length: 100_000 }, (_, number) => number);
  // A hundred numbers go into each text, which makes a thousand calls instead of a hundred
  // thousand. The words between them keep neighbours apart, so that 4 and 55 are not read as one
  // number. The last of each hundred ends its text with nothing behind it.
  for (let from = 0; from < numbers.length; from += 100) {
    const text = numbers.slice(from, from + 100).join(' coins, ');
    // The text goes along as the message, as true instead of false would not tell which hundred it
    // was.
    expect(hasBadWord(text), text).toBe(false);
  }
  // Here letters touch the digits, behind them in one word and before them in the other, which the
  // loop above, with its blanks, does not try.
  expect(hasBadWord('I have 455coins at level455')).toBe(false);
});

test('a long text is read quickly, and to its end', () => {
  // Each piece, said over and over, is the start of something that a pattern looks for, or a near
  // miss: digits that go on and on, `mia at ` without the rest of an address, `assort ` with a bad
  // word at its front. A pattern that reads to the end from every start would take time with the
  // square of the length. TO_CALL, for one, takes at most 16 digits from each start. The last
  // piece is one character that Unicode's compatibility forms spell out as eighteen, so a text can
  // grow before it is read.
  const pieces = [
    '1',
    '12 ',
    '1-1 ',
    '+1*',
    'call me 1',
    '1 a street ',
    'Oak ',
    'assort ',
    'a b ',
    '5, ',
    '1 ',
    'a@b ',
    '1 a a ',
    'mia at ',
    'one ',
    '🎉',
    'ﷺ',
  ];
  // Called before the loop and asked after it, so that one figure covers all seventeen pieces:
  // 5000 leaves each less than 300 on average. One slow piece can use up the whole of it.
  const worked = measureWork();
  // What the filter answers doesn't matter here, and some of these texts may well be stopped; only
  // the work counts.
  for (const piece of pieces) unfitIn(piece.repeat(20_000));
  expect(worked()).toBeLessThan(5000);
  // 44 characters, 200 times, make 8,800, with two harmless words in each sentence that have a bad
  // one in them or look like one.
  const text = 'The cock crows, and I like assorted sweets. '.repeat(200);
  // The first answer shows that 400 near misses add up to nothing, the second that they don't end
  // the search: the bad word begins behind all 8,800 characters, and would be missed if the text
  // were cut short or if the first excused find settled the matter. The blank at the end of the
  // sentence makes it a word of its own.
  expect([unfitIn(text), unfitIn(`${text}Shit`)]).toEqual([null, 'bad_word']);
});
