import { labelOf, remote } from '@/api/admin/dict'
import { defineBill } from '@/bill/define'
import { amount, code, date, files, hidden, lines, long, pmcommon, shown, whether } from '@/bill/kinds'
import { frozenAccount, period } from '../lawsuit/frozenAccount'
import { legal } from '../lawsuit/case'
import { agents, litigants } from '../lawsuit/parties'
import { begins, caseBlock, forensics, hearing, searchedOfCase, searchedOfHearing, trialList } from '../lawsuit/trial'

/** In the order of their codes. */
async function preservedKinds(codes: string): Promise<string> {
  const kinds = await remote('la_bqzclx')
  return codes
    .split(',')
    .flatMap((kind) => labelOf(kinds, kind) || [])
    .join('，')
}

export default defineBill({
  ...legal('LaFirstInstance'),
  objOpt: {
    ...caseBlock,
    dutyMain: hidden,
    ...hearing('诉讼请求'),
    ifCounterclaim: whether('是否反诉'),
    ...forensics,
    ...litigants,
    laAuthorizedManagementList: agents('代理权限'),
    ifSaveFrom: whether('是否涉及保全'),
    saveNature: shown('保全资产类型'),
    preservationAmount: amount('保全金额'),
    saveDefiniteMess: long('保全信息'),
    bankStartDate: date('银行账户裁定书确定保全开始日期'),
    bankEndDate: date('银行账户裁定书确定保全截止日期'),
    realStartDate: date('不动产裁定书确定保全开始日期'),
    realEndDate: date('不动产裁定书保全截止日期'),
    laAttachmentRegisterList: lines('冻结账户', frozenAccount),
    laFreezeAssetsList: lines('冻结资产', {
      name: '资产名称',
      typeId: pmcommon(code('资产类别', 'assets_type')),
      actualityId: pmcommon(code('资产现状', 'assets_actuality')),
      bookValue: '账面价值（万元）',
      freezeDate: date('冻结日期'),
      freezeValue: amount('冻结价值', '19-2'),
      ...period,
    }),
    attachment: files('附件'),
    attachment5: files('其他附件'),
  },
  list: {
    ...trialList,
    fetchList: '/la/LaFirstInstance/firstPage',
    smartNames: [...searchedOfCase, ...searchedOfHearing, 'rawReport', 'createUser', 'createTime'],
    filterTypes: { ...trialList.filterTypes, ifDutyMain: 30, ifChangeRequest: 30, ifCounterclaim: 30, ifSaveFrom: 30 },
  },
  form: {
    returned: true,
    dated: false,
    start(record, { post }) {
      begins('first_instance', 0)(record)
      record.ifCounterclaim = '1'
      record.dutyMain = post.ognId
      record.dutyMainName = post.ogn
    },
    beside: async ({ saveNature }) => ({ saveNature: saveNature ? await preservedKinds(String(saveNature)) : '' }),
    // Neither as codes nor as none, which is all there is without their words
    rules: { saveNature: { visible: ({ saveNature }, { page }) => !saveNature || page.saveNature !== undefined } },
    sections: { 审理信息: 'courtName', 诉讼请求: 'amount', 鉴定信息: 'identificationOrgName', 保全信息: 'ifSaveFrom' },
  },
})
