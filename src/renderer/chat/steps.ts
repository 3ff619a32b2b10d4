import { h } from '../elements';

/**
 * What the AI does between two things that it says. The newest step shows; those before it fold away
 * above their opener, which stands beside whatever comes next.
 */
export class Steps {
  readonly opener = h('button', { type: 'button', class: 'earlier', hidden: true });
  private readonly over: HTMLElement[] = [];
  private newest: HTMLElement | null = null;

  constructor() {
    this.opener.ariaLabel = 'Steps of the AI';
    this.opener.ariaExpanded = 'false';
    this.opener.onclick = () => {
      this.opener.ariaExpanded = String(!this.isOpen);
      for (const step of this.over) step.hidden = !this.isOpen;
    };
  }

  next(text: string): HTMLElement {
    this.end();
    this.newest = h('div', { class: 'line st', text });
    return this.newest;
  }

  end(): void {
    if (!this.newest) return;
    this.newest.hidden = !this.isOpen;
    this.over.push(this.newest);
    this.opener.before(this.newest);
    // That it was thinking is nothing to look up.
    if (!this.newest.textContent?.startsWith('Thinking')) this.opener.hidden = false;
    this.newest = null;
  }

  private get isOpen(): boolean {
    return this.opener.ariaExpanded === 'true';
  }
}
