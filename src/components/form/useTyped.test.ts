/*
 * Checks that typed input survives late facts and a reload. A component that renders nothing hosts
 * `useTyped`, because it needs the page that is provided under `pageKey`; that page has to be
 * opened first.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { ref } from 'vue'
import { openPage, startPages, topPage } from '@/platform/pages'
import { pageKey } from '@/platform/usePage'
import { useTyped } from './useTyped'

startPages({ tabs: [], find: async () => ({}), entered: () => {}, allowed: () => true })
openPage('/form')

function open() {
  const record = ref<{ name: string; sex: string; remark: string }>()
  let typed!: ReturnType<typeof useTyped<{ name: string; sex: string; remark: string }>>
  const setup = () => ((typed = useTyped(record)), () => null)
  mount({ setup }, { global: { provide: { [pageKey as symbol]: topPage() } } })
  return { record, ...typed }
}

it('lets what arrives late replace nothing that was typed, and be no change', async () => {
  const { record, begin, learn, changes, isChanged, mayLeave } = open()
  begin({ name: '周敏', sex: '', remark: '' })
  record.value!.sex = '1'
  // The late "0" becomes the new starting value of `sex`, but the typed "1" stays in the record
  // and is still a change. Typing "0" afterwards matches that start, so nothing is left to save.
  learn({ sex: '0', remark: '在职' })
  expect([record.value, changes()]).toEqual([{ name: '周敏', sex: '1', remark: '在职' }, { sex: '1' }])
  record.value!.sex = '0'
  expect([isChanged(), await mayLeave()]).toEqual([false, true])
})

it('lays what was typed before a reload over the record as it is by now', () => {
  const before = open()
  before.begin({ name: '周敏', sex: '', remark: '' })
  before.record.value!.remark = '请尽快'
  // Running the hide hooks takes the place of the reload: what was unsaved is kept then, and the
  // next `open` on this page finds it.
  for (const hide of topPage()!.hooks.hide) hide()

  const { record, begin, changes } = open()
  begin({ name: '周敏', sex: '1', remark: '' })
  expect([record.value, changes()]).toEqual([{ name: '周敏', sex: '1', remark: '请尽快' }, { remark: '请尽快' }])
})
