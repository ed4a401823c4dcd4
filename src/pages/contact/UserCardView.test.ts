/*
 * Mounts the card of a friend and changes his alias through the input, typing and then leaving the
 * field. The mocked setFriendAlias stores nothing by itself: it queues an answer, and the test
 * decides when each one is stored and reported.
 */
import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import wfc from '@/wfc/client/wfcManager'
import { UserInfo } from '@/wfc/model'
import UserCardView from './UserCardView.vue'

test('a note on a colleague can be taken back to what it was, before the server has answered and after', async () => {
  const answers: (() => void)[] = []
  let stored = '石工'
  vi.spyOn(wfc, 'isMyFriend').mockReturnValue(true)
  vi.spyOn(wfc, 'setFriendAlias').mockImplementation((_user, alias, done) => {
    answers.push(() => {
      stored = alias
      done?.()
    })
  })
  const userInfo = Object.assign(new UserInfo(), { uid: 'shilei', displayName: '石磊', friendAlias: stored })
  const field = mount(UserCardView, { props: { userInfo } }).get('input')
  const write = async (alias: string) => {
    await field.setValue(alias)
    await field.trigger('blur')
  }
  const answer = async () => {
    // The card may hold its second change back until the first is answered, so this waits for a
    // queued call.
    await vi.waitFor(() => expect(answers).not.toEqual([]))
    answers.shift()!()
  }

  await write('磊哥')
  await write('石工')
  await answer()
  await answer()
  expect(stored).toBe('石工')
  await write('磊哥')
  await answer()
  await vi.waitFor(() => expect(field.element.value).toBe('磊哥'))
  await write('石工')
  await answer()
  expect(stored).toBe('石工')
})
