/*
 * Lays out a supplier's project board, and builds the address of a dashboard outside the app. One
 * request feeds all panes: each picks its part of the figures and has it drawn by a function from
 * the charts. Before the figures arrive the same functions run on empty lists, so the layout
 * stands from the beginning.
 */
import { dataBoard, type DataBoard, type Ranked } from '@/api/supplier/board'
import { pane, type Board, type Pane } from '@/components/board/board'
import type { Chart } from '@/components/chart/chart'
import { openPage } from '@/platform/pages'
import { useUserStore } from '@/store/user'
import { fold, foldOf, pie, ranking, ring } from './charts'

/** The outside dashboard knows the user by his token, which goes to no other address than that of the settings. */
export function dashboardAddress(setting = import.meta.env.VITE_SUPPLIER_BOARD_URL): string | undefined {
  if (!setting) return undefined
  // A setting that already has a query is continued with "&", another one starts it with "?".
  // Encoding keeps the token whole: "a+b" is sent as "a%2Bb", where a bare plus would be read as a
  // space.
  return `${setting}${setting.includes('?') ? '&' : '?'}accessToken=${encodeURIComponent(useUserStore().access_token)}`
}

export const board: Board = (ask) => {
  const feed = ask(() => dataBoard())
  // While the figures are undefined the drawing gets an empty object, so it can take fields out of
  // it without failing. Each drawing must therefore provide for a missing field, as the `?? []`
  // below do.
  const chart = (draw: (figures: DataBoard) => Chart, name?: string): Pane =>
    pane(feed, (figures = {}) => [{ chart: draw(figures) }], name)
  const ranked = (list?: Ranked[] | null) => ranking(list ?? [], '项目金额', 8)
  // A function and not a value, because the feed is still empty when the board is built. The chart
  // and the tap on "more" each read what is there at their time.
  const months = () => foldOf(feed.value()?.incomeStatistics ?? [])

  return [
    {
      panes: [
        pane(feed, (figures) => [
          {
            tiles: [
              { name: '在施项目', num: figures?.inProjectNum ?? 0, color: 'color_b', idle: !figures },
              { name: '合同数量', num: figures?.contractNum ?? 0, color: 'color_p', idle: !figures },
              { name: '合同金额', num: figures?.contractAmount ?? 0, color: 'color_g', idle: !figures },
              { name: '收款金额', num: figures?.receiptAmount ?? 0, color: 'color_o', idle: !figures },
            ],
          },
        ]),
      ],
    },
    {
      panes: [
        chart(({ provincialArea }) => pie(provincialArea ?? []), '项目地区'),
        chart(({ contractTypeAmount }) => pie(contractTypeAmount ?? []), '合同类型'),
      ],
    },
    {
      panes: [
        chart(({ partAProject }) => ring(partAProject ?? []), '甲方项目'),
        chart(({ qualification }) => ring(qualification ?? []), '签约资质'),
      ],
    },
    {
      title: '产值/收入统计',
      // The months travel as text in the address, in the shape that foldIn takes apart.
      more: () => openPage('/pages/supplier/project/ColFoldEchartx', { list: JSON.stringify(months()) }),
      panes: [chart(() => fold(months()))],
    },
    {
      panes: [
        chart(({ top10Client }) => ranked(top10Client), 'TOP10客户'),
        chart(({ top10Mart }) => ranked(top10Mart), 'TOP10市场'),
      ],
    },
    {
      title: '应收款TOP10客户',
      panes: [chart(({ top10ReceivableClient }) => ranking(top10ReceivableClient ?? [], '应收款金额', 10))],
    },
  ]
}
