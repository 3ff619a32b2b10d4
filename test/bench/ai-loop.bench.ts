/*
 * Runs whole Builds against replies written beforehand, so that the time left over is the
 * application's own. The fake fetch keeps the body of each request and answers with the reply of
 * the same position. The bodies of the last run then show how much of one request comes back
 * unchanged at the start of the next.
 */
import { BuildSession, runBuild } from '../../src/main/ai';
import { completion, memoryTools } from '../helpers/scripted-ai';
import { medianMs, type Report } from './report';

const STEPS = 15;

/** A Build of 15 steps on a long conversation, where neither the AI nor the tools take any time. */
export default async function aiLoop(report: Report): Promise<void> {
  const replies = Array.from({ length: STEPS }, (_, i) =>
    completion({
      text: `Step ${i} of the maze.`,
      calls: [
        ['read_file', { path: `old_${i}.gd` }],
        [
          'write_file',
          { path: `part_${i}.gd`, content: `# ${i}\n${'extends Node3D\n'.repeat(40)}` },
        ],
      ],
    }),
  );
  // Each run gets a copy of this map, so files written in one run are not there in the next.
  const files = new Map(
    replies.map((_, i) => [`old_${i}.gd`, `# old ${i}\n${'var speed := 4.0\n'.repeat(30)}`]),
  );
  let sent: string[] = [];

  const build = async () => {
    const session = longConversation(60_000);
    // The count of sent requests picks the reply, so it must begin at zero in each run.
    sent = [];
    await runBuild({
      apiKey: 'token',
      server: true,
      baseUrl: '',
      path: '/build',
      runId: 'pbench',
      prompt: 'make the maze bigger',
      conn: memoryTools(new Map(files)),
      session,
      fetchImpl: async (_, { body }) => {
        sent.push(String(body));
        return new Response(replies[sent.length - 1]);
      },
    });
  };
  const ms = await medianMs(21, build);
  report('AI run, our own work in each step', ms / STEPS, 'ms', 'under 5');

  // `slice(1)` shifts the places by one, so `sent[i]` is the request before `text`. If 900 of its
  // 1,000 characters begin the next one, that gives 0.9; the smallest share is reported.
  const kept = sent.slice(1).map((text, i) => sharedStart(sent[i]!, text) / sent[i]!.length);
  report('AI run, share of each request that begins the next', 100 * Math.min(...kept), '%', '100');
}

function longConversation(characters: number): BuildSession {
  const session = new BuildSession('godot');
  session.hasRun = true;
  while (session.size() < characters) {
    session.messages.push(
      { role: 'user', content: 'Change: make the walls higher' },
      { role: 'assistant', content: `The walls are higher now. ${'They are tall. '.repeat(80)}` },
    );
  }
  return session;
}

function sharedStart(a: string, b: string): number {
  let i = 0;
  while (i < a.length && a[i] === b[i]) i++;
  return i;
}
