import { afterAll, afterEach, beforeAll, expect } from 'vitest';
import {
  type Answers,
  type Host,
  type PageBrowser,
  READY,
  startPageBrowser,
  type TestPage,
} from './page';

export interface OpenPage extends TestPage {
  /** The texts of the chat's lines, or only of one kind: ".err". */
  lines(kind?: string): Promise<string[]>;
}

/**
 * Gives the tests of one file a browser, and each a page for a player who is signed in and connected.
 * After a test its page must have had no problem.
 */
export function usePages(): (answers?: Answers, host?: Partial<Host>) => Promise<OpenPage> {
  let browser: PageBrowser;
  let open: TestPage;
  beforeAll(async () => {
    browser = await startPageBrowser();
  });
  afterEach(async () => {
    await open.page.close();
    expect(open.problems).toEqual([]);
  });
  afterAll(() => browser?.closePages());

  return async (answers = {}, host = {}) => {
    open = await browser.open({ ...READY, ...answers }, host);
    const { page } = open;
    // Who is signed in begins on the Social page.
    await page.locator(host.social ? '#socialPage' : '#checklist .good >> nth=1').waitFor();
    return {
      ...open,
      lines: (kind = '') => page.locator(`#lines .line${kind}`).allTextContents(),
    };
  };
}

/** A reply that the test gives when it is time. */
export function later<T>() {
  let give: (reply: T) => void = () => {};
  const reply = new Promise<T>((resolve) => {
    give = resolve;
  });
  return { reply, give };
}
