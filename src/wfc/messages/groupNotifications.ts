import { names } from '../names'
import { NotificationMessageContent } from './messageContent'
import { MessageContentType } from './types'
import { digits, texts, type WireOf } from './wire'

/** Something happened to a group. The names in the sentence are those of the moment when it is shown. */
export abstract class GroupNotificationContent extends NotificationMessageContent {
  groupId = ''

  protected member(userId: string): string {
    return names().getGroupMemberDisplayName(this.groupId, userId)
  }

  protected members(userIds: string[]): string {
    return userIds.map((id) => ` ${this.member(id)}`).join('')
  }

  protected actor(userId: string): string {
    return this.fromSelf ? '您' : this.member(userId)
  }

  /** As `actor`, for the changes of aliases and extra data. */
  protected aliasActor(userId: string): string {
    return this.fromSelf ? '你' : aliasOf(userId, this.groupId)
  }
}

function aliasOf(userId: string, groupId?: string): string {
  const { friendAlias, displayName } = names().getUserInfo(userId, false, groupId)
  return friendAlias || displayName || userId
}

const whose = (memberId: string): string => (memberId ? `${aliasOf(memberId)}的` : '')

export class CreateGroupNotification extends GroupNotificationContent {
  constructor(
    public creator = '',
    public groupName = '',
  ) {
    super(MessageContentType.CreateGroup_Notification)
  }

  protected override wire(): WireOf<CreateGroupNotification> {
    return { binaryContent: { g: 'groupId', n: 'groupName', o: 'creator' } }
  }

  formatNotification(): string {
    return `${this.fromSelf ? '您' : names().getUserDisplayName(this.creator)}创建了群组 ${this.groupName}`
  }
}

export class AddGroupMemberNotification extends GroupNotificationContent {
  constructor(
    public invitor = '',
    public invitees: string[] = [],
  ) {
    super(MessageContentType.AddGroupMember_Notification)
  }

  protected override wire(): WireOf<AddGroupMemberNotification> {
    return { binaryContent: { g: 'groupId', o: 'invitor', ms: ['invitees', texts] } }
  }

  formatNotification(): string {
    const { invitor, invitees, fromSelf } = this
    if (invitees.length === 1 && invitees[0] === invitor) {
      return fromSelf ? '您加入了群组' : `${this.member(invitor)} 加入了群组`
    }
    const invited = invitees.map((id) => ` ${names().getUserDisplayName(id)}`).join('')
    return `${this.actor(invitor)}邀请:${invited}加入了群组`
  }
}

export class KickOffGroupMemberNotification extends GroupNotificationContent {
  constructor(
    public operator = '',
    public kickedMembers: string[] = [],
  ) {
    super(MessageContentType.KickOffGroupMember_Notification)
  }

  protected override wire(): WireOf<KickOffGroupMemberNotification> {
    return { binaryContent: { g: 'groupId', ms: ['kickedMembers', texts], o: 'operator' } }
  }

  formatNotification(): string {
    return `${this.actor(this.operator)}把 ${this.members(this.kickedMembers)} 移除了群组`
  }
}

export class KickOffGroupMemberVisibleNotification extends KickOffGroupMemberNotification {
  override type: MessageContentType | undefined = MessageContentType.KickOffGroupMember_Visible_Notification
}

export class QuitGroupNotification extends GroupNotificationContent {
  constructor(public operator = '') {
    super(MessageContentType.QuitGroup_Notification)
  }

  protected override wire(): WireOf<QuitGroupNotification> {
    return { binaryContent: { g: 'groupId', o: 'operator' } }
  }

  formatNotification(): string {
    return `${this.actor(this.operator)}退出了群组`
  }
}

export class QuitGroupVisibleNotification extends QuitGroupNotification {
  override type: MessageContentType | undefined = MessageContentType.QuitGroup_Visible_Notification
}

export class DismissGroupNotification extends GroupNotificationContent {
  constructor(public operator = '') {
    super(MessageContentType.DismissGroup_Notification)
  }

  protected override wire(): WireOf<DismissGroupNotification> {
    return { binaryContent: { g: 'groupId', o: 'operator' } }
  }

  formatNotification(): string {
    return `${this.actor(this.operator)}解散了群组`
  }
}

export class TransferGroupOwnerNotification extends GroupNotificationContent {
  constructor(
    public operator = '',
    public newOwner = '',
  ) {
    super(MessageContentType.TransferGroupOwner_Notification)
  }

  protected override wire(): WireOf<TransferGroupOwnerNotification> {
    return { binaryContent: { g: 'groupId', o: 'operator', m: 'newOwner' } }
  }

  formatNotification(): string {
    return `${this.actor(this.operator)}把群转让给了 ${this.member(this.newOwner)}`
  }
}

export class ChangeGroupNameNotification extends GroupNotificationContent {
  constructor(
    public operator = '',
    public name = '',
  ) {
    super(MessageContentType.ChangeGroupName_Notification)
  }

  protected override wire(): WireOf<ChangeGroupNameNotification> {
    return { binaryContent: { g: 'groupId', n: 'name', o: 'operator' } }
  }

  formatNotification(): string {
    return `${this.actor(this.operator)}修改群名称为：${this.name}`
  }
}

export class ModifyGroupAliasNotification extends GroupNotificationContent {
  memberId = ''

  constructor(
    public operator = '',
    public alias = '',
  ) {
    super(MessageContentType.ModifyGroupAlias_Notification)
  }

  protected override wire(): WireOf<ModifyGroupAliasNotification> {
    return { binaryContent: { g: 'groupId', n: 'alias', o: 'operator', m: 'memberId' } }
  }

  formatNotification(): string {
    return `${this.aliasActor(this.operator)}修改${whose(this.memberId)}群昵称为${this.alias}`
  }
}

export class ChangeGroupPortraitNotification extends GroupNotificationContent {
  constructor(public operator = '') {
    super(MessageContentType.ChangeGroupPortrait_Notification)
  }

  protected override wire(): WireOf<ChangeGroupPortraitNotification> {
    return { binaryContent: { g: 'groupId', o: 'operator' } }
  }

  formatNotification(): string {
    return ''
  }
}

export class MuteGroupNotification extends GroupNotificationContent {
  constructor(
    public operator = '',
    public muteType?: number,
  ) {
    super(MessageContentType.MuteGroup_Notification)
  }

  protected override wire(): WireOf<MuteGroupNotification> {
    return { binaryContent: { g: 'groupId', o: 'operator', n: ['muteType', digits] } }
  }

  formatNotification(): string {
    return `${this.actor(this.operator)} ${this.muteType === 0 ? '关闭' : '开启'}了全员禁言`
  }
}

const joinRules = [' 开放了加入群组功能', ' 仅允许群成员邀请加入群组', ' 只关闭了加入群组功能']

export class ChangeJoinTypeNotification extends GroupNotificationContent {
  constructor(
    public operator = '',
    public joinType?: number,
  ) {
    super(MessageContentType.ChangeJoinType_Notification)
  }

  protected override wire(): WireOf<ChangeJoinTypeNotification> {
    return { binaryContent: { g: 'groupId', o: 'operator', n: ['joinType', digits] } }
  }

  formatNotification(): string {
    return this.actor(this.operator) + (joinRules[this.joinType ?? -1] ?? '')
  }
}

export class ChangePrivateChatNotification extends GroupNotificationContent {
  constructor(
    public operator = '',
    public privateChatType?: number,
  ) {
    super(MessageContentType.ChangePrivateChat_Notification)
  }

  protected override wire(): WireOf<ChangePrivateChatNotification> {
    return { binaryContent: { g: 'groupId', o: 'operator', n: ['privateChatType', digits] } }
  }

  formatNotification(): string {
    return `${this.actor(this.operator)} ${this.privateChatType === 0 ? '开启' : '关闭'}了成员私聊`
  }
}

export class SetGroupManagerNotification extends GroupNotificationContent {
  constructor(
    public operator = '',
    public setManagerType?: number,
    public memberIds: string[] = [],
  ) {
    super(MessageContentType.SetGroupManager_Notification)
  }

  protected override wire(): WireOf<SetGroupManagerNotification> {
    return {
      binaryContent: { g: 'groupId', o: 'operator', n: ['setManagerType', digits], ms: ['memberIds', texts] },
    }
  }

  formatNotification(): string {
    const change = this.setManagerType === 0 ? '取消了管理员' : '设置为了管理员'
    return `${this.actor(this.operator)}把 ${this.members(this.memberIds)} ${change}`
  }
}

export class MuteGroupMemberNotification extends GroupNotificationContent {
  constructor(
    public operator = '',
    public muteFlag?: number,
    public memberIds: string[] = [],
  ) {
    super(MessageContentType.MuteGroupMember_Notification)
  }

  protected override wire(): WireOf<MuteGroupMemberNotification> {
    return { binaryContent: { g: 'groupId', o: 'operator', n: ['muteFlag', digits], ms: ['memberIds', texts] } }
  }

  formatNotification(): string {
    const change = this.muteFlag === 1 ? '设置了禁言' : '取消了禁言'
    return `${this.actor(this.operator)}把${this.members(this.memberIds)}${change}`
  }
}

export class AllowGroupMemberNotification extends GroupNotificationContent {
  constructor(
    public operator = '',
    public allowFlag?: number,
    public memberIds: string[] = [],
  ) {
    super(MessageContentType.AllowGroupMember_Notification)
  }

  protected override wire(): WireOf<AllowGroupMemberNotification> {
    return { binaryContent: { g: 'groupId', o: 'operator', n: ['allowFlag', digits], ms: ['memberIds', texts] } }
  }

  formatNotification(): string {
    const change = this.allowFlag === 0 ? '取消群禁言时发言权限' : '允许群禁言时发言'
    return `${this.actor(this.operator)}把${this.members(this.memberIds)}${change}`
  }
}

export class ModifyGroupExtraNotification extends GroupNotificationContent {
  constructor(
    public operator = '',
    public groupExtra = '',
  ) {
    super(MessageContentType.ModifyGroupExtra_Notification)
  }

  protected override wire(): WireOf<ModifyGroupExtraNotification> {
    return { binaryContent: { g: 'groupId', n: 'groupExtra', o: 'operator' } }
  }

  formatNotification(): string {
    return `${this.aliasActor(this.operator)}修改群附加信息为${this.groupExtra}`
  }
}

export class ModifyGroupMemberExtraNotification extends GroupNotificationContent {
  memberId = ''

  constructor(
    public operator = '',
    public groupMemberExtra = '',
  ) {
    super(MessageContentType.ModifyGroupMemberExtra_Notification)
  }

  protected override wire(): WireOf<ModifyGroupMemberExtraNotification> {
    return { binaryContent: { g: 'groupId', n: 'groupMemberExtra', o: 'operator', m: 'memberId' } }
  }

  formatNotification(): string {
    return `${this.aliasActor(this.operator)}修改${whose(this.memberId)}群成员信息为${this.groupMemberExtra}`
  }
}
