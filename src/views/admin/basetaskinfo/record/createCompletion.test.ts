/*
 * Runs createCompletion against the test backend to show whose words a completion may replace:
 * those of the same instance's unanswered try, and not those stored through another instance.
 */
import { beforeAll, expect, it } from 'vitest'
import { addObj, getObj, updateStateObjs } from '@/api/admin/sysbasetaskinfo'
import { signIn } from '@/bill/testForm'
import { getUserInfo } from '@/store/who'
import { useClient } from '../../../../../tests/client'
import { newTask } from '../tasks'
import { createCompletion } from './createCompletion'

const client = useClient()
beforeAll(() => signIn('zhoumin'))

it('a completion replaces no words but those of its own try that got no answer', async () => {
  const { id } = await addObj({ ...newTask('对账'), executeUserId: getUserInfo().id })
  await updateStateObjs(id, 'startTask')
  const words = async () => (await getObj(id))!.descriptiion
  const report = (descriptiion: string) => ({ submitState: 1, descriptiion })

  const first = createCompletion(id)
  // The fault lets the update through but loses its answer: the call rejects, yet the words are
  // found stored.
  client.backend.fault({ match: 'PUT /admin/sysbasetaskinfo', times: 1, acts: true, drop: true })
  await expect(first(report('已对完'))).rejects.toThrow(Error)
  expect(await words()).toBe('已对完')
  // The instance remembers its last try and recognises the stored words as its own, so it may
  // replace them.
  await first(report('三期已对完'))
  // A new instance remembers nothing, so the submitted task is refused and the words stay.
  await expect(createCompletion(id)(report('完成'))).rejects.toThrow('任务已经提交过了')
  expect(await words()).toBe('三期已对完')
})
