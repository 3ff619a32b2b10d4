const KEPT = 200;
const NOTE =
  /^\(.+ is (?:unchanged since your earlier read_file|exactly what you wrote).*?\((\d+) characters\)/;

/**
 * The texts of files that the builder has read or written. The application sends no text twice: in its
 * place comes a note that names its length.
 */
export class FileMemory {
  readonly #files: { path: unknown; text: string }[] = [];

  remember(path: unknown, text: string): void {
    this.#files.push({ path, text });
    if (this.#files.length > KEPT) this.#files.shift();
  }

  /** The file's text behind what `read_file` answered. */
  textOf(path: unknown, answer: string): string {
    const length = Number(NOTE.exec(answer)?.[1]);
    const copy = this.#files.findLast((file) => file.path === path && file.text.length === length);
    if (!copy) this.remember(path, answer);
    return copy?.text ?? answer;
  }
}
