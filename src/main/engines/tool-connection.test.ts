/*
 * Pins down what the AI receives from tools: results flattened into one text, and input schemas
 * without the arguments that the connection fills in itself.
 */
import { expect, test } from 'vitest';
import { aiSchema } from './roblox/ai-schema';
import { resultText, type ToolResult } from './tool-connection';

// The last case has empty `content`; only then does `resultText` fall back to the JSON of
// `structuredContent`.
test.each<[string, ToolResult | null, string]>([
  ['nothing', null, ''],
  [
    'a picture and words',
    {
      content: [
        { type: 'image', data: '', mimeType: 'image/png' },
        { type: 'text', text: 'Done.' },
      ],
    },
    '[image]\nDone.',
  ],
  [
    'an error with only a record',
    { isError: true, content: [], structuredContent: { code: 7 } },
    'ERROR: {"code":7}',
  ],
])('the text of %s', (_, result, text) => {
  expect(resultText(result)).toBe(text);
});

test('the AI does not see the arguments that the Studio connection fills', () => {
  const schema = {
    type: 'object',
    properties: { studio_id: {}, capture_id: {}, code: { type: 'string' } },
    required: ['code', 'capture_id'],
  };
  expect(aiSchema(schema)).toEqual({
    type: 'object',
    properties: { code: { type: 'string' } },
    required: ['code'],
  });
  // Filtering the caller's schema in place would leave one name here.
  expect(schema.required).toHaveLength(2);
  const plain = { type: 'object' };
  // `toBe` demands the same object, not an equal copy.
  expect(aiSchema(plain)).toBe(plain);
});
