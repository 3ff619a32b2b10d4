/** A picture for each thing, for games that draw with text. */
const LIST = `cat 🐱/🐈 dog 🐶/🐕 bunny 🐰/🐇 fox 🦊 wolf 🐺 bear 🐻 panda 🐼 koala 🐨 lion 🦁 tiger 🐯 mouse 🐭/🐁 hamster 🐹
  squirrel 🐿️ hedgehog 🦔 monkey 🐵 elephant 🐘 pig 🐷/🐖 cow 🐮/🐄 sheep 🐑 horse 🐴/🐎 unicorn 🦄 dragon 🐲/🐉
  dinosaur 🦖/🦕 crocodile 🐊 frog 🐸 turtle 🐢 duck 🦆 chicken 🐔/🐓 bird 🐦 owl 🦉 parrot 🦜 penguin 🐧 bee 🐝
  butterfly 🦋 ant 🐜 spider 🕷️ shark 🦈 snake 🐍 bat 🦇 fish 🐟 octopus 🐙 robot 🤖 alien 👽 ghost 👻
  zombie 🧟 monster 👾 slime 🟢 skeleton 💀 vampire 🧛 troll 🧌 witch 🧙‍♀️ wizard 🧙 pirate 🏴‍☠️ ninja 🥷
  knight 🛡️ princess 👸 prince 🤴 king 🤴 queen 👸 fairy 🧚 mermaid 🧜‍♀️ superhero 🦸 astronaut 👩‍🚀 girl 👧
  boy 👦 chef 👩‍🍳 police 👮 snowman ⛄ coin 🪙 star ⭐ heart ❤️ gem 💎 diamond 💎 crystal 🔮 ruby 💎
  emerald 💎 jewel 💎 apple 🍎 orange 🍊 cherry 🍒 strawberry 🍓 berry 🫐 tomato 🍅 pumpkin 🎃 carrot 🥕
  banana 🍌 moon 🌙 bone 🦴 flower 🌸 mushroom 🍄 key 🔑 donut 🍩 doughnut 🍩 pizza 🍕 cookie 🍪 cake 🍰
  cupcake 🧁 egg 🥚 ball 🔴 football ⚽ basketball 🏀 pearl ⚪ orb 🔵 candy 🍬 sweet 🍬 balloon 🎈 acorn 🌰
  nut 🌰 cheese 🧀 treasure 🪙 gold 🪙 money 💰 present 🎁 gift 🎁 snowflake ❄️ potion 🧪 fly 🪰
  honey 🍯 milk 🥛 lemonade 🍋 juice 🧃 coffee ☕ popcorn 🍿 burger 🍔 hamburger 🍔 cheeseburger 🍔 sandwich 🥪 hotdog 🌭
  package 📦 parcel 📦 box 📦 letter ✉️ book 📘 toy 🧸 brick 🧱 trash 🗑️ ring 💍 bubble 🫧 coconut 🥥 lemon 🍋 pear 🍐
  peach 🍑 mango 🥭 grape 🍇 melon 🍈 watermelon 🍉 pineapple 🍍 fruit 🍎 rose 🌹 sunflower 🌻 leaf 🍃 feather 🪶
  shell 🐚 seashell 🐚 rock 🪨 stone 🪨 muffin 🧁 lollipop 🍭 camel 🐫 llama 🦙 rhino 🦏 bull 🐂 sloth 🦥 beaver 🦫
  badger 🦡 skunk 🦨 eagle 🦅 flamingo 🦩 swan 🦢 lizard 🦎 scorpion 🦂 worm 🪱 beetle 🪲 jellyfish 🪼 lobster 🦞
  farmer 🧑‍🌾 person 🧑 spy 🕵️ dancer 💃 genie 🧞 car 🚗/🚙 racecar 🏎️ taxi 🚕 truck 🚚/🚛 firetruck 🚒 ambulance 🚑
  bus 🚌 train 🚂/🚆 tractor 🚜 bike 🚲 motorbike 🏍️ motorcycle 🏍️ scooter 🛴 skateboard 🛹 ski 🎿 sled 🛷 wheelchair 🦽 boat ⛵
  ship 🚢 plane ✈️ airplane ✈️ helicopter 🚁 rocket 🚀 ufo 🛸
  snow ❄️ rain 💧 confetti 🎊`;
const EMOJI = new Map(
  [...LIST.matchAll(/(\S+)\s+(\S+)/g)].map(([, word, picture]) => [word!, picture!.split('/')]),
);

export function emojiOf(name: string): string | null {
  return emojisOf(name)[0] ?? null;
}

/** All pictures that a game may show of it, the best one first. */
export function emojisOf(name: string): string[] {
  // A "robot dog" is shown as a dog.
  return EMOJI.get(name) ?? EMOJI.get(name.split(' ').at(-1)!) ?? [];
}

/** Pictures that only children use, for what no game shows as text. */
const ALSO_SAID: Record<string, string> = {
  '🌈': 'rainbow',
  '🔥': 'lava',
  '🌋': 'volcano',
  '🌊': 'water',
  '🏰': 'castle',
  '🏝': 'island',
  '🌳': 'trees',
  '🦋': 'butterfly',
  '🐾': 'dog',
};
const BY_PICTURE = new Map([
  ...[...EMOJI]
    .flatMap(([word, pictures]) =>
      pictures.map((picture): [string, string] => [bare(picture), word]),
    )
    .reverse(),
  ...Object.entries(ALSO_SAID),
]);

/** Without the sign that only asks for colours. */
function bare(picture: string): string {
  return picture.replace(/\uFE0F/g, '');
}

/** "🦄🌈" is a wish like any other; beside words a picture only says them again. */
export function inWords(text: string): string {
  if (/\p{L}/u.test(text)) return text;
  const pictures = [...new Intl.Segmenter('en').segment(text)].map(({ segment }) => segment);
  const words = pictures.flatMap((picture) => BY_PICTURE.get(bare(picture)) ?? []);
  return words.length > 0 ? [...new Set(words)].join(' ') : text;
}
