/** Documents about one device on one site: device list, device, new document, its documents, one of them, one line. */
import { perDeviceClient } from '@/api/pmsafe/equipment'
import { columnOf } from '@/bill/columns'
import type { AnyBill, AnyForm, At, Fields, Form, Key, List, Query, RecordOf } from '@/bill/define'
import { coded, whileEditable, withoutRecords } from '@/bill/rules'
import { toast } from '@/platform/dialog'
import { RequestError } from '@/router/axios'
import { MISSING } from '@/util/prompt'
import { EDITING } from '@/util/states'
import { device, deviceData, deviceList, type DeviceFields } from './device'

interface Kind<F extends Fields, R = RecordOf<F & DeviceFields>> {
  api: string
  /** stand between the device's name and its other data */
  fields: F
  /** the technical parameters that it carries */
  parameters?: Fields
  /** what the refusal of a new document calls it */
  called: '申请' | '验收'
  /** its own codes among the filters of both lists */
  filters?: Key<R>[]
  /** what differs in the list of devices */
  devices?: Partial<List<R>>
  /** the list of one device's documents */
  records: Partial<List<R>> & Pick<List<R>, 'smartNames' | 'card'>
  /** dates of a new document that are today's when they are left empty */
  dates?: Key<R>[]
  /** required only of whoever fills it in: a document that was sent on elsewhere without them can be decided */
  requiredOfAuthor?: Key<R>[]
  /** what is said behind the label of a required field that is empty */
  lacking?: '必须填写' | '不能为空'
  /** what a stored document says when fields are missing; a new one always says the common sentence */
  incomplete?: string
  form: Form<R>
  names?: typeof usualNames
}

const usualNames = { device: 'add', records: 'recordList', record: 'record' }
const usualFilters = { billStateId: 11, createTime: 20, deviceKind: 30, structureType: 30, deviceState: 30 }

/** The form was opened for a device, not for a stored document. */
const isNew = ({ query }: At): boolean => Boolean(query.deviceMobilizationId) && !query.id && !query.dataId

function rulesOf({ form, requiredOfAuthor = [], lacking = '必须填写' }: Kind<Fields, Query>, objOpt: Fields) {
  const rules = { ...form.rules }
  for (const key of requiredOfAuthor) rules[key] = { required: whileEditable, ...rules[key] }
  for (const key of [...(form.required ?? []), ...requiredOfAuthor])
    if (key !== 'details') rules[key] = { message: columnOf(objOpt, key).label + lacking, ...rules[key] }
  return rules
}

function formOf(kind: Kind<Fields, Query>, objOpt: Fields): AnyForm {
  const { api, called, dates = [], incomplete = '有必填字段未填写', form } = kind
  const client = perDeviceClient(api)
  return {
    ...form,
    ids: ['id', 'dataId', 'deviceMobilizationId'],
    async getObj(id, { query, post }) {
      if (id !== query.deviceMobilizationId) return client.getObj2(id)
      const prepared = await client.getObj(id)
      // It may come with an id already, and without a creator nobody could fill it in
      const creator = !prepared?.createUserId && { createUser: post.user, createUserId: post.userId }
      if (prepared) return { ...prepared, billStateId: prepared.billStateId || EDITING, ...creator }
      const refusal = `当前设备存在未完成的单据，无法新建${called}`
      toast(refusal, 3000)
      throw new RequestError(refusal, 200)
    },
    tabs: (usual, _, at) => (isNew(at) ? withoutRecords(usual) : usual),
    sections: { 设备信息: 'deviceModel', 设备参数: 'firstInstallHight' },
    rules: rulesOf(kind, objOpt),
    incomplete: (_, at) => (isNew(at) ? MISSING : incomplete),
    dated: (_, at) => isNew(at) && dates,
    // Past the device or its documents; a task has opened the document directly
    leave: ({ query }) => (query.dataId ? 1 : 2),
  }
}

export function perDevice<F extends Fields>(given: Kind<F>): AnyBill {
  const kind = given as unknown as Kind<Fields, Query>
  const { api, fields, filters = [], names = usualNames } = kind
  const objOpt = { ...device, ...fields, ...deviceData, ...kind.parameters }
  const filterTypes = { ...usualFilters, ...coded(...filters) }
  return {
    api,
    objOpt,
    list: {
      ...deviceList,
      fetchList: `${api}/checkpage`,
      orderBy: [],
      filterTypes,
      tabs: { 进场: { flag: false }, 全部: { flag: true } },
      open: (row) => ({ page: names.device, id: undefined, deviceMobilizationId: row.deviceMobilizationId, row }),
      ...kind.devices,
    },
    form: formOf(kind, objOpt),
    pages: {
      [names.device]: () => import('./DevicePage.vue'),
      [names.records]: {
        title: '历史记录',
        list: {
          pageSize: 20,
          query: ({ query }) => ({ deviceMobilizationId: query.deviceMobilizationId, billStateId: 0 }),
          filterTypes,
          open: () => ({ page: names.record }),
          ...kind.records,
        },
      },
      [names.record]: 'form',
      ...('details' in fields && { details: { line: 'details' } }),
    },
  }
}
