import { join } from 'node:path';
import { type AccountData, createAccounts } from './accounts';
import { listen } from './http';
import { accountRoutes } from './routes/account-routes';
import { siteRoutes } from './routes/site-routes';
import { openStateFile } from './state-file';

export interface ServerOptions {
  /** Where accounts and everything else lie; a server started on the same folder goes on with them. */
  stateFolder: string;
  /** Left out: a free one. */
  port?: number;
  log: (line: string) => void;
  /** The user name of the account that counts as the owner. */
  owner?: string;
  /** What an account gets on its first sign-in, in US dollars. */
  starterUsd?: number;
}

export interface RunningServer {
  url: string;
  close(): Promise<void>;
}

/** The product server for this computer: the same calls, with real state, on loopback only. */
export async function startServer(options: ServerOptions): Promise<RunningServer> {
  const { stateFolder, port = 0, log, owner, starterUsd = 5 } = options;
  const accounts = createAccounts(
    openStateFile<AccountData>(join(stateFolder, 'accounts.json'), { accounts: {}, tokens: {} }),
    owner,
  );
  const routes = {
    ...accountRoutes(accounts, starterUsd),
    ...siteRoutes(join(stateFolder, 'update')),
  };
  return listen(routes, port, log);
}
