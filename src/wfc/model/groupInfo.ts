/*
 * Holds the data of groups and their members, filled from partial records over defaults, with the
 * numbers for their kinds and changes. A member stores ids, and its name and portrait are looked
 * up through `names()`.
 */
import { names } from '../names'
import { OPEN } from '../pluginAdapter'

export enum GroupType {
  Normal = 0,
  Free = 1,
  Restricted = 2,
}

export class GroupInfo {
  /** The group's id. */
  target = ''
  name = ''
  portrait = ''
  owner = ''
  type = GroupType.Normal
  memberCount = 0
  /** JSON text; marks customer-service and talent chats. */
  extra = ''
  remark = ''
  updateDt = 0
  memberUpdateDt = 0
  mute = 0
  joinType = 0
  privateChat = 0
  searchable?: number
  historyMessage?: number
  maxMemberCount?: number

  constructor(record: Partial<GroupInfo> = {}) {
    Object.assign(this, record)
  }
}

/**
 * The values are read from the plugin adapter when this module loads, so `OPEN` must be ready by
 * then.
 */
export enum GroupMemberType {
  Removed = OPEN.memberTypes.Removed,
  Normal = OPEN.memberTypes.Normal,
  Manager = OPEN.memberTypes.Manager,
  Owner = OPEN.memberTypes.Owner,
}

export class GroupMember {
  groupId = ''
  memberId = ''
  alias = ''
  extra = ''
  type = GroupMemberType.Normal
  updateDt = 0
  createDt = 0

  constructor(record: Partial<GroupMember> = {}) {
    Object.assign(this, record)
  }

  /**
   * Looked up at each call, so it follows the name source; `alias` plays no part here.
   */
  getName(): string {
    return names().getUserInfo(this.memberId).displayName
  }

  getPortrait(): string {
    return names().getUserInfo(this.memberId).portrait
  }
}

export enum ModifyGroupInfoType {
  Modify_Group_Name = 0,
  Modify_Group_Portrait = 1,
  Modify_Group_Extra = 2,
  Modify_Group_Mute = 3,
  Modify_Group_JoinType = 4,
  Modify_Group_PrivateChat = 5,
  Modify_Group_Searchable = 6,
}
