/** Names of people and pets, which no list of English words has. */
const NAMES = `
  aaron abby adam adel aisha akira alan alba alex alexa alfie ali alice alina amir amira amy ana anaya andre andy
  angela anika anna anne annie anton anya aria ariel arlo arthur asha ava aya ayla bailey bella ben benji bertie
  beth betty billy bobby bruno buddy caleb camila carl carla carlos casper chloe chris cindy clara coco connor dan
  dana daniel danny dante dave david dennis diego dina dora dylan ed eddie eli elias elif elina eliza ella elle
  ellie elliot elmo elsa emil emilia emily emma emre enzo eric erik erin esme ethan eva evan evie fatima felix
  fiona finn fluffy freya frida fritz gabe gabriel gina grace greta gus hana hanna hannah hans harley harry harvey
  hassan heidi helen henry holly hugo ian ibrahim ida imran ines isaac isabel isabella isla ivan ivy jack jackie
  jade jake james jamie jan jana jane jasper jay jayden jenny jerry jess jessica jim jimmy joe joel joey johan john
  johnny jonah jonas jose josh joshua juan julia julian juna kai karen karim karl kate katie kayla kevin kiara kim
  kira kyle lara laura layla lea leah lee leila lena leni leo leon leona levi lewis lexi lia liam lila lilly lily
  lina linda lisa liv logan lola lottie lotta louis louise luca lucas lucy luis luisa luka lukas luke lulu luna
  maggie maja malik marco maria marie mario mark marley marta martha martin marvin mary mason mateo matt matteo max
  maxi maya megan mia micha michael mika mike mila miles milo mimi mina minka miriam mohamed mohammed molly momo
  moritz nala naomi nate nathan nela nia nick nico nils nina noah noel nora oliver olivia olli omar oreo oscar
  oskar otto owen pablo paul paula pedro penny pepe pepper peppa peter phoebe pia pingo pip pippa polly priya rafa
  ravi remy rex rhys ria riley rita robin rocky romeo ron rosa rosie roxy ruby rufus ryan sadie sally sam sami
  samir sammy samuel sara sarah scott sean seb selin sid simba simon sofia sofie sonia sophia sophie stella steve
  suki susi tara ted teddy teo theo thomas tia tilly tim timmy tina tobi toby tom tommy toni tony uma vera victor
  viktor vincent willy xavier yara yasmin yusuf zach zara zeynep zoe zoey zola
  barbara belinda celeste doris dorian elsie hayley kirsten kirsty minnie mickey moira olaf raymond rayan tomas
  thomas wendy
`;

const FIRST_NAMES = new Set(NAMES.trim().split(/\s+/));
export const isFirstName = (word: string) => FIRST_NAMES.has(word);

/** What players say, and what they leave an apostrophe out of. */
const SAID = `
  disney cuphead tekken rayman spyro dandys toca frogger winnie waldo wally messi ronaldo nba nfl kaiju admin afk aint anime app apps arent backrooms baddies barbie bday bff blox bluey boomer bot bots boxy brainrot
  bros btw cafe cant chibi clicker clownfish cmon crossy dojo ferris fifa flappy foosball freddy huggy kong lilo moana
  maths minions ninjago ogress platformer scoreboard splatoon stardew tagger taggers zelda
  couldnt coz cus cuz dad didnt dino dinos discord doesnt dont donut donuts doughnut doughnuts dunno eid emo emoji
  emojis fnaf fortnite fps gimme glitchy godzilla gonna gotta gta gyat hadnt halloween hasnt havent heres hes hoverboard
  hows hp idk ill im ipad isnt ive jetpack jumpscare jumpscares kawaii kart karts kinda kung lambo lambos leaderboard lego lemme lets
  lmao lol luigi manga mega meh meme memes minecraft minigame minigames minotaur mob mobs mommy momo multiplayer
  nah nerf nintendo noob noobs npc npcs nvm obbies obby ohio okay oof op parkour pikachu pixel playstation pls plz
  pokemon poki powerup powerups pvp rizz roblox rpg seagull seagulls selfie sheesh shes shouldnt sigma skibidi
  slime smartphone someones sonic sorta speedrun spiderman spinjitzu sudoku sus sushi tamagotchi thatll thats theres
  theyll theyre theyve thx tiktok trex tycoon ufo ufos unboxing vbucks wanna wasd wasnt werent whats wheres whos wifi
  wont wouldnt xbox xp yall yay yeah yeet yep youd youll youre youtube youtuber youve
  africa african america american asia australia brazil britain british canada china chinese christmas diwali dutch
  easter egypt england english europe european france french german germany greece greek hanukkah india indian
  ireland irish italian italy japan japanese london mexico pakistan paris poland ramadan rome roman romans russia
  scotland spain spanish turkey turkish ukraine usa viking vikings
`;

const NO_SLIPS = new Set(`${NAMES}${SAID}`.trim().split(/\s+/));

/** Whether an unusual word is meant as it stands. "mias" is what belongs to Mia. */
export function isNoSlip(word: string): boolean {
  return NO_SLIPS.has(word) || NO_SLIPS.has(word.replace(/s$/, ''));
}
