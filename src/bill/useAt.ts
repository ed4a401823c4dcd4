import { taskOf } from '@/components/process/pageTask'
import { platform } from '@/config'
import { modal } from '@/platform/dialog'
import { inFront } from '@/platform/pages'
import { usePage } from '@/platform/usePage'
import { getCurrPsmInfo, getUserInfo } from '@/store/who'
import { tenantConfig } from '@/util/tenant'
import type { SysBusinessConfig } from '@/api/types'
import type { At } from './define'
import { openBeside, rowOf } from './openBeside'

const noTenant: SysBusinessConfig = {
  id: '',
  amountRule: '2',
  numberRule: '2',
  totalRule: '',
  isRevisePrice: '',
  isSendSupplierData: '',
  isAcceptSupplierData: '',
  maContractRelationInStock: '',
  matterBindingContract: '',
  isSupplierEvaluate: '',
  businessClosureDate: '',
}

/** What the server has left empty is no setting, and a number is compared as its text. */
const known = (record: object = {}): object =>
  Object.fromEntries(
    Object.entries(record).flatMap(([key, value]) =>
      value === null ? [] : [[key, typeof value === 'number' ? String(value) : value]],
    ),
  )

const modes = ['add', 'edit', 'view'] as const

/** What functions of a definition learn about the page and its user; `live` is read anew at every use. */
export function useAt(live: () => Partial<At> = () => ({})): () => At {
  const page = usePage()
  const { options } = page
  const whenInFront = (say: () => Promise<boolean>) => inFront(page).then(say, () => false)
  let last: At['post'] | undefined
  /** While an expired login is renewed the page stays its user's, with all that he was doing on it. */
  function post(): At['post'] {
    const { id, name, phone } = getUserInfo()
    // The portal's documents know their author by his own id, not by that of his post
    const own = platform === 'app_supplier' && { userId: id }
    if (id || !last) last = { ...emptyPost, userId: id, user: name, phone, ...known(getCurrPsmInfo()), ...own }
    return last
  }
  return () => {
    return {
      mode: modes.find((mode) => mode === options.operateType),
      node: taskOf(page).nodeKey,
      fromTask: Boolean(options.taskId && taskOf(page).taskId),
      query: options,
      row: page.handed ? rowOf(page) : undefined,
      approval: false,
      post: post(),
      tenant: { ...noTenant, ...known(tenantConfig()) },
      editable: false,
      gaps: new Set(),
      came: {},
      page: {},
      action: '保存',
      changed: false,
      open: (query) => openBeside(page.path, query),
      // What is known late concerns nobody who has left
      ask: (content) => whenInFront(() => modal({ content })),
      tell: (content, confirmText = '确认') => whenInFront(() => modal({ content, showCancel: false, confirmText })),
      ...live(),
    }
  }
}

const emptyPost = {
  psmId: '',
  psm: '',
  psmFullId: '',
  psmFullName: '',
  ognId: '',
  ogn: '',
  ognFullId: '',
  ognFullName: '',
  dptId: '',
  dpt: '',
  dptFullId: '',
  dptFullName: '',
  posId: '',
  pos: '',
}
