import type { Page } from 'playwright-core';

/** Long enough for a Build on a busy machine; every wait ends as soon as it can. */
const PATIENCE = 120_000;

/** A player at the application's page, who sees it, types and presses buttons, and nothing else. */
export class Player {
  constructor(private readonly page: Page) {}

  /** The first start on a computer begins with a welcome that offers it. */
  async signUp(name: string, { firstStart = true, invite = '' } = {}): Promise<void> {
    if (!firstStart) await this.press('Sign in');
    await this.press(firstStart ? 'Create a free account' : 'New here? Create a free account');
    for (const [field, text] of [
      ['Username', name],
      ['Password', 'a long secret'],
      ['Type the password again', 'a long secret'],
      ['Friend’s invite link (optional)', invite],
    ] as const) {
      await this.page.getByLabel(field, { exact: true }).fill(text);
    }
    await this.page.getByLabel('I agree to the').check();
    await this.press('Create account');
    // Behind the Social page, for who came by an invite.
    await this.sees(`Signed in as ${name}.`);
  }

  async press(button: string | RegExp): Promise<void> {
    // A message behind an open dialog has buttons, too.
    const within = this.page.locator(':not([inert] *)');
    await this.page.getByRole('button', { name: button, exact: true }).and(within).first().click();
  }

  /** Types a wish and presses Build. */
  async build(text: string): Promise<void> {
    await this.page.locator('#modeBuild').click();
    await this.page.getByLabel('What do you want to make?').fill(text);
    await this.press('Build');
  }

  /** What stands in the box to type in. */
  typed(): Promise<string> {
    return this.page.getByLabel('What do you want to make?').inputValue();
  }

  async ask(question: string): Promise<void> {
    await this.page.locator('#modeChat').click();
    await this.page.getByLabel('What do you want to make?').fill(question);
    await this.page.keyboard.press('Enter');
  }

  /** Waits until the chat says it, after what the player wrote last. */
  async reads(text: string): Promise<void> {
    await this.line(text).waitFor({ timeout: PATIENCE });
  }

  /** Waits until a Build has come to this step, which may be folded away by now. */
  async sees(step: string): Promise<void> {
    await this.line(step).waitFor({ timeout: PATIENCE, state: 'attached' });
  }

  /** All that the chat says, oldest first. */
  async chat(): Promise<string> {
    return (await this.page.locator('#lines .line').allTextContents()).join('\n');
  }

  private line(text: string) {
    return this.page.locator('#lines .line:not(:has(~ .me))', { hasText: text }).last();
  }
}
