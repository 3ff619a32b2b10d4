import { randomInt } from 'node:crypto';
import type { WebSocket } from 'ws';
import { parseRecord } from '../../common/record';
import type { SocketRoute } from '../http';
import { isFitToRead } from '../safety/words';
import { createTries } from '../tries';
import { type OnlinePlans, PLAN_LIMITS } from './online-plans';
import { createRelayFilter } from './relay-filter';

interface Player {
  id: number;
  name: string;
  passes: string[];
  socket: WebSocket;
  /** When the last messages were passed on, oldest first. */
  sent: number[];
}

interface Room {
  game: string;
  code: string;
  isPrivate: boolean;
  isLocked: boolean;
  max: number;
  host: number;
  players: Map<number, Player>;
  lastId: number;
  since: number;
}

interface Refusal {
  code: string;
  message: string;
}

interface RelayOptions {
  plans: OnlinePlans;
  isPublished(game: string): boolean;
  now(): number;
}

const MESSAGES_A_SECOND = 20;
const MESSAGE_BYTES = 8 * 1024;
const NAME_LENGTH = 20;
/** No vowels, so that no word comes out. */
const CODE_LETTERS = 'BCDFGHJKLMNPQRSTVWXZ';
const CODE_LENGTH = 5;
/** Whoever is silent for two of these has gone. */
const BEAT_MS = 30_000;
/** For a game to read why it was refused: Godot throws away what it has not read when the end comes. */
const REFUSAL_READ_MS = 5_000;
/** A player whose line is so far behind cannot catch up any more. */
const BEHIND_BYTES = 4 * 1024 * 1024;
/** Of a game's rooms; by then somebody tries them all. */
const WRONG_CODES = { most: 30, restMs: 60_000 };

const REFUSALS = {
  not_published: 'This game is not published any more.',
  no_plan: 'Online play is not on for this game yet. Its maker can turn it on in My games.',
  no_time: 'This game has used up its online time for this month.',
  too_many: 'All rooms of this game are taken. Try again in a few minutes.',
  no_room: 'There is no room with that code. Check the letters.',
  wait: 'Too many wrong codes. Wait a minute, then try again.',
  full: 'That room is full.',
  started: 'That game has already started.',
};

/** Passes the messages of games between the players of a room. It understands none of them. */
export function createRelay({ plans, isPublished, now }: RelayOptions) {
  const rooms = new Set<Room>();
  const isFit = createRelayFilter(now);
  const tries = createTries({ ...WRONG_CODES, now });
  const silent = new WeakSet<WebSocket>();
  const beats = setInterval(() => {
    for (const { socket } of [...rooms].flatMap(({ players }) => [...players.values()])) {
      if (silent.has(socket)) socket.terminate();
      silent.add(socket);
      socket.ping();
    }
  }, BEAT_MS);
  beats.unref();

  const find = (game: string, query: URLSearchParams): Room | keyof typeof REFUSALS => {
    const plan = plans.planOf(game);
    if (!isPublished(game)) return 'not_published';
    if (plan?.status !== 'active') return 'no_plan';
    const limits = PLAN_LIMITS[plan.plan];
    const ofGame = [...rooms].filter((room) => room.game === game);
    const mode = query.get('mode');
    if (mode === 'join') {
      const code = query.get('code')?.trim().toUpperCase();
      if (!tries.begin(game)) return 'wait';
      const room = ofGame.find((each) => each.code === code);
      if (!room) return 'no_room';
      tries.takeBack(game);
      if (room.isLocked) return 'started';
      return room.players.size < room.max ? room : 'full';
    }
    const open = ofGame.find(
      (room) => !room.isPrivate && !room.isLocked && room.players.size < room.max,
    );
    if (mode === 'quick' && open) return open;
    if (plans.hoursOf(game) >= limits.room_hours) return 'no_time';
    if (ofGame.length >= limits.rooms) return 'too_many';
    const wanted = Math.floor(Number(query.get('max'))) || plan.max_players;
    const room: Room = {
      game,
      code: newCode((code) => ofGame.some((each) => each.code === code)),
      isPrivate: mode === 'create' && query.get('private') === '1',
      isLocked: false,
      max: Math.max(2, Math.min(wanted, plan.max_players)),
      host: 1,
      players: new Map(),
      lastId: 0,
      since: now(),
    };
    rooms.add(room);
    return room;
  };

  const enter: SocketRoute = ({ params, query }, socket) => {
    const game = params.id!;
    const room = find(game, query);
    if (typeof room === 'string') {
      refuse(socket, { code: room, message: REFUSALS[room] });
      return undefined;
    }
    const id = ++room.lastId;
    const passes = plans.passesOf(game, query.get('pk') ?? '');
    const player: Player = {
      id,
      name: cleanName(query.get('name'), id),
      passes,
      socket,
      sent: [],
    };
    const peers = [...room.players.values()].map(shown);
    room.players.set(id, player);
    const { host, code, max } = room;
    send(player, { t: 'welcome', id, host, room: code, max, peers, passes });
    tell(room, { t: 'join', peer: shown(player) }, player);
    socket.on('pong', () => silent.delete(socket));
    return {
      text: (data) => take(room, player, data),
      closed: () => leave(room, player),
    };
  };

  function take(room: Room, player: Player, data: Buffer): void {
    if (data.length > MESSAGE_BYTES) return;
    const text = data.toString('utf8');
    if (text === 'ping') {
      player.socket.send('pong');
      return;
    }
    const said = parseRecord(text);
    if (said.t === 'lock' && player.id === room.host && !room.isLocked) {
      room.isLocked = true;
      tell(room, { t: 'locked', v: true });
    }
    if (said.t !== 'msg' || isTooFast(player, now())) return;
    if (!isFit(said.d)) return;
    const passed = { t: 'msg', from: player.id, d: said.d };
    if (said.to === undefined) {
      tell(room, passed, player);
      return;
    }
    const to = typeof said.to === 'number' && room.players.get(said.to);
    if (to && to !== player) send(to, passed);
  }

  function leave(room: Room, player: Player): void {
    if (!rooms.has(room) || !room.players.delete(player.id)) return;
    if (room.players.size === 0) {
      end(room);
      return;
    }
    // The one who has been there longest.
    if (room.host === player.id) room.host = Math.min(...room.players.keys());
    tell(room, { t: 'leave', id: player.id, host: room.host });
  }

  function end(room: Room): void {
    rooms.delete(room);
    plans.addTime(room.game, now() - room.since);
  }

  return {
    sockets: { 'GET /mp/:id/ws': enter },
    /** Before the store closes: notes the time of all rooms. */
    close() {
      clearInterval(beats);
      for (const room of rooms) end(room);
    },
  };
}

function tell(room: Room, message: object, but?: Player): void {
  const text = JSON.stringify(message);
  for (const player of room.players.values()) if (player !== but) send(player, text);
}

function send({ socket }: Player, message: object | string): void {
  if (socket.bufferedAmount > BEHIND_BYTES) socket.terminate();
  else socket.send(typeof message === 'string' ? message : JSON.stringify(message));
}

function refuse(socket: WebSocket, refusal: Refusal): void {
  socket.send(JSON.stringify({ t: 'error', ...refusal }));
  setTimeout(() => socket.close(1000, refusal.code), REFUSAL_READ_MS).unref();
}

function shown({ id, name, passes }: Player) {
  return { id, name, passes };
}

function isTooFast({ sent }: Player, now: number): boolean {
  if (sent.length === MESSAGES_A_SECOND) {
    if (now - sent[0]! < 1000) return true;
    sent.shift();
  }
  sent.push(now);
  return false;
}

function cleanName(given: string | null, id: number): string {
  const name = (given ?? '')
    .slice(0, 200)
    .replace(/[\p{C}\s]+/gu, ' ')
    .trim();
  const short = [...name].slice(0, NAME_LENGTH).join('');
  return short && isFitToRead(short) ? short : `Player ${id}`;
}

function newCode(isTaken: (code: string) => boolean): string {
  const letters = Array.from(
    { length: CODE_LENGTH },
    () => CODE_LETTERS[randomInt(CODE_LETTERS.length)],
  );
  const code = letters.join('');
  return isTaken(code) ? newCode(isTaken) : code;
}
