import { getEnter } from '@/api/admin/enterprise'
import { defineBill, type At, type Query } from '@/bill/define'
import { date, long, options, shown } from '@/bill/kinds'
import { isDraft } from '@/bill/rules'
import { today } from '@/util/date'

const authOgnList = async () =>
  (await getEnter()).map(({ name, creditCode }) => ({ label: name, value: name, creditCode }))

export const takeCreditCode = (record: { authOgnCreditCode: string }, _: At, { creditCode }: Query): void =>
  void (record.authOgnCreditCode = String(creditCode ?? ''))

export default defineBill({
  api: '/pmba/PmBaSubcontractorAuth',
  processDefKey: false,
  objOpt: {
    projectName: shown('项目名称'),
    province: shown('项目地点'),
    manage: shown('所属公司'),
    projectType: shown('工程类别'),
    authDate: date('授权日期'),
    authMatter: long('授权事项'),
    signOgn: '签约单位',
    signManager: '授权人',
    signManagerPost: '授权人职务',
    signManagerPhone: '授权人联系方式',
    authOgn: options('被授权单位', authOgnList, 'authOgn'),
    authOgnCreditCode: shown('被授权单位社会统一信用代码'),
    authManager: '被授权人',
    authManagerIdCard: '被授权人身份证号',
    authManagerPhone: '被授权人联系方式',
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'authDate', 'authOgn', 'createUser'],
    card: ['projectName', [({ authOgn }) => authOgn, 'createUser']],
    tags: ['authDate'],
    stamp: false,
  },
  form: {
    start: (record) => void (record.authDate = today()),
    // Suppliers write them, so nobody in the firm is their creator
    editable: isDraft,
    submit: isDraft,
    sections: { 授权方: 'signOgn', 被授权方: 'authOgn' },
    changes: { authOgn: { after: takeCreditCode } },
    dated: false,
  },
})
