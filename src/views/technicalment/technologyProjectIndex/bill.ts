/*
 * Lists units with their figures and opens the records behind a figure on pages that share one
 * component. Each row carries its position in the whole list, which travels to those pages as
 * index.
 */
import { fetchList } from '@/api/pmtechnology/TechnologyProjectIndex'
import { defineBill, type Query } from '@/bill/define'
import { code, hidden } from '@/bill/kinds'

/** The records behind a figure are asked for with the place that its row has in the list. */
async function numbered(query: Query) {
  const page = await fetchList(query)
  // Pages count from 1: page 3 at size 20 starts at (3 - 1) * 20 = 40.
  const first = (Number(query.current) - 1) * Number(query.size)
  return { ...page, records: page.records.map((row, i) => ({ ...row, position: first + i })) }
}

const records = () => import('./FigureRecords.vue')

export default defineBill({
  api: '/pmtechnology/TechnologyProjectIndex',
  processDefKey: false,
  objOpt: {
    name: '完成单位',
    manage: '管理公司',
    project_type_id: code('工程类型', 'programme_type'),
    position: hidden,
  },
  list: {
    fetchList: numbered,
    pageSize: 20,
    orderBy: [],
    smartNames: [],
    filterTypes: { projectState: 30, projectTypeId: 30 },
    query: ({ post }) => (post.ognId ? { orgId: post.ognId } : undefined),
    card: ['name', 'manage'],
    tags: ['project_type_id'],
    // Sent as text, because listOf in figures.ts compares it with the string '0'.
    open: (row) => ({ id: undefined, index: String(row.position), row }),
  },
  pages: { level: records, award: records, opus: records, patent: records, industry: records },
})
