import { afterEach, beforeAll, describe, expect, it } from 'vitest'
import { get, post } from '@/api/client'
import type { AnyBill, Query } from '@/bill/define'
import { answer, answerPicker, choose, closeForms, inPage, openForm, signIn, stored } from '@/bill/testForm'
import { useBillForm, type BillForm } from '@/bill/form/useBillForm'
import { overlays } from '@/platform/dialog'
import { today } from '@/util/date'
import safeAppraise from '@/views/safetyment/PmSafeAppraise/bill'
import disclosure from '@/views/safetyment/sedangerschemedisclosure/bill'
import awards from '@/views/safetyment/safetybear/bill'
import safetyLog from '@/views/safetyment/securitylog/bill'
import accident from '@/views/qualityment/pmQualityAccident/bill'
import completion from '@/views/qualityment/pmProjectCompletionRegistration/bill'
import controlPlan from '@/views/qualityment/pmQualityControlplan/bill'
import hidden from '@/views/qualityment/pmQualityHideProgram/bill'
import template from '@/views/qualityment/pmQualityTemplateCheck/bill'
import transfer from '@/views/qualityment/pmQualityProcessesTransfer/bill'
import { useClient } from '../../../../tests/client'
import rewards from '../engineeringrap/bill'
import complaint from '../pmComplaintRegistration/bill'
import statistics from '../pmComplaintStatistics/bill'
import log from '../PmConstructionLog/bill'
import enterprise from '../PmEnterpriseInspection/bill'
import inspection from '../PmProjectInspection/bill'
import notice from '../PmRectificationNotice/bill'
import { useDistribution } from '../PmRectificationNotice/useDistribution'
import ownerVisa from '../PmOwnerVisa/bill'
import speedAppraise from '../pmSpeedAppraise/bill'
import outside from '../thirdinspect/bill'
import weekly from '../PmWeekRegularMeeting/bill'

const client = useClient()
beforeAll(() => signIn('admin'))
afterEach(closeForms)

const WITH_APPROVAL = '/pmproject/PmProjectInspection'
const WITHOUT_APPROVAL = '/pmproject/PmConstructionLog'

const draft = async (bill: AnyBill, values: Query) =>
  (await post<{ id: string }>(bill.api, { billStateId: '0', ...values })).id
const openDraft = async (bill: AnyBill, values: Query, query = {}, path = WITHOUT_APPROVAL) =>
  openForm(bill, path, { operateType: 'edit', id: await draft(bill, values), ...query })
async function refused(form: BillForm): Promise<string[]> {
  await form.dataFormValid()
  return Object.keys(form.errors.value)
}
const lastPut = (): Query => JSON.parse(client.sent.findLast(({ call }) => call.startsWith('PUT'))!.body!)
const loaded = (form: BillForm) => expect.poll(() => form.status.value).not.toBe('loading')
const task = (nodeKey: string) => ({ nodeKey, taskId: '1' })
const project = (id: string) => ({ id, projectAbbreviation: `项目 ${id}`, projectCode: `P${id}` })

describe('logs', () => {
  it.each([
    ['35/20', '35', '20'],
    ['0/-4', '0', '-4'],
    ['35', '35', ''],
    ['3/2/1', '3', '2'],
    [null, '', ''],
  ])('split the range %s', async (daytimeTempRange, dayMax, dayMin) => {
    const form = await openDraft(safetyLog, { daytimeTempRange })
    expect(form.dataForm.value).toMatchObject({ dayMax, dayMin })
  })

  it('keep their temperatures through a save whose answer holds only the ranges', async () => {
    const form = await openDraft(safetyLog, { daytimeTempRange: '35/20' })
    form.setValue('nightMax', '9')
    const data = {
      id: form.dataForm.value.id,
      version: '9',
      daytimeTempRange: '35/20',
      nightTempRange: '9/',
      dayMax: null,
      nightMax: null,
    }
    client.backend.fault({ match: `PUT ${safetyLog.api}`, code: 0, data })
    expect(await form.saveData(false)).toBe('saved')
    expect(lastPut()).toMatchObject({ daytimeTempRange: '35/20', nightTempRange: '9/' })
    expect(form.dataForm.value).toMatchObject({ dayMax: '35', dayMin: '20', nightMax: '9', nightMin: '' })
  })

  it('are not stored untouched, and deleted only as drafts', async () => {
    expect(await (await openForm(safetyLog, WITHOUT_APPROVAL)).saveData(true)).toBe('unchanged')
    expect(await (await openDraft(safetyLog, { daytimeTempRange: null })).saveData(true)).toBe('unchanged')
    expect((await openDraft(safetyLog, { billStateId: '4' })).deletes.value).toBe(false)
    const form = await openDraft(safetyLog, {})
    await Promise.all([form.act('删除'), answer(true)])
    const calls = client.sent.map(({ call }) => call)
    expect(calls).toContain(`DELETE /api${safetyLog.api}/${form.dataForm.value.id}`)
  })

  it('give up a project that has an open log, or cannot be checked', async () => {
    await draft(log, { projectId: '7' })
    const form = await openForm(log, WITHOUT_APPROVAL)
    await choose(form, 'projectName', project('8'))
    expect(form.dataForm.value).toMatchObject({ projectId: '8', projectCode: 'P8' })
    await choose(form, 'projectName', project('7'))
    expect(overlays.toast).toBe('该项目已存在编辑中的单据,请重新选择')
    expect(form.dataForm.value).toMatchObject({ projectId: '', projectName: '', projectCode: '' })
    client.backend.fault({ match: `GET ${log.api}/page*`, status: 500 })
    await choose(form, 'projectName', project('8'))
    expect(form.dataForm.value.projectId).toBe('')
  })

  it('cannot be saved before it is known whether their project is free', async () => {
    const form = await openForm(log, WITHOUT_APPROVAL)
    client.backend.fault({ match: `GET ${log.api}/page*`, delay: 100 })
    const picked = choose(form, 'projectName', project('8'))
    await expect.poll(() => form.dataForm.value.projectId).toBe('8')
    expect(overlays.loading).toMatchObject([{ masks: true }])
    await picked
    expect(overlays.loading).toEqual([])
  })

  it.each([
    [['8'], '8'],
    [['7'], ''],
    [['8', '9'], ''],
    [null, ''],
  ])('begin with the only free project of %j', async (ids, projectId) => {
    await draft(log, { projectId: '7' })
    const data = ids && { records: ids.map(project) }
    client.backend.fault({
      match: 'GET /pmproject/PmProjectInfo/alertProjectInfo*',
      code: 0,
      data,
    })
    expect((await openForm(log, WITHOUT_APPROVAL)).dataForm.value.projectId).toBe(projectId)
  })
})

describe('inspections', () => {
  const whole = {
    assessmentYear: '2026',
    assessmentQuarter: '1',
    projectName: '甲',
    taskName: '乙',
    inspectionType: '1',
    inspectBasis: '1',
    billDate: '2026-01-05',
    inspectionExplain: '丙',
  }

  it.each([
    [inspection, [], ['details']],
    [inspection, [{ name: '用电', inspResults: '' }], ['details.0.inspResults']],
    [inspection, [{ name: '用电' }], []],
    [inspection, [{ name: '用电', inspResults: null }], []],
    [enterprise, [{ name: '用电', inspResults: '' }], []],
  ])('need items, and results where they are asked for: %#', async (bill, details, errors) => {
    expect(await refused(await openDraft(bill, { ...whole, details }))).toEqual(errors)
  })

  it('of the enterprise are checked by "提交", and stay drafts', async () => {
    const form = await openDraft(enterprise, { ...whole, taskName: '', details: [{ name: '用电' }] })
    expect([form.submits.value, form.actions.value.map(({ text }) => text)]).toEqual([false, ['提交']])
    await form.act('提交')
    expect(Object.keys(form.errors.value)).toEqual(['taskName'])
    form.setValue('taskName', '乙')
    await form.act('提交')
    expect(overlays.toast).toContain('填写无误')
    expect(await stored(enterprise.api, form.dataForm.value.id)).toMatchObject({ billStateId: '0' })
  })

  it('complete an item under its own id, and nothing without one', async () => {
    const id = await draft(inspection, { details: [{ id: '51', name: '用电' }] })
    const row = await stored(inspection.api, id)
    async function itemPage(query: Record<string, string>) {
      const form = inPage(
        `/views${WITH_APPROVAL}/details`,
        query,
        () => useBillForm(inspection.pages!.details as AnyBill),
        row,
      )
      await loaded(form)
      return form
    }
    for (const query of [{ basisCode: '2' }, { id, detailsId: '52' }] as Record<string, string>[])
      expect((await itemPage(query)).submits.value).toBe(false)
    const form = await itemPage({ id, detailsId: '51' })
    expect(form.submits.value).toBe(true)
    await Promise.all([form.submitHandle(), answer(true)])
    expect(lastPut()).toEqual({ id: '51', name: '用电', billStateId: '4', billState: '已完成' })
  })
})

it.each([inspection, enterprise])(
  'an inspection goes on with the items that were completed over it: %#',
  async (bill) => {
    const details = [{ id: '61', name: '用电', inspResults: '1' }]
    const form = await openDraft(bill, { details, inspectionExplain: '' })
    form.setValue('inspectionExplain', '已检查')
    const { id } = form.dataForm.value
    const row = await stored(bill.api, id)
    const query = { id, detailsId: '61' }
    const item = inPage(`/views${WITH_APPROVAL}/details`, query, () => useBillForm(bill.pages!.details as AnyBill), row)
    await loaded(item)
    await Promise.all([item.submitHandle(), answer(true)])
    expect(await form.saveData(false)).toBe('saved')
    expect(await stored(bill.api, id)).toMatchObject({ inspectionExplain: '已检查', details: [{ billStateId: '4' }] })
  },
)

describe('rectification notices', () => {
  it.each([
    ['0', {}, true],
    ['0', { currentIndex: '0' }, true],
    ['0', { currentIndex: '1' }, false],
    ['4', { currentIndex: '0' }, false],
  ])('in state %s, opened with %j, offer the distribution: %s', async (billStateId, query, offered) => {
    const form = await openDraft(notice, { billStateId }, query)
    expect(form.actions.value.some(({ text }) => text === '任务分配')).toBe(offered)
  })

  it.each([
    [WITHOUT_APPROVAL, '0', {}, '提交'],
    [WITH_APPROVAL, '0', {}, '流转'],
    [WITHOUT_APPROVAL, '1', task('userTask2'), '流转'],
  ])('under %s in state %s, opened with %j, offer "%s"', async (path, billStateId, query, offered) => {
    const form = await openDraft(notice, { billStateId }, query, path)
    expect([form.submits.value && '提交', form.approves.value && '流转'].filter(Boolean)).toEqual([offered])
  })

  it.each([
    [WITHOUT_APPROVAL, '1', true],
    [WITHOUT_APPROVAL, '4', false],
    [WITH_APPROVAL, '1', false],
  ])('under %s in state %s can be completed by whoever has no task: %s', async (path, billStateId, offered) => {
    expect((await openDraft(notice, { billStateId }, {}, path)).submits.value).toBe(offered)
  })

  it('cannot be handed out once they are completed, not by the address either', async () => {
    const id = await draft(notice, { billStateId: '4' })
    const { form } = inPage(`/views${notice.api}/details`, { id }, useDistribution)
    await loaded(form)
    expect([form.status.value, form.canChange.value]).toEqual(['ready', false])
  })

  it('are handed to a person, with no date made up but that of the distribution', async () => {
    const id = await draft(notice, { completeDate: null, reviewDate: null, distributeDate: null })
    const { form, save } = inPage(`/views${notice.api}/details`, { id }, useDistribution)
    await loaded(form)
    await save()
    expect([overlays.toast, form.errors.value]).toEqual(['数据没有修改, 不需要保存.', {}])
    form.setValue('supplier', '分包')
    await save()
    expect(form.errors.value).toEqual({ rectificationPerson: '整改责任人不能为空' })
    await choose(form, 'rectificationPerson', { name: '李国栋', userId: '3' })
    await save()
    expect(lastPut()).toMatchObject({
      rectificationPersonId: '3',
      distributeDate: today(),
      completeDate: null,
      reviewDate: null,
      billStateId: '0',
    })
  })
})

describe('weekly meetings', () => {
  const whole = { projectName: '甲', hostPerson: '乙', attendRange: '丙', startDate: '1', endDate: '2', issue: '丁' }
  const withTask = (line: Query) =>
    openDraft(weekly, { ...whole, pmCompletionWeekConditionList: [{ taskName: '戊', ...line }] })

  it.each(['', 0, '99'])('are completed with the progress %j', async (schedule) => {
    const form = await withTask({ schedule })
    const [outcome] = await Promise.all([form.submitHandle(), answer(true)])
    expect(outcome).toBe('saved')
  })

  it.each(['05', '101', '50.5', '-1'])('with the progress %j are refused unasked, but approved', async (schedule) => {
    const form = await withTask({ schedule })
    expect([await form.submitHandle(), overlays.toast, form.errors.value]).toEqual([
      'refused',
      '进度取值0-100',
      { 'pmCompletionWeekConditionList.0.schedule': '进度取值0-100\n此处不能修改，请在网页端修改' },
    ])
    const approved = await openForm(weekly, WITH_APPROVAL, { id: form.dataForm.value.id })
    expect((await approved.start()).cancel).toBe(false)
  })

  it.each([
    [{ schedule: 100 }, ['practicalStartTime', 'practicalEndTime']],
    [{ schedule: '80', practicalEndTime: '2026-01-05' }, ['practicalStartTime']],
    [{ schedule: '80' }, []],
  ])('need the actual dates of %j', async (line, keys) => {
    expect(await refused(await withTask(line))).toEqual(keys.map((key) => `pmCompletionWeekConditionList.0.${key}`))
  })

  it("have nothing to type; their creator picks a draft's project and people, or deletes it", async () => {
    const open = (form: BillForm) => [...Object.keys(whole), 'billDate'].filter((key) => !form.isReadOnly(key))
    const form = await withTask({})
    expect([open(form), form.deletes.value]).toEqual([['projectName', 'hostPerson', 'attendRange'], true])
    const sent = await openDraft(weekly, { billStateId: '1' })
    expect([open(sent), sent.deletes.value]).toEqual([[], false])
  })

  it.each([
    ['2026-03-16 18:00:00', 1],
    ['2026-03-09', 1],
    ['2026-03-08 18:00:00', 2],
    ['2026-03-01', 3],
    ['2026-03-26', -1],
    [null, '40'],
  ])('of a project begun on %s are in week %s', async (startDate, constructionWeeks) => {
    const form = await openDraft(weekly, { constructionWeeks: '40' })
    form.setValue('createTime', '2026-03-16 09:00:00')
    await choose(form, 'projectName', { ...project('8'), province: '江州', startDate })
    expect(form.dataForm.value).toMatchObject({ projectId: '8', province: '江州', constructionWeeks })
  })

  it('keep their project when the chosen one has an open meeting', async () => {
    await draft(weekly, { projectId: '7', billStateId: '1' })
    const form = await openDraft(weekly, { projectId: '9' })
    expect(await choose(form, 'projectName', project('7'))).toEqual({ searchParams: { state: 2 } })
    expect([overlays.toast, form.dataForm.value.projectId]).toEqual(['该项目已存在处理中的单据,请重新选择', '9'])
  })

  it('name the host by his post, and add to the attendees', async () => {
    const form = await withTask({})
    await choose(form, 'hostPerson', { name: '己', userId: '3', orgId: '31' })
    await choose(form, 'attendRange', [{ name: '己' }, { name: '庚' }])
    await form.saveData(false)
    expect(lastPut()).toMatchObject({ hostPerson: '己', hostPersonId: '31', attendRange: '丙,己,庚' })
  })

  it('can be cleared of attendees who were picked by mistake, but not completed without any', async () => {
    const form = await withTask({})
    expect(form.isRequired('attendRange')).toBe(false)
    await form.clearPick('attendRange')
    expect(await refused(form)).toEqual(['attendRange'])
  })
})

describe('rewards', () => {
  it('open no project picker while no subcontractor is on any site', async () => {
    const form = await openForm(rewards, WITH_APPROVAL)
    client.backend.fault({ match: 'GET /pmba/pmbasubcontractorinto/list*', code: 0, data: [] })
    await form.openPick(form.columns[0]!)
    expect(overlays.toast).toBe('当前项目没有供方入场')
  })

  it.each([
    [[{ supplierManager: '乙' }], '乙'],
    [[{ supplierManager: null }], ''],
    [[], '甲'],
  ])("take the subcontractor's manager from the entries %j", async (data, supplierManager) => {
    const [{ projectId }] = await get<[{ projectId: string }]>('/pmba/pmbasubcontractorinto/list')
    const form = await openDraft(rewards, { projectId, supplierManager: '甲' })
    const picked = form.openPick(form.columns.find(({ key }) => key === 'target')!)
    await answerPicker({ id: '5', name: '分包' })
    client.backend.fault({ match: 'GET /pmba/pmbasubcontractorinto/list*', code: 0, data })
    await picked
    expect(form.dataForm.value).toMatchObject({ targetId: '5', supplierManager })
  })

  it("take the signer's department anew with each signer, and forget the signer with the project", async () => {
    const [{ projectId }] = await get<[{ projectId: string }]>('/pmba/pmbasubcontractorinto/list')
    const { id: personId, deptName } = await get<Query>('/hr/person/queryByuserId')
    const form = await openDraft(rewards, { projectId, target: '分包' })
    await choose(form, 'signPerson', { name: '甲', orgId: '1', personId })
    expect(form.dataForm.value).toMatchObject({ signPersonId: '1', signDpt: deptName })
    await choose(form, 'signPerson', { name: '乙', orgId: '2', personId: 'none' })
    expect(form.dataForm.value).toMatchObject({ signPersonId: '2', signDpt: '' })
    await choose(form, 'projectName', project('8'))
    expect(form.dataForm.value).toMatchObject({ signPerson: '', signPersonId: '', target: '分包' })
  })
})

describe('appraisals', () => {
  const delay = ['influenceLevel', 'influenceTime', 'influenceFactor']
  const claimed = ['claimDate', 'claimMoney', 'claimState']
  const asked = (form: BillForm) => [...delay, ...claimed, 'noclaimReason'].filter(form.isRequired)

  it.each([
    [safeAppraise, '0', '1', [...delay, 'noclaimReason']],
    [safeAppraise, '1', '0', claimed],
    [safeAppraise, '', '', [...delay, ...claimed]],
    [speedAppraise, '1', '1', ['influenceFactor', 'noclaimReason']],
    [speedAppraise, '', '0', [...delay, ...claimed]],
  ])('ask for details by their answers: %#', async (bill, projectInfluence, claim, keys) => {
    expect(asked(await openDraft(bill, { projectInfluence, claim }))).toEqual(keys)
  })

  it.each([safeAppraise, speedAppraise])('follow a changed answer at once: %#', async (bill) => {
    const form = await openDraft(bill, { projectInfluence: '1', claim: '0' })
    form.setValue('claim', '1')
    expect([form.isRequired('noclaimReason'), form.isRequired('claimDate')]).toEqual([true, false])
  })

  it.each([
    ['8', '', ''],
    ['7', '基坑渗水', '70'],
  ])('go on with their event only for their own project: %s', async (id, eventName, eventId) => {
    const form = await openDraft(speedAppraise, {
      ...project('7'),
      projectId: '7',
      eventName: '基坑渗水',
      eventId: '70',
    })
    await choose(form, 'projectName', project(id))
    expect(form.dataForm.value).toMatchObject({ eventName, eventId })
  })

  it('of progress are corrected when they were sent back, and at no later node', async () => {
    const editableAt = async (nodeKey: string) =>
      (await openDraft(speedAppraise, { billStateId: '1' }, task(nodeKey), WITH_APPROVAL)).editable.value
    expect([await editableAt('userTask1'), await editableAt('userTask2')]).toEqual([true, false])
  })

  it('of safety ask by name whether a claim is founded, and take a yes or no', async () => {
    const form = await openDraft(safeAppraise, {})
    await form.dataFormValid()
    expect(form.errors.value.claimFoundation).toBe('是否索赔依据不能为空')
    expect(form.isReadOnly('claimFoundation')).toBe(false)
    form.setValue('claimFoundation', '0')
    expect(form.errors.value).not.toHaveProperty('claimFoundation')
  })
})

describe('complaints', () => {
  it.each([
    [WITHOUT_APPROVAL, '0', '', 'shown shown shown'],
    [WITHOUT_APPROVAL, '0', 'userTask2', 'hidden hidden hidden'],
    [WITH_APPROVAL, '0', '', 'hidden hidden hidden'],
    [WITH_APPROVAL, '1', '', 'shown shown shown'],
    [WITH_APPROVAL, '1', 'userTask1', 'hidden hidden hidden'],
    [WITH_APPROVAL, '1', 'userTask2', 'editable hidden hidden'],
    [WITH_APPROVAL, '1', 'userTask3', 'shown editable hidden'],
    [WITH_APPROVAL, '2', 'userTask3', 'shown shown hidden'],
    [WITH_APPROVAL, '1', 'userTask4', 'shown shown editable'],
    [WITH_APPROVAL, '1', 'userTask5', 'shown shown shown'],
  ])('under %s in state %s at "%s" have replies %s', async (path, billStateId, nodeKey, expected) => {
    const form = await openDraft(complaint, { billStateId }, nodeKey ? task(nodeKey) : {}, path)
    const look = (key: string) => (!form.isVisible(key) ? 'hidden' : form.isReadOnly(key) ? 'shown' : 'editable')
    expect(['description', 'departmentOpinions', 'replyDate'].map(look).join(' ')).toBe(expected)
    expect(look('rectificationProgramme')).toBe(look('replyDate'))
  })

  it("keep their own files apart from the programme's", async () => {
    const whole = { projectName: '甲', complaintType: '0', complaintMode: '0', complaintLevel: '0', attachment: '1' }
    const form = await openDraft(complaint, { ...whole, billStateId: '1' }, task('userTask4'), WITH_APPROVAL)
    form.setValue('rectificationProgramme', '2')
    await form.advance()
    expect(lastPut()).toMatchObject({ attachment: '1', rectificationProgramme: '2' })
  })

  it('are only looked at in the statistics', async () => {
    const form = await openDraft(statistics, {})
    expect([form.canChange.value, form.submits.value, form.approves.value]).toEqual([false, false, false])
  })
})

it.each([outside, complaint, speedAppraise, completion, accident, controlPlan, hidden, transfer, template])(
  'counts under the main project of the one that was picked: %#',
  async (bill) => {
    const form = await openDraft(bill, { parentProjectId: '70' })
    await choose(form, 'projectName', { ...project('8'), mainId: '80' })
    expect(form.dataForm.value).toMatchObject({ projectId: '8', parentProjectId: '80' })
  },
)

it('lets an owner visa that came without its order name it', async () => {
  const form = await openDraft(ownerVisa, { ownerBillName: '', ownerBillId: '7' })
  form.setValue('ownerBillName', '业主指令 12 号')
  expect(form.isReadOnly('ownerBillName')).toBe(false)
  expect(form.dataForm.value.ownerBillId).toBe('')
})

it('completes a disclosure that came without its date', async () => {
  const shown = Object.fromEntries(Object.keys(disclosure.objOpt).map((key) => [key, '1']))
  const form = await openDraft(disclosure, { ...shown, billDate: '' })
  expect(await refused(form)).toEqual([])
  await Promise.all([form.submitHandle(), answer(true)])
  expect(lastPut()).toMatchObject({ billDate: today(), billStateId: '4' })
})

it('names awards beyond the first page of their register', async () => {
  for (let n = 0; n < 12; n++) await post('/pmsafe/sedictawards', { name: `奖 ${n}`, state: 1 })
  const form = await openDraft(awards, {})
  const { kind } = awards.objOpt.awardName
  const entries = kind.is === 'options' ? await kind.load({}, form.at()) : []
  expect(entries.map(({ label }) => label)).toContain('奖 11')
})
