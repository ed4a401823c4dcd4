import { defineBill, type At } from '@/bill/define'
import { date, files, fixed, long, number, yesNo } from '@/bill/kinds'
import { filteredBy, withoutApproval } from '@/bill/rules'
import {
  byContract,
  contractFacts,
  named,
  parties,
  subcontractType,
  subject,
  unlessSealed,
} from '../settlement/underContract'

const answers = [
  'meetConditions',
  'qualityIssues',
  'qualityCorrective',
  'consentPenalty',
  'againIn',
  'periodDelay',
  'periodDelaySub',
  'periodDelaySubPenalty',
] as const

/** Most completions need none, and their labels are whole sentences. */
const explanation = <K extends string>(key: K) => ({
  visible: (completion: Record<K, string>, { editable }: At): boolean => editable || Boolean(completion[key]),
})

export default defineBill({
  api: '/pmba/PmBaSubcontractComplete',
  objOpt: {
    ...subject,
    billDate: date('签约日期'),
    enterDate: date('实际进场时间'),
    endDate: date('施工完成日期'),
    warrantyEndDate: date('保修完成日期'),
    meetConditions: yesNo('是否满足合同完工条件'),
    progress: long('目前形象进度'),
    againIn: yesNo('是否存在后期需二次进场收尾工程'),
    againInComplete: long('存在二次进场收尾工程但给予完工形象确认说明'),
    qualityIssues: yesNo('履约过程是否存在质量问题'),
    qualityCorrective: yesNo('质量问题是否已整改'),
    consentPenalty: yesNo('分包是否同意质量罚款'),
    qualityIssuesComplete: long('存在质量问题未整改并未同意质量罚款给予完工形象确认说明'),
    periodDelay: yesNo('是否存在工期延误'),
    periodDelaySub: yesNo('工期延误是否为分包原因造成'),
    periodDelaySubPenalty: yesNo('分包是否同意项目工期罚款'),
    periodDelaySubComplete: long('因分包原因造成工期延误但分包不同意项目工期罚款给予完工形象确认说明'),
    ...parties,
    contractTypeId: subcontractType,
    billTypeId: contractFacts.billTypeId,
    rateTax: contractFacts.rateTax,
    contractStartDate: fixed(date('合同开工日期')),
    contractEndDate: fixed(date('合同竣工日期')),
    totalPeriod: fixed(number('合同总工期', '13-0', '天')),
    attachment: fixed(files('完工证明附件')),
  },
  list: {
    ...byContract,
    smartNames: ['projectName', 'contractName', 'createUser'],
    filterTypes: filteredBy('billStateId', 'contractTypeId', 'valuationTypeId', 'billTypeId', ...answers),
    tags: ['endDate'],
  },
  form: {
    returned: true,
    sections: { 完工情况: 'meetConditions', 质量: 'qualityIssues', 工期: 'periodDelay', 合同信息: 'signCompany' },
    required: [...named, 'enterDate', 'endDate', 'warrantyEndDate', ...answers],
    rules: {
      againInComplete: explanation('againInComplete'),
      qualityIssuesComplete: explanation('qualityIssuesComplete'),
      periodDelaySubComplete: explanation('periodDelaySubComplete'),
    },
    project: unlessSealed,
    dated: withoutApproval,
  },
})
