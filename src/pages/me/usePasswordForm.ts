/*
 * Holds the state of the form that changes a password, from typing to leaving the page. The
 * messages follow the fields through a computed value, but are shown only for fields marked as
 * left. Submitting marks all three, stops at the first sign of a message, and otherwise stores the
 * password, renews the one kept for the session and leaves the page.
 */
import { computed, reactive } from 'vue'
import { getCurrUserInfo, modifyPassword, type PasswordForm } from '@/api/admin/user'
import { toast, whileStoring } from '@/platform/dialog'
import { leavePage } from '@/platform/pages'
import { usePage } from '@/platform/usePage'
import { renewPassword } from '@/store/session'
import { getUserInfo } from '@/store/who'
import { tellMissing } from '@/util/prompt'
import { refusalOf, type PasswordPolicy } from './passwordPolicy'

type Password = 'oldPassword' | 'newPassword' | 'confirmNewPassword'

export function usePasswordForm(policy: PasswordPolicy) {
  const page = usePage()
  const dataForm = reactive<PasswordForm>({
    userId: '',
    username: '',
    qqOpenid: '',
    wxOpenid: '',
    oldPassword: '',
    newPassword: '',
    confirmNewPassword: '',
  })
  // Without them the server decides by the login alone
  getCurrUserInfo().then(
    ({ userId, username, qqOpenid, wxOpenid }) => Object.assign(dataForm, { userId, username, qqOpenid, wxOpenid }),
    () => {},
  )

  const checks = computed<Record<Password, string>>(() => {
    const { oldPassword, newPassword, confirmNewPassword } = dataForm
    // The mismatch is told only once there is an old password. Until then the form is held back by
    // the old password's own message.
    const differs = oldPassword && confirmNewPassword !== newPassword
    return {
      oldPassword: oldPassword ? '' : '原密码不能为空',
      newPassword: newPassword ? refusalOf(newPassword, policy) : '新密码不能为空',
      confirmNewPassword: confirmNewPassword ? (differs ? '两次输入密码不一致!' : '') : '确认密码不能为空',
    }
  })
  /** Nobody is corrected while he still types: a field speaks once it was left, or once all were to be sent. */
  const left = reactive(new Set<Password>())
  const errorOf = (name: Password): string => (left.has(name) ? checks.value[name] : '')
  // A field left empty is not marked, so its message waits until the form is submitted.
  const leave = (name: Password) => void (dataForm[name] && left.add(name))

  let done = false
  async function submit(): Promise<void> {
    if (done) return
    for (const name of ['oldPassword', 'newPassword', 'confirmNewPassword'] as const) left.add(name)
    if (Object.values(checks.value).some(Boolean)) return tellMissing()
    await whileStoring('正在修改...', modifyPassword(dataForm))
    // Reached only when the change went through: after a failure the form can be sent again, while
    // in the second before the page closes a further submit does nothing.
    done = true
    // The name comes from the session, since the one in the form stays empty when loading the user
    // failed.
    renewPassword(getUserInfo().username, dataForm.newPassword)
    toast('修改成功.')
    setTimeout(() => leavePage(page), 1000)
  }

  return { dataForm, errorOf, leave, submit }
}
