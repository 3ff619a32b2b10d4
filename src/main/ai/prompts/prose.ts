/**
 * Lets the texts for the AI be written as wrapped paragraphs: a line break becomes a blank, except
 * before a list item ("- ") and at empty lines. Inserted values, such as code, stay as they are.
 */
export function prose(parts: TemplateStringsArray, ...values: (string | number)[]): string {
  const unwrapped = parts.map((part) => part.replace(/(?<!\n)\n(?!\n|- )/g, ' '));
  return unwrapped
    .map((part, i) => part + (values[i] ?? ''))
    .join('')
    .trim();
}
