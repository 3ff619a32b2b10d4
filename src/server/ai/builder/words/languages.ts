/** Small words that no English wish is full of, and the answer in that language. */
const LANGUAGES = {
  'ein eine einen einem der das und mit ich ist wo mach mache bitte spiel spiele möchte will über kannst du mehr schneller größer wenn soll sollen es geben kann wie katze hund pferd pferden pferde auto nicht für':
    'Ich verstehe nur Englisch. Schreib zum Beispiel: “a cat that jumps over lava”.',
  'un una el los las con que juego juegos quiero donde hazme haz para gato perro perros caballo más rapido rápido por favor de y coche':
    'Solo entiendo inglés. Escribe por ejemplo: “a cat that jumps over lava”.',
  'le les une un avec et jeu jeux je veux où fais moi pour chat chien cheval plus vite dans des du voiture de la faire':
    'Je ne comprends que l’anglais. Écris par exemple : “a cat that jumps over lava”.',
  'gioco giochi che voglio il lo gli con un una gatto cane cavallo più veloce fai fammi per dove di macchina':
    'Capisco solo l’inglese. Scrivi per esempio: “a cat that jumps over lava”.',
  'jogo jogos quero um uma com que onde faz faça gato cachorro cão cavalo mais rápido para de os carro':
    'Só entendo inglês. Escreve, por exemplo: “a cat that jumps over lava”.',
  'een het spel met ik wil waar maak kat hond paard paarden sneller en van voor auto niet':
    'Ik begrijp alleen Engels. Schrijf bijvoorbeeld: “a cat that jumps over lava”.',
  'gra grę gry jest chcę zrób kot kota pies psa koń gdzie się proszę z i który szybciej':
    'Rozumiem tylko po angielsku. Napisz na przykład: “a cat that jumps over lava”.',
  'bir oyun istiyorum yap kedi köpek at ile ve daha hızlı araba için':
    'Yalnızca İngilizce anlıyorum. Örneğin şöyle yaz: “a cat that jumps over lava”.',
  'ett en spel som jag vill där och med katt hund häst gör snabbare bil inte':
    'Jag förstår bara engelska. Skriv till exempel: “a cat that jumps over lava”.',
};
/** Writings of their own tell the language without any word. */
const WRITINGS = {
  '[іїєґ]': 'Я розумію тільки англійську. Напиши, наприклад: “a cat that jumps over lava”.',
  '\\p{Script=Cyrillic}':
    'Я понимаю только по-английски. Напиши, например: “a cat that jumps over lava”.',
  '\\p{Script=Arabic}': 'أفهم الإنجليزية فقط. اكتب مثلاً: “a cat that jumps over lava”.',
  '\\p{Script=Hiragana}|\\p{Script=Katakana}':
    '英語だけがわかります。たとえば “a cat that jumps over lava” と書いてね。',
  '\\p{Script=Hangul}':
    '저는 영어만 알아들어요. 예를 들어 이렇게 써 보세요: “a cat that jumps over lava”.',
  '\\p{Script=Han}': '我只懂英语。比如可以写：“a cat that jumps over lava”。',
  '\\p{Script=Devanagari}': 'मैं सिर्फ़ अंग्रेज़ी समझता हूँ। जैसे लिखो: “a cat that jumps over lava”.',
  '\\p{Script=Greek}':
    'Καταλαβαίνω μόνο αγγλικά. Γράψε για παράδειγμα: “a cat that jumps over lava”.',
};
const ENGLISH = new Set(
  'a an the and with where who that is are i my me you make game want over of from to it in on dont not can add more no please have be for this cat dog play'.split(
    ' ',
  ),
);
const KNOWN = Object.entries(LANGUAGES).map(([words, answer]) => ({
  words: new Set(words.split(' ')),
  answer,
}));

/** "I understand only English" in the language of the text; null for an English one. */
export function onlyEnglish(text: string): string | null {
  const written = Object.entries(WRITINGS).find(([letters]) =>
    new RegExp(letters, 'iu').test(text),
  );
  if (written) return written[1];
  const words = text.toLowerCase().match(/\p{L}+/gu) ?? [];
  const count = (known: ReadonlySet<string>) => words.filter((word) => known.has(word)).length;
  const english = count(ENGLISH);
  const [best] = KNOWN.map(({ words: own, answer }) => ({ answer, hits: count(own) })).sort(
    (one, other) => other.hits - one.hits,
  );
  const isOther = best!.hits >= 2 && best!.hits > english && best!.hits >= words.length / 3;
  return isOther ? best!.answer : null;
}
