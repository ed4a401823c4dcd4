import { defineBill } from '@/bill/define'
import { amount, code, date, hidden, long } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { handOver, showsRow } from '../../payments/handedRow'
import { asset, earnings } from '../asset'

export default defineBill({
  api: '/fi/FiAssetManagement',
  processDefKey: false,
  objOpt: {
    assetName: asset.assetName,
    assetClass: asset.assetClass,
    detailInfo: asset.detailInfo,
    debtProtocolType: code('抵债协议类型', 'debt_protocol_type'),
    debtBusinessReason: long('抵债业务事由'),
    ownerName: '抵入单位',
    billCode: '抵入单编号',
    billDate: date('抵入时间'),
    debtAmount: amount('抵入价值'),
    determinationBasisOffsetValue: '抵入价值确定依据',
    offsetAssetStatus: code('抵入资产状态', 'offset_in_assets_status'),
    latestAssessedValue: amount('最新评估价值'),
    dptFullName: '资产管理部门',
    ...earnings,
    attachment: hidden,
  },
  list: {
    pageSize: 10,
    smartNames: ['detailInfo', 'ownerName', 'latestAssessedValue'],
    filterTypes: filteredBy('assetClass', 'debtProtocolType', 'offsetAssetStatus'),
    card: ['detailInfo', ['ownerName', 'latestAssessedValue']],
    tags: ['assetClass', 'offsetAssetStatus'],
    stamp: false,
    open: handOver,
  },
  form: showsRow,
})
