/*
 * Takes endpoint and fields from the seal-use application, so a change to either shows here too.
 * It adds the unit's kinds of seal, visible once `orgId` is filled, and switches saving off.
 */
import { defineBill } from '@/bill/define'
import { own } from '@/bill/kinds'
import application from '../OaSealUseApply/bill'
import { requestList } from '../office/seals'

/** The ledger of seal use: the applications that are completed. */
export default defineBill({
  api: application.api,
  processDefKey: false,
  objOpt: { ...application.objOpt, offeredKinds: own('申请单位印章种类', () => import('./OfferedKinds.vue')) },
  list: {
    ...requestList,
    smartNames: ['org', 'person', 'sealRegister', 'useDate'],
    query: { billStateId: 4 },
    card: ['sealRegister', ['person', ({ useDate }) => useDate]],
    stamp: false,
    // Every row opens for viewing, whatever its state.
    open: () => ({ operateType: 'view' }),
  },
  form: {
    saveOrUpdate: false,
    sections: { 用印登记: 'useDate' },
    rules: { offeredKinds: { visible: ({ orgId }) => Boolean(orgId) } },
  },
})
