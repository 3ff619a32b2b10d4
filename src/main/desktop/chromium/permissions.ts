import type { PageGuard } from '../desktop';
import type { Session } from './devtools';

export class PagePermissions {
  constructor(
    readonly browser: Session,
    readonly guard: PageGuard | null,
  ) {}
  judgeFrame(_url: string): void {}
}
