/** The signed-in player, and the groups whose games they share. */
export interface RobloxOwner {
  userId: string;
  groupIds: string[];
}

/** What Roblox tells about an asset; only `error` when it tells nothing. */
export interface AssetMeta {
  assetType?: string;
  displayName?: string;
  creationContext?: {
    creator?: { userId?: string | number; groupId?: string | number };
  };
  error?: string;
}

export interface OwnedAsset {
  id: string;
  type: string;
  name: string;
}

export interface PlaceholderItem {
  id: string;
  type?: string;
  reason: string;
  where: string[];
  lookalike?: string;
}

export function isOwned(meta: AssetMeta, owner: RobloxOwner | null): boolean {
  const creator = meta.creationContext?.creator;
  if (!creator || !owner) return false;
  const { userId, groupId } = creator;
  if (userId !== undefined && String(userId) === owner.userId) return true;
  return groupId !== undefined && owner.groupIds.includes(String(groupId));
}

/** Parts what the player owns from all that is never downloaded. */
export function split(
  metaById: ReadonlyMap<string, AssetMeta>,
  owner: RobloxOwner | null,
  where: Readonly<Record<string, string[]>>,
): { owned: OwnedAsset[]; placeholders: PlaceholderItem[] } {
  const owned: OwnedAsset[] = [];
  const placeholders: PlaceholderItem[] = [];
  for (const [id, meta] of metaById) {
    const places = where[id] ?? [];
    if (meta.error !== undefined) {
      placeholders.push({ id, reason: `not readable (${meta.error})`, where: places });
    } else if (isOwned(meta, owner)) {
      owned.push({ id, type: meta.assetType ?? '', name: meta.displayName ?? '' });
    } else {
      const reason = 'not yours (catalog / other creator): never downloaded';
      placeholders.push({ id, type: meta.assetType, reason, where: places });
    }
  }
  return { owned, placeholders };
}

/** Names a piece of our own that resembles a missing one. */
type Resolver = (item: PlaceholderItem) => string | null;

let resolver: Resolver = () => null;

export function setPlaceholderResolver(fn: Resolver): void {
  resolver = fn;
}

export function resolvePlaceholder(item: PlaceholderItem): string | null {
  try {
    return resolver(item);
  } catch {
    return null;
  }
}
