import type { ReplyOf, ServerReply } from '../../common/server-reply';
import type { ReplyTo } from '../../common/social/replies';
import type { SocialOptions } from '../../common/social-call';
import type { CallRecord } from './call';
import type { CallWindow } from './window';

/** What the page around it gives the call service. */
export interface CallHost {
  call(path: string, options?: SocialOptions): Promise<ServerReply>;
  /** A short notice outside the call window. */
  toast?(text: string): void;
  /** A telephone: the page behind the call must not scroll. */
  phone?: boolean;
}

export type EndReason = 'hangup' | 'no_mic' | 'no_connect' | 'blocked' | 'report';

/** What the pieces of a call are given first. */
export interface Phone {
  /** The one call, or none. */
  readonly call: CallRecord | null;
  /** Another one after each change of account. */
  readonly host: CallHost | null;
  readonly view: CallWindow;
  /** Never raises. Without a body it asks; with one, even an empty one, it sends. */
  ask<Path extends string, Body extends object | undefined = undefined>(
    path: Path,
    body?: Body,
    /** Another one than the present. */
    to?: CallHost | null,
  ): Promise<ReplyOf<ReplyTo<Body extends object ? 'POST' : 'GET', Path>>>;
  /** Ends what runs and shows the text, for as many ms or, with 0, until OK. */
  finish(text: string, closeAfter: number): void;
  /** Shows what came of something, without ending a call that has begun since. */
  tell(text: string, closeAfter: number): void;
  /** Tells the server, too. */
  hangUp(reason?: EndReason, closeAfter?: number): void;
  accept(): void;
  decline(): void;
}

/** The address of a call, or of something that is done with it. */
export const callPath = <What extends string>({ id }: CallRecord, what: What) =>
  `/social/calls/${id}/${what}` as const;
