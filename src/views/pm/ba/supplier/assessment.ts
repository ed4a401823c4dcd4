/** How suppliers are judged: the fields that their documents and their file have in common. */
import { childFetchList } from '@/api/pmba/supplierApprove'
import { amount, asEntries, number, options, perLine } from '@/bill/kinds'

/** A line of a prequalification. Without `state`, descriptions that have been disabled since are known, too. */
export const prequalificationLine = (state?: '1') => ({
  evaluationProject: '评价项目',
  standardScore: number('标准分值'),
  itemDesc: perLine(
    'evaluationProjectId',
    options('评价项描述', async ({ evaluationProjectId }) => {
      const descriptions = await childFetchList({ mainId: String(evaluationProjectId), state })
      return asEntries(descriptions)
    }),
  ),
  score: number('对应分值'),
  keyItem: '关键项',
})

export const evaluatedSupplier = { supplier: '供方单位', creditCode: '社会统一信用代码', operName: '法人名' }

export const yearlyResult = {
  signedContractsNum: number('年度签约数量'),
  performedContractsNum: number('履约合同数量'),
  annualOutputValue: amount('年度累计完成产值'),
  annualAssessmentScore: number('年度考核得分'),
  evaluationGrading: '评价定级',
}
