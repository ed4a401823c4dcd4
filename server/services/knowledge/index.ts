import type { Context } from '../../core/context'
import { entries } from './data'
import { day, idOf } from '../../core/store'

/** What the firm knows, as its knowledge base shows it; the last entry waits for its release. */
export function installKnowledge({ table, seed }: Context): void {
  const certificate = () => table('/admin/sys-file').find((file) => file.type === 'pdf')?.id
  seed('/oa/OaKnowledge', () =>
    entries.map(([type, title, urgencyId, keywords, situation, createUser, age], i) => ({
      id: idOf(`knowledge ${title}`),
      typeId: type && idOf(`knowledge type ${type}`),
      type,
      title,
      urgencyId,
      keywords,
      situation,
      createUser,
      billDate: day(-age),
      createTime: `${day(-age)} 10:10:00`,
      billStateId: i < entries.length - 1 ? '2' : '0',
      billState: i < entries.length - 1 ? '已发布' : '未发布',
      attachment: i === 0 ? certificate() : '',
    })),
  )
}
