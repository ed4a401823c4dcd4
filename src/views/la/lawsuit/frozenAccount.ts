/** A bank account that a court has frozen. */
import { amount, code, date, pmcommon } from '@/bill/kinds'

const affiliatedBank = pmcommon(code('所属银行', 'la_yhhb'))
const accountType = code('账户类型', 'la_zhlx')

/** Where an account is held, and by whom. */
export const holder = {
  bankName: '开户银行全称',
  accountName: '账户名称',
  affiliatedBank,
  affiliatedUnit: '所属单位',
  accountType,
}

export const freezing = {
  affiliatedBank,
  accountName: '账户名称',
  bankAccount: '银行账号',
  accountType,
  affiliatedUnit: '所属单位',
  bankName: '开户行全称',
  freezeDate: date('实际冻结日期'),
  // Not the balance of the account, whatever its name says
  accountBalance: amount('应冻金额', '19-2'),
  frozenAmount: amount('实冻金额', '19-2'),
}
export const period = { startDate: date('裁定书确定保全开始日期'), endDate: date('裁定书确定保全截止日期') }
export const frozenAccount = { ...freezing, ...period }

export const thawing = { thawDate: date('解冻日期'), thawType: code('保全解冻方式', 'thawing_method') }
