import { afterEach, expect, it } from 'vitest'
import { getWaitTasks } from '@/api/activiti/process'
import type { ProcessTask } from '@/api/types'
import { overlays } from '@/platform/dialog'
import { topPage } from '@/platform/pages'
import { openTask } from '@/views/activiti/openTask'
import { demoAccounts, SUPPLIER } from '../../../server/services/accounts/data'
import { useClient } from '../../../tests/client'
import type { AnyBill } from '../define'
import { useBillForm, type BillForm } from '../form/useBillForm'
import { closeForms, inTopPage, signIn } from '../testForm'

useClient()
afterEach(closeForms)

const bills = import.meta.glob<{ default: AnyBill }>('/src/views/**/bill.ts')
const byPath = new Map(
  Object.entries(bills).map(([file, load]) => [file.slice('/src/views'.length).toLowerCase(), load]),
)

async function openForm(task: ProcessTask): Promise<BillForm | undefined> {
  const load = byPath.get(task.routePath.replace(/index$/i, 'bill.ts').toLowerCase())
  if (!load) return undefined
  const { default: bill } = await load()
  openTask(task)
  expect(topPage()!.options.taskId).toBe(task.taskId)
  const form = inTopPage(() => useBillForm(bill))
  while (form.status.value === 'loading') await new Promise((done) => setTimeout(done, 5))
  await form.complete()
  return form
}

/** Whether what is wrong at a place can be put right here, or says where. */
function helps(form: BillForm, place: string): boolean {
  const [key = '', index] = place.split('.')
  return !form.isReadOnly(key) || Boolean(index) || /请在网页端|请重新选择/.test(form.errors.value[place]!)
}

it.each(demoAccounts.filter(({ username, locked }) => !locked && username !== SUPPLIER))(
  '$username can send on each of his tasks, or is told what to do',
  async ({ username }) => {
    await signIn(username)
    const { records } = await getWaitTasks({ current: 1, size: 200 })
    const stuck: string[] = []
    for (const task of records) {
      const form = await openForm(task)
      if (!form) {
        stuck.push(`${task.routePath}: no definition`)
        continue
      }
      const agreeing = setInterval(() => overlays.modals[0]?.answer(true), 1)
      overlays.toast = ''
      const { cancel } = await form.advance()
      clearInterval(agreeing)
      const places = Object.keys(form.errors.value)
      if (cancel && !places.some((place) => helps(form, place)))
        stuck.push(`${task.routePath} ${task.nodeKey}: ${overlays.toast} ${JSON.stringify(form.errors.value)}`)
      closeForms()
    }
    expect(stuck).toEqual([])
  },
)
