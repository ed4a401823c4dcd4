/** A bond for a bid or for the performance of a contract, given as a deposit or as a letter of guarantee. */
import type { At, Form, List, RecordOf } from '@/bill/define'
import { amount, code, date, fillable, long, nameWithId, pmcommon, project, whether } from '@/bill/kinds'

export const fields = {
  projectName: fillable(project('项目名称')),
  oppositeName: nameWithId('对方单位', 'oppositeId'),
  billDate: date('单据日期'),
  ourPosition: code('保证金我方地位', 'pm_fc_our_position'),
  ourCompanyId: pmcommon(code('资质使用', 'pm_contract_qualification', 'ourCompanyName')),
  projectAmount: amount('项目金额'),
  depositAmount: amount('保证金/保函办理金额'),
  payDate: date('保证金最迟支付/保函最迟开出日期'),
  bondForm: code('保证金形式', 'pm_fc_bond_type'),
  isDepositProof: whether('是否需要存款证明'),
  returnTime: date('保证金退回时间'),
  mode: code('保函开具方式', 'pm_fc_lessuance_method'),
  term: '保函期限',
  effectDesc: long('保证金效力描述'),
  remark: long('备注'),
}
type Bond = RecordOf<typeof fields>

export const list = {
  pageSize: 10,
  smartNames: ['projectName', 'oppositeName', 'depositAmount', 'createUser'],
  card: ['projectName', ['oppositeName', 'createUser']],
  tags: ['bondForm', 'depositAmount'],
  zeroTags: true,
} satisfies List<Bond>

const givenAs = (form: string) => ({ required: ({ bondForm }: Bond) => bondForm === form })
const [asDeposit, asGuarantee] = [givenAs('0'), givenAs('1')]

export const form = {
  sections: { 保证金信息: 'depositAmount' },
  required: ['ourPosition', 'payDate', 'projectName', 'projectAmount', 'depositAmount', 'bondForm'],
  rules: {
    returnTime: asDeposit,
    mode: asGuarantee,
    term: asGuarantee,
    oppositeName: {
      required: ({ ourPosition }: Bond) => ourPosition === '0',
      // What was typed can be taken out again, whatever our position is by then
      editable: (_: Bond, { editable, gaps }: At) => editable && gaps.has('oppositeName'),
    },
  },
} satisfies Form<Bond>
