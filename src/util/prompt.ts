import { modal, toast } from '@/platform/dialog'

export const MISSING = '当前存在必填信息未填写，请填写！'
/** Of a choice that looks whole and lacks something. */
export const CHOOSE_AGAIN = '请重新选择'

/** Why a form goes no further; without a reason, that something is missing. */
export const tellMissing = (text?: string): void => toast(text || MISSING)

export const askToComplete = (): Promise<boolean> =>
  modal({ title: '', content: '此操作将完成当前单据的填报，并且数据将不允许再修改, 是否继续?' })

export const askToLeave = (): Promise<boolean> =>
  modal({ content: '您当前编辑的单据未保存,返回后会丢失,是否确定要返回?' })

/** After a reload. Files that had not arrived when it came cannot be kept. */
export const tellResumed = (lostFiles: boolean): void =>
  lostFiles ? toast('已恢复尚未保存的内容，没有传完的附件请重新添加', 4000) : toast('已恢复尚未保存的内容')
