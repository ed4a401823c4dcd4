/** The states of a document: their class names and words. */
export const states: Record<string, { name: string; text: string }> = {
  0: { name: 'edited', text: '编辑中' },
  1: { name: 'processing', text: '处理中' },
  2: { name: 'cease', text: '已暂停' },
  3: { name: 'stoping', text: '已终止' },
  4: { name: 'completed', text: '已完成' },
}

export const EDITING = '0'
export const PROCESSING = '1'
export const COMPLETED = '4'
