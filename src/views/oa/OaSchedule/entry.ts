/** An entry of a user's schedule. It has no list and no approval: the calendar leads to it. */
import type { OrgNode } from '@/api/types'
import { defineBill, type RecordOf } from '@/bill/define'
import { code, files, hidden, lines, options, time } from '@/bill/kinds'
import { now, today } from '@/util/date'
import { unique } from '@/util/list'
import { reminders } from '../office/fields'

export const entry = defineBill({
  api: '/admin/sysuserschedule',
  processDefKey: false,
  objOpt: {
    title: '日程标题',
    start: time('开始时间'),
    end: time('结束时间'),
    details: lines('参与人', { person: '姓名', personId: hidden, fullName: '所属组织', avatar: hidden }),
    detailsUser: hidden,
    remindTime: options('提醒', async () => reminders),
    repeatCode: code('重复', 'sys_schedule_repeatCode'),
    attachment: files('附件'),
  },
  form: {
    editable: true,
    dated: false,
    remove: 'delObj',
    start(fresh, { post, query }) {
      const { userId, user: userName, dptId: orgId, dptFullName: org } = post
      Object.assign(fresh, { type: '0', userId, userName, orgId, org })
      // The wheels know no seconds: with them, an end in the same minute would lie before the start
      fresh.start = fresh.end = `${query.calendar || today()} ${now().slice(11, 16)}:00`
      fresh.remindTime = '1'
      fresh.repeatCode = '0'
    },
    required: ['title', 'start', 'end', 'remindTime', 'repeatCode'],
    rules: { remindTime: { message: '提醒时间不能为空' }, repeatCode: { message: '重复时间不能为空' } },
    changes: {
      details: { after: (draft) => void (draft.detailsUser = draft.details.map(({ person }) => person).join(',')) },
    },
  },
})
export type Entry = RecordOf<typeof entry.objOpt>

/** Who holds two posts takes part once. */
export const participantsOf = (users: OrgNode[]) =>
  unique(
    users.map((user) => ({ ...user, person: user.name, personId: user.userId })),
    'personId',
  )
