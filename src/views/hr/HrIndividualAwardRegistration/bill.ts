import { getAwards } from '@/api/hr/hrdictawards'
import { getStationBypersonId } from '@/api/hr/person'
import type { OrgNode } from '@/api/types'
import { defineBill } from '@/bill/define'
import { code, date, files, fixed, hidden, inUse, long, options, picker, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { getUserInfo } from '@/store/who'
import { ownOnly } from '../personwork/applicant'

const [RETURNED, LENT] = ['1', '2']
const isLent = ({ awardState }: { awardState: string }) => awardState === LENT

/** Only the entries in use, also while the form is viewed. */
const awardState = code('证书状态', 'hr_certificate_state')
const awards = async () => (await getAwards()).map(({ id, name, level }) => ({ value: id, label: name, level }))

export default defineBill({
  api: '/hr/HrIndividualAwardRegistration',
  objOpt: {
    personName: shown('姓名'),
    personId: hidden,
    posName: shown('岗位'),
    posId: hidden,
    deptName: shown('部门'),
    deptId: hidden,
    billDate: date('单据日期'),
    awardDate: date('获奖日期'),
    dictAwardsId: options('获奖名称', awards, 'dictAwardsName'),
    dictAwardsLevel: fixed(inUse(code('奖项级别', 'individualAwardLevel'))),
    awardDept: '颁奖单位',
    awardCode: '获奖编号',
    remark: long('备注'),
    originalLocation: '原件保存地点',
    awardState: inUse(awardState),
    borrowOrg: picker<OrgNode>('org', 'name')('借用单位', { borrowOrgId: 'orgId' }),
    borrowPerson: picker<OrgNode>('user', 'name')('借用人', { borrowPersonId: 'personId' }),
    lendDate: date('借出日期'),
    returnDate: date('预计归还日期'),
    attachment: files('附件'),
  },
  list: {
    pageSize: 10,
    query: ownOnly,
    smartNames: ['billCode', 'awardDept', 'awardCode', 'originalLocation'],
    filterTypes: filteredBy('awardState', 'dictAwardsLevel'),
    fields: { awardState },
    card: [
      ['personName', 'createTime'],
      ['dictAwardsName', 'createUser'],
    ],
    tags: ['dictAwardsLevel', 'awardState'],
    add: true,
  },
  form: {
    returned: true,
    remove: 'delObjs',
    async start(award) {
      const { id, name } = getUserInfo()
      award.personName = name
      const [station] = await getStationBypersonId({ isPerson: false, id, isMain: true })
      if (!station) return
      const { personId, deptId, deptName, posId, posName } = station
      Object.assign(award, { personId, deptId, deptName, posId, posName })
    },
    sections: { 证书保管: 'originalLocation' },
    required: ['dictAwardsId', 'awardDate', 'awardDept', 'awardCode', 'originalLocation', 'awardState'],
    rules: {
      borrowOrg: { required: isLent },
      borrowPerson: { required: isLent },
      lendDate: { required: isLent, message: '借用日期不能为空' },
      returnDate: { required: isLent, message: '拟归还日期不能为空' },
    },
    periods: [['lendDate', 'returnDate', '预计归还日期不能早于借出日期']],
    changes: {
      dictAwardsId: { after: (award, _, { level }) => void (award.dictAwardsLevel = String(level ?? '')) },
      awardState: {
        after(award) {
          if (award.awardState !== RETURNED) return
          award.borrowOrg = award.borrowOrgId = award.borrowPerson = award.borrowPersonId = ''
          award.lendDate = award.returnDate = ''
        },
      },
      borrowOrg: { clears: ['borrowPerson'] },
      borrowPerson: {
        before: ({ borrowOrgId }) => (borrowOrgId ? { parentId: borrowOrgId } : '请先选择借用单位'),
        refuses: ({ borrowPersonId }) => (borrowPersonId ? undefined : '未查到所选人的员工信息'),
      },
    },
  },
})
