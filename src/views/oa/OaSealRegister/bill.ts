/*
 * A register of seals outside any approval process, with saving switched off. Whether a seal is in
 * store is kept in a hidden code and shown through a composed text, which the list also uses as
 * its tag.
 */
import { defineBill } from '@/bill/define'
import { code, composed, date, hidden, long } from '@/bill/kinds'
import { SEAL_KINDS } from '../office/seals'

/**
 * '1' in `inStore` reads 借出; anything else, an empty value included, reads 在库.
 */
const LENT = '1'

export default defineBill({
  api: '/oa/OaSealRegister',
  processDefKey: false,
  objOpt: {
    kindId: code('印章种类', SEAL_KINDS),
    name: '印章名称',
    org: '印章管理部门',
    projectName: '所属项目',
    inStore: hidden,
    whereabouts: composed('是否在库', (show) => (show('inStore') === LENT ? '借出' : '在库')),
    borrowOrg: '借用单位',
    borrowPerson: '借用人',
    borrowDate: date('借出日期'),
    borrowPersonPhone: '联系方式',
    returnDate: date('拟归还日期'),
    remark: long('备注'),
  },
  list: {
    pageSize: 10,
    smartNames: ['name', 'org'],
    filterTypes: { createTime: 20, kindId: 30, state: 30, inStore: 30, fullDeptId: 40 },
    query: { fullDeptId: '' },
    card: ['name', 'org'],
    tags: ['whereabouts'],
    stamp: false,
  },
  form: {
    saveOrUpdate: false,
    sections: { 印章信息: 'kindId' },
    // The usual tabs are spread first, so this one follows them.
    tabs: (usual) => ({ ...usual, 审批记录: 'approval' }),
  },
})
