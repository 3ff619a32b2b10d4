import type { AiRequest } from '../ai';
import { createBuilder } from '.';

// The small builder as a program of its own, which the server starts for each player.

const build = createBuilder();
process.on('message', async (request: AiRequest) => process.send?.(await build(request)));
