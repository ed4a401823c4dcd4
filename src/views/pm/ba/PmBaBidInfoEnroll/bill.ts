import { getMyEnterprise } from '@/api/admin/enterprise'
import { getByBidIssueIdOrId } from '@/api/pmba/tender'
import { defineBill, type At } from '@/bill/define'
import { date, hidden, long, options, shown } from '@/bill/kinds'
import { today } from '@/util/date'
import { bidderFiles, ENROLLED, noticeList, repeatedNotice, secondForm, WITHDRAWN } from '../tender/notice'
import { ENROL, WITHDRAW } from './enrolment'

const api = '/supplier/PmBaBidInfoEnroll'
const WRONG_PHONE = '手机号格式错误'
const titles: Record<string, string> = { [ENROL]: '投标报名', [WITHDRAW]: '终止报名' }

const enrols = (_: object, { query }: At): boolean => query.distype === ENROL
const withdraws = (_: object, { query }: At): boolean => query.distype === WITHDRAW

const ownEnterprises = async () =>
  (await getMyEnterprise()).map(({ name, creditCode }) => ({ label: name, value: creditCode }))

const { bidName, projectName, bidCategory, endDate, openDate, bidManager, bidManagerPhone, bidIssueId } = repeatedNotice

export default defineBill({
  api,
  title: ({ query }) => titles[query.distype ?? ''] ?? '报名情况',
  processDefKey: false,
  objOpt: {
    bidName,
    projectName,
    bidCategory,
    endDate,
    openDate,
    bidManager,
    bidManagerPhone,
    stopDate: date('终止日期'),
    stopUser: shown('终止人'),
    stopReason: long('终止原因'),
    creditCode: options('投标单位', ownEnterprises, 'bidOgn'),
    supplierManager: '投标联系人',
    supplierManagerPhone: '联系方式',
    enrollDate: date('报名日期'),
    enrollExplain: long('报名说明'),
    ...bidderFiles,
    bidIssueId,
    state: hidden,
    sign: hidden,
  },
  list: {
    ...noticeList,
    orderBy: ['issueCreateTime:desc'],
    open: ({ bidIssueId, id, sign }) => ({ bidIssueId, id: id || 'null', sign: sign ?? undefined }),
  },
  form: {
    ...secondForm,
    async getObj(_, at) {
      const record = await getByBidIssueIdOrId(api, at.query)
      if (!record) return null
      const stop = withdraws(record, at) && { stopDate: today(), stopUser: at.post.user, stopUserId: at.post.userId }
      return { ...record, enrollDate: record.enrollDate || today(), ...stop }
    },
    // An enrolment has no draft: it is handed in or withdrawn as a whole
    editable: false,
    submit: (record, at) => enrols(record, at) || withdraws(record, at),
    sections: {
      招标信息: 'bidName',
      终止信息: {
        from: 'stopDate',
        visible: (record, at) => withdraws(record, at) || (!enrols(record, at) && String(record.state) === WITHDRAWN),
        editable: withdraws,
      },
      报名信息: { from: 'creditCode', editable: enrols },
    },
    required: ['stopReason', 'creditCode', 'enrollExplain', 'supplierManager', 'supplierManagerPhone'],
    rules: {
      supplierManagerPhone: {
        valid: (record, at) => !enrols(record, at) || /^1[3-9]\d{9}$/.test(record.supplierManagerPhone),
        message: WRONG_PHONE,
      },
      qualifedAttachment: { editable: enrols },
      achievementAttachment: { editable: enrols },
    },
    incomplete: (errors) => (errors.supplierManagerPhone ? WRONG_PHONE : secondForm.incomplete()),
    prepare: (record, at) => void (record.state = enrols(record, at) ? ENROLLED : WITHDRAWN),
  },
  pages: { form2: 'form' },
})
