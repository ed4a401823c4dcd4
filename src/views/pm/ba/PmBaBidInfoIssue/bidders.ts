import { effectiveBase, getPmBaBidInfoEnrollPage, getPmBaBidInfoPublicDetailPage } from '@/api/pmba/tender'
import { defineBill, type View } from '@/bill/define'

/** The suppliers of the tender that the page's address names. */
const bidders = (fetchList: typeof getPmBaBidInfoEnrollPage, card: View) =>
  defineBill({
    api: effectiveBase,
    objOpt: { bidOgn: '投标单位' },
    list: {
      fetchList,
      pageSize: 10,
      smartNames: ['bidOgn'],
      filterTypes: {},
      query: ({ query: { bidIssueId } }) => (bidIssueId ? { bidIssueId } : undefined),
      card,
      open: false,
    },
  })

export const enrolled = bidders(getPmBaBidInfoEnrollPage, () => import('./EnrolledCard.vue'))
export const winners = bidders(getPmBaBidInfoPublicDetailPage, () => import('./WinnerCard.vue'))
