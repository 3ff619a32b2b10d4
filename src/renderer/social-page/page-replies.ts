import type { Avatar, GroupAvatar } from '../../common/social/people';

export interface Group {
  id: number;
  name: string;
  avatar: GroupAvatar;
  members: number;
  role: string;
  unread: number;
}

export interface Groups {
  groups: Group[];
  invites?: unknown[];
  can_create?: boolean;
  can_find?: boolean;
}

export interface Chat {
  username: string;
  display_name: string;
  avatar: Avatar;
  online: boolean;
  unread: number;
  last?: { mine?: boolean; kind?: string; text?: string } | null;
}
