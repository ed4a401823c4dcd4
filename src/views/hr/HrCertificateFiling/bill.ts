import { remote } from '@/api/admin/dict'
import { defineBill } from '@/bill/define'
import { code, date, hidden, lines, long, options, shown, yesNo } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

export default defineBill({
  api: '/hr/HrCertificateFiling',
  objOpt: {
    filingDept: shown('发起备案部门'),
    filingDeptId: hidden,
    filingProject: shown('备案项目'),
    filingProjectId: hidden,
    filingAreaName: shown('备案地区'),
    filingArea: hidden,
    billDate: date('单据日期'),
    filingDate: date('备案时间'),
    filingType: code('个人证照备案类型', 'hr_filing_type'),
    filingTermOfValidity: '备案有效期',
    remarks: long('备注'),
    hrCertificateFilingDetailList: lines('证书信息', {
      certificatePerson: '员工姓名',
      certificateType: '证书分类',
      certificateCode: '证书编号',
      filingMode: options('个人证照备案方式', (_, { mode }) => remote('hr_filing_mode', mode === 'view' ? '' : '1')),
      filingDept: code('个人证照备案岗位', 'filing_dept'),
      isLock: yesNo('是否锁证'),
      unlockDate: date('预计解锁时间'),
      remarks: long('备注'),
    }),
  },
  list: {
    pageSize: 10,
    smartNames: ['filingDept', 'filingTermOfValidity', 'createUser', 'createTime'],
    filterTypes: filteredBy('billStateId', 'filingType'),
    card: [
      ['filingType', 'createTime'],
      ['filingDept', 'createUser'],
    ],
    tags: ['filingTermOfValidity'],
  },
  form: {
    returned: true,
    dated: ['billDate', 'filingDate'],
    required: ['filingDate', 'filingType', 'hrCertificateFilingDetailList'],
    rules: { hrCertificateFilingDetailList: { message: '请至少添加一条证书信息' } },
    lines: {
      hrCertificateFilingDetailList: {
        required: ['filingMode', 'filingDept'],
        rules: { unlockDate: { required: ({ isLock }) => isLock === '0' } },
      },
    },
  },
})
