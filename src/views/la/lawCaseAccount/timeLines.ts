import {
  caseTimeLine,
  deedsTimeLine,
  executionTimeLine,
  minutesTimeLine,
  type LaTimeLineEntry,
} from '@/api/la/LaCaseFinal'
import { formOf, stages } from '../lawsuit/stages'

/** An entry as it is shown, and the record that it opens. */
export interface Step {
  date: string
  info: string
  leads?: { form: string; id: string }
}

interface TimeLine {
  title: string
  ask(caseCode?: string): Promise<LaTimeLineEntry[]>
  stepOf(entry: LaTimeLineEntry): Step
  /** what it says without entries */
  none?: string
}

const step = ({ holdDate, content }: LaTimeLineEntry, form?: string | null, id?: string | null): Step => ({
  date: holdDate ?? '',
  info: content ?? '',
  leads: form && id ? { form, id } : undefined,
})

export const timeLines: TimeLine[] = [
  {
    title: '案件详情',
    ask: caseTimeLine,
    stepOf(entry) {
      const stage = stages.find(({ name }) => entry.content?.includes(`审理业务:${name}`))
      return step(entry, stage && formOf(stage.entity), entry.caseId)
    },
  },
  {
    title: '纪要',
    ask: minutesTimeLine,
    stepOf: (entry) => step(entry, formOf('LaCaseTrialMinutes'), entry.minutesId),
    none: '暂无纪要',
  },
  {
    title: '执行记录',
    ask: executionTimeLine,
    stepOf: (entry) => step(entry, formOf('LaCaseExecutionRegistration'), entry.minutesId),
    none: '暂无执行记录',
  },
  {
    title: '大事迹',
    ask: deedsTimeLine,
    stepOf: ({ content, timestamp, caseId }) =>
      step({ content, holdDate: content?.slice(0, 10) }, timestamp && `/views${timestamp}`, caseId),
  },
]
