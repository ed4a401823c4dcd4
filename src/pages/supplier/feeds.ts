/** What a supplier follows on his first page. Each feed is a list of its own. */
import { homeNotices, industryNews, news, type SysHomeNotice } from '@/api/home'
import type { AnyBill, AnyList } from '@/bill/define'
import { useBillList } from '@/bill/list/useBillList'
import { openDocument, openNoticePage } from '@/components/list/openNotice'
import { openPage } from '@/platform/pages'
import { onStored } from '@/platform/usePage'
import { useUserStore } from '@/store/user'
import { today } from '@/util/date'
import tenders from '@/views/pm/ba/PmBaBidInfoEnroll/bill'
import tasks from '@/views/supplier/PmConstructionTaskLedger/bill'
import orders from '@/views/supplier/PmMiMrOrder/bill'
import { useSearchedList } from '../home/lists'

const SIZE = 10

/**
 * Spreads the tenders' own list first, so that the settings below win over it.
 */
const invited: AnyList = {
  ...tenders.list!,
  smartNames: ['bidName', 'endDate', 'makeDate'],
  filterTypes: {
    publicState: 31,
    endDate: 13,
    makeOgn: 40,
    createTime: 20,
    bidCategory: 30,
    purchaseType: 30,
    payDeposit: 30,
    bidType: 30,
    offerAsk: 30,
    creditCode: 30,
    state: 30,
  },
  // A function, so that the date is worked out when the query is asked for and not once when the
  // module loads. An app left open overnight would otherwise keep the old day.
  query: () => ({ endDate: today(), entityExt: { publicState: [0, 1] } }),
  // A row without an id hands the form the text "null" in its place; `bidIssueId` goes along in
  // either case.
  open: ({ bidIssueId, id }) => ({ page: '/views/pm/ba/PmBaBidInfoEnroll/form', bidIssueId, id: id || 'null' }),
}

/**
 * Typed like the list it comes from, which may be undefined; hence the `!` where it is used,
 * though an object is always built here.
 */
const plans: typeof tasks.list = {
  ...tasks.list!,
  pageSize: SIZE,
  card: ['taskName', ['projectName', 'taskState']],
  tags: ['scheduledStartTime', 'scheduledEndTime'],
  open: ({ taskId }) => ({ page: '/views/supplier/PmConstructionTaskLedger/form', operateType: 'view', id: taskId }),
}

/**
 * `tabs: undefined` has to be spelled out, because leaving it away would keep the tabs of the
 * spread list. The last entry of the card joins number and unit without a space, so 12 and "t"
 * read "12t".
 */
const ordered: typeof orders.list = {
  ...orders.list!,
  orderBy: ['requireInDate:desc'],
  smartNames: ['projectName', 'contractName'],
  filterTypes: false,
  tabs: undefined,
  query: { allFlag: false },
  card: ['projectName', 'contractName', ['material', (_, show) => show('orderNumber') + show('unit')]],
  // Hands over the row itself instead of an id, and repeats as text the flag with which the list
  // was asked.
  open: (row) => ({ page: '/views/supplier/PmMiMrOrder/form', operateType: 'view', allFlag: 'false', row }),
}

/**
 * The rows are given twice: spread out for whoever steers the feed, and whole beside the bill and
 * settings from which the cards are drawn.
 */
function useDocuments(bill: AnyBill, settings: AnyList) {
  const rows = useBillList(bill, settings)
  return { ...rows, cards: { bill, settings, rows } }
}

export function useFeeds() {
  const announced = {
    公司新闻: useSearchedList(SIZE, (page, smartVal) =>
      news.fetchList({
        ...page,
        smartVal,
        smartNames: ['title', 'introduction', 'createTime', 'createUser'],
        billStateId: 2,
        desc: 'bill_date',
      }),
    ),
    通知公告: useSearchedList(SIZE, (page, smartVal) =>
      homeNotices.fetchList({
        ...page,
        smartVal,
        smartNames: ['title', 'releaseDate'],
        orderBy: ['releaseDate:desc'],
        isRead: '1',
      }),
    ),
    行业新闻: useSearchedList(SIZE, (page, smartVal) =>
      industryNews.fetchList({
        ...page,
        smartVal,
        smartNames: ['title', 'finishedTime'],
        orderBy: ['finishedTime:desc'],
        billStateId: '4',
        entityExt: { tenantType: ['0', '2'] },
        filterTypes: JSON.stringify({ tenantType: 30, finishedTime: 20 }),
      }),
    ),
  }
  // Covers just the searched lists; the bill lists are made by useBillList and do not pass through
  // here. Nothing is awaited, so a slow feed does not hold up the others.
  for (const { list } of Object.values(announced)) {
    void list.reload()
    onStored(list.refresh)
  }

  // Keys keep the order in which they are written, so the feeds of both sorts are mixed here in
  // the order the caller gets when it walks through them.
  return {
    公司新闻: announced.公司新闻,
    通知公告: announced.通知公告,
    招标信息: useDocuments(tenders, invited),
    施工计划: useDocuments(tasks, plans!),
    行业新闻: announced.行业新闻,
    项目订单: useDocuments(orders, ordered!),
  }
}

const RECORD = '4'

/**
 * The type is compared as text, so 4 and "4" both count as a record. A record whose path ends in
 * "/index" opens as a document; another path is opened as it stands, with nothing put before it.
 * Any other type goes to the notice page together with its neighbours, and there the current menu
 * is not set here.
 */
export function openPortalNotice(notice: SysHomeNotice, list: SysHomeNotice[], index: number): void {
  if (String(notice.type) !== RECORD) return openNoticePage(notice, list, index)
  useUserStore().SET_MENU(notice)
  if (notice.path.endsWith('/index')) openDocument(notice)
  else openPage(notice.path, { id: notice.sourceId, operateType: 'view' })
}
