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
  honey 🍯 milk 🥛 lemonade 🍋 juice 🧃 coffee ☕ popcorn 🍿 burger 🍔 hamburger 🍔 cheeseburger 🍔 sandwich 🥪
  package 📦 parcel 📦 box 📦 letter ✉️ book 📘 toy 🧸 brick 🧱 trash 🗑️ ring 💍 bubble 🫧 coconut 🥥 lemon 🍋 pear 🍐
  peach 🍑 mango 🥭 grape 🍇 melon 🍈 watermelon 🍉 pineapple 🍍 fruit 🍎 rose 🌹 sunflower 🌻 leaf 🍃 feather 🪶
  shell 🐚 seashell 🐚 rock 🪨 stone 🪨 muffin 🧁 lollipop 🍭 camel 🐫 llama 🦙 rhino 🦏 bull 🐂 sloth 🦥 beaver 🦫
  badger 🦡 skunk 🦨 eagle 🦅 flamingo 🦩 swan 🦢 lizard 🦎 scorpion 🦂 worm 🪱 beetle 🪲 jellyfish 🪼 lobster 🦞
  farmer 🧑‍🌾 person 🧑 spy 🕵️ dancer 💃 genie 🧞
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
