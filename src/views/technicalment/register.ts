/** The five registers of what the firm has developed. Each has a list of its own and a tab in the standing book. */
import { defineBill, type Bill, type Fields, type List, type RecordOf } from '@/bill/define'
import { code, shown } from '@/bill/kinds'
import { withoutRecords } from '@/bill/rules'

export const researchActivity = code('科技成果研究活动', 'research_activity')
export const research = { researchActivity, researchActivityName: '科技成果研究活动' }
export const professionalType = code('专业类别', 'professional_type')

/** The project index finds a record by the path that the server keeps beside this name, so the name is never typed. */
export const unit = shown

type Register<F extends Fields> = Pick<Bill<F>, 'api' | 'processDefKey' | 'objOpt'> & {
  list: Omit<List<RecordOf<F>>, 'pageSize'>
  datedLate?: true
}

export const register = <F extends Fields>({ list, datedLate, ...bill }: Register<F>) =>
  defineBill<F>({
    ...bill,
    list: { pageSize: 20, open: () => ({ standingBook: 'false' }), ...list },
    form: {
      datedLate,
      tabs: (usual, _, { query: { standingBook } }) =>
        standingBook && standingBook !== 'false' ? withoutRecords(usual) : usual,
    },
  })
