import { taskOf } from '@/components/process/pageTask'
import { modal } from '@/platform/dialog'
import { usePage } from '@/platform/usePage'
import { getCurrPsmInfo, getUserInfo } from '@/store/who'
import { tenantConfig } from '@/util/tenant'
import type { SysBusinessConfig } from '@/api/types'
import type { At } from './define'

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

const modes = ['add', 'edit', 'view'] as const

/** What functions of a definition learn about the page and its user; `live` is read anew at every use. */
export function useAt(live: () => Partial<At> = () => ({})): () => At {
  const page = usePage()
  const { options } = page
  return () => {
    const { id, name, phone } = getUserInfo()
    const nobody = { userId: id, user: name, phone }
    return {
      mode: modes.find((mode) => mode === options.operateType),
      node: taskOf(page).nodeKey,
      query: options,
      approval: false,
      post: { ...emptyPost, ...nobody, ...getCurrPsmInfo() },
      tenant: { ...noTenant, ...tenantConfig() },
      editable: false,
      page: undefined,
      action: '提交',
      ask: (content) => modal({ content }),
      tell: (content, confirmText = '确认') => modal({ content, showCancel: false, confirmText }),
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
