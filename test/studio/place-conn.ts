import { type ToolConnection, textResult } from '../../src/main/engines';
import { openPlace, type Place } from './place';

/** Studio with a new place, in the test's own process. */
export interface PlaceConn extends ToolConnection {
  connected: boolean;
  place: Place;
}

export async function openStudio(): Promise<PlaceConn> {
  const place = await openPlace();
  return {
    connected: true,
    place,
    tools: [
      { name: 'execute_luau', inputSchema: { properties: { code: { type: 'string' } } } },
      { name: 'get_console_output', inputSchema: {} },
      { name: 'start_stop_play', inputSchema: { properties: { is_start: { type: 'boolean' } } } },
    ],
    async callTool(name, args) {
      if (name === 'get_console_output') return textResult(await place.output());
      if (name === 'start_stop_play') {
        await place.playtest(args?.is_start === true);
        return textResult('Done.');
      }
      const { error, values = [] } = await place.run(String(args?.code));
      return textResult(error ?? values.join('\n'), error !== undefined);
    },
  };
}
