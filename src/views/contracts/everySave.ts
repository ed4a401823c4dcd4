import type { At } from '@/bill/define'

/** For a form: a question of "提交" and "流转" that a plain save asks, too. */
export const onEverySave = <R, P>(question: (record: R, at: At<P>) => Promise<boolean>) => ({
  questions: [question],
  guard: (record: R, at: At<P>) => at.action !== '保存' || question(record, at),
})
