/*
 * Derives the register of owners from the projects, one row for each owner id, with invented
 * company details that vary by position. The code of the industry is guessed from the name.
 */
import type { Context } from '../../core/context'
import { text } from '../../core/http'
import { day } from '../../core/store'
import { labelOf } from '../../services/dictionaries/data'
import { projectBase } from '../../services/masterData/index'

export const ownerBase = '/market/PmMarketOwnerReg'

/** Codes of "market_industry_type" by the owner's name. */
const industries: [RegExp, string][] = [
  [/卫生|医/, '0'],
  [/水务/, '6'],
  [/轨道|交通|市政/, '1'],
  [/会展|科创/, '2'],
]
const representatives = ['周国平', '许文斌', '叶丽华', '高建新', '毛晓峰']

/** The owners are those of the firm's projects. */
export function installOwners({ seed, table }: Context): void {
  seed(ownerBase, () => {
    // The map removes duplicates: an owner of several projects keeps its first position, but the
    // name from the last of them.
    const owners = new Map(table(projectBase).rows.map(({ ownerId, owner }) => [text(ownerId), text(owner)]))
    return [...owners].map(([id, name], i) => {
      // The first pattern that fits decides, so their order counts; a name that fits none gets
      // '5'.
      const insdustryType = industries.find(([pattern]) => pattern.test(name))?.[1] ?? '5'
      // The step of 613 keeps the numbers apart: the third owner gets MA2H32796.
      const orgNo = `MA2H${31570 + i * 613}`
      const founded = day(-4000 - i * 311)
      const listed = {
        name,
        creditCode: `91330100${orgNo}X`,
        status: '存续',
        ownerKind: name.endsWith('公司') ? '0' : '2',
      }
      // The row shows the industry's label while the nested record keeps its code, which the bids
      // read. Every fourth row, beginning with the first, is in state '0'.
      return {
        ...listed,
        id,
        version: '1',
        billStateId: i % 4 ? '4' : '0',
        provinceName: '浙江省',
        insdustryType: labelOf('market_industry_type', insdustryType),
        createUser: '蒋欣然',
        createTime: `${day(-200 - i * 20)} 10:15:00`,
        pmbaQichacha: {
          ...listed,
          insdustryType,
          orgNo,
          shortName: name.replace(/(集团)?有限公司$/, ''),
          operName: representatives[i % representatives.length],
          registCapi: `${(i + 2) * 5000}万元人民币`,
          belongOrg: '江州市市场监督管理局',
          startDate: founded,
          termstart: founded,
          checkDate: day(-400 - i * 30),
          updateDate: day(-30),
          address: `江州市滨江新区江南大道 ${118 + i * 46} 号`,
          scope: '建设项目的投资、建设与运营管理。',
          isOnStock: '0',
        },
      }
    })
  })
}
