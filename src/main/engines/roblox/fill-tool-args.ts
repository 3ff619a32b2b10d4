import type { JsonSchema, ToolArgs, ToolDescriptor } from '../tool-connection';

interface Filling {
  studioId: string | null;
  nextCaptureId(): string;
}

/**
 * Adds what newer releases of Studio require of every call, so that no caller needs to know it. Which
 * window a Build goes to is ours to say, whatever the AI gave.
 */
export function fillToolArgs(tool: ToolDescriptor, args: ToolArgs, filling: Filling): ToolArgs {
  const { properties = {}, required = [] } = tool.inputSchema;
  const filled = { ...args };
  if (filling.studioId && takesStudioId(tool)) filled.studio_id = filling.studioId;
  for (const name of required) {
    if ((filled[name] ?? '') !== '') continue;
    const value = /capture.?id/i.test(name)
      ? filling.nextCaptureId()
      : onlyChoice(name, properties[name]);
    if (value !== undefined) filled[name] = value;
  }
  return filled;
}

export function takesStudioId(tool: ToolDescriptor | null): boolean {
  return Object.hasOwn(tool?.inputSchema.properties ?? {}, 'studio_id');
}

/** What can run in the editor does, never in a playtest; a player's steps and keys are there only. */
function onlyChoice(name: string, schema?: JsonSchema): unknown {
  const choices = Array.isArray(schema?.enum) ? schema.enum : [];
  if (choices.length === 1) return choices[0];
  return choices.includes('Edit') || /datamodel/i.test(name) ? 'Edit' : undefined;
}
