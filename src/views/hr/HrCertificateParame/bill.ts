import { entityClient } from '@/api/client'
import { registerPage } from '@/api/hr/HrCertificateRegister'
import { defineBill } from '@/bill/define'
import { code, date, long, relabelled, yesNo } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { certificate } from '../personFacts'

/** A personal certificate together with the whereabouts of its original, which only the list's row knows. */
export default defineBill({
  api: '/hr/HrCerinfoState',
  processDefKey: false,
  objOpt: {
    myInformName: '员工姓名',
    ...relabelled(certificate, { cerinfoRegisterOrg: '证书注册单位', certificateKeepingUnit: '证书保管单位' }),
    remark: long('备注'),
    isScriptOrg: yesNo('原件是否在本单位'),
    scriptState: code('原件状态', 'hr_certificate_state'),
    borrowPerson: '借用人',
    borrowDate: date('借出日期'),
    borrowOrg: '借用单位',
    returnDate: date('拟归还日期'),
    isLock: yesNo('是否锁证'),
    unlockDate: date('预计解锁时间'),
  },
  list: {
    pageSize: 10,
    async fetchList(query) {
      const { records, total } = await registerPage({ ...query, entityExt: { scriptState: ['1', '2'] } })
      return { records: records.map((row) => ({ ...row.hrCerinfoState, ...row.sysMyCerinfo })), total }
    },
    smartNames: ['myInformName', 'cerinfoClassificationName', 'cerinfoMajor', 'createUser', 'createTime'],
    filterTypes: filteredBy('isScriptOrg', 'scriptState', 'isLock'),
    card: [
      ['myInformName', 'createTime'],
      ['cerinfoClassificationName', 'createUser'],
    ],
    tags: ['scriptState', 'cerinfoMajor'],
    stamp: false,
    open: (row) => ({ operateType: 'view', row }),
  },
  form: {
    saveOrUpdate: false,
    async getObj(id, { row }) {
      const read = entityClient('/admin/SysMyCerinfo').getObj(id)
      return row ? { ...row, ...(await read.catch(() => null)) } : read
    },
    sections: { 原件信息: 'isScriptOrg' },
  },
})
