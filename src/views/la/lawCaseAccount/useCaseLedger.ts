import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { getTreeIncludeOgnAndDept } from '@/api/admin/org'
import type { AnyBill, Query } from '@/bill/define'
import { useBillList } from '@/bill/list/useBillList'
import { useDict } from '@/components/useDict'
import { tellUnanswered } from '@/router/tellUnanswered'
import { getCurrPsmInfo } from '@/store/who'

const tickLists = [
  { key: 'sf', label: '是否终结', dictionary: 't_or_f' },
  { key: 'conclude', label: '是否审结', dictionary: 'la_sfsj' },
  { key: 'executing', label: '执行状态', dictionary: 'la_zxzt' },
  { key: 'crimeType', label: '案发类型', dictionary: 'la_aflx' },
  { key: 'ourPosition', label: '我方地位', dictionary: 'la_wfdw' },
  { key: 'attachmentStatus', label: '保全状态', dictionary: 'preservation_status' },
] as const

/** A swipe is longer than so many px, and over within so many ms. */
const SWIPE = { length: 50, time: 2000 }

/** The cases of an organisation, narrowed in a drawer. What is chosen there counts from the next request on. */
export function useCaseLedger(bill: AnyBill) {
  const post = getCurrPsmInfo()
  const opening = {
    // Holds the id, whatever its name says
    ognFullId: post?.ognId ?? '',
    sf: '1',
    crimeType: '',
    attachmentStatus: '',
    executing: '',
    ourPosition: '',
    conclude: '',
  }
  const filter = reactive({ ...opening })
  const organisation = ref(post?.ogn)
  const rows = useBillList(bill, bill.list, filter)

  const ticks = tickLists.map(({ key, label, dictionary }) => {
    const entries = useDict(dictionary)
    const options = () => (entries.value ?? []).map((entry) => ({ label: entry.label, value: String(entry.value) }))
    return {
      label,
      options,
      chosen: () => filter[key].split(',').filter(Boolean),
      tick(chosen: string | string[]) {
        const ticked = new Set([chosen].flat())
        filter[key] = options()
          .flatMap(({ value }) => (ticked.has(value) ? value : []))
          .join(',')
      },
    }
  })

  const drawer = ref(false)
  const tree = shallowRef<Query[]>([])
  watch(drawer, async (open) => {
    if (!open || tree.value.length || !filter.ognFullId) return
    const nodes = await getTreeIncludeOgnAndDept(filter.ognFullId).catch(tellUnanswered)
    tree.value = (nodes ?? []).map((node) => ({ ...node }))
  })

  function okHolder(): void {
    drawer.value = false
    void rows.list.restart()
  }

  let touched = { x: 0, y: 0, time: 0 }
  const touchOf = ({ changedTouches, timeStamp }: TouchEvent) => ({
    x: changedTouches[0]?.clientX ?? 0,
    y: changedTouches[0]?.clientY ?? 0,
    time: timeStamp,
  })

  return {
    rows,
    ticks,
    drawer,
    tree,
    organisation,
    isFiltered: computed(() => JSON.stringify(filter) !== JSON.stringify(opening)),
    okHolder,
    refresh(): void {
      Object.assign(filter, opening)
      organisation.value = post?.ogn
      okHolder()
    },
    treeConfirm([node]: { id: unknown; name: unknown }[]): void {
      if (!node) return
      filter.ognFullId = String(node.id)
      organisation.value = String(node.name)
    },
    touchStart: (event: TouchEvent): void => void (touched = touchOf(event)),
    touchEnd(event: TouchEvent): void {
      const { x, y, time } = touchOf(event)
      const across = Math.abs(x - touched.x)
      // A thumb that scrolls drifts sideways, too
      const scrolls = Math.abs(y - touched.y) > across
      if (!scrolls && time - touched.time <= SWIPE.time && across > SWIPE.length) drawer.value = x < touched.x
    },
  }
}
