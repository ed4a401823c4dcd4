import { modal, type ModalOptions } from '@/platform/dialog'
import { COMPLETED, EDITING } from '@/util/states'

interface FormSituation {
  state: string
  /** whether documents of this menu go through approval; undefined: the user has no such menu */
  approvalSwitch: boolean | undefined
  /** a completed document: whether it went through approval */
  business: boolean
  creator: boolean
}

/** The buttons of a form by the document's state, the menu's approval switch and the user. */
export const billFormMixin = {
  /** whether the document counts as being in approval */
  btnState: ({ state, approvalSwitch, business }: Omit<FormSituation, 'creator'>): boolean =>
    state === EDITING ? approvalSwitch === true : state === COMPLETED ? business : true,

  /** "提交": completes the document without approval */
  btnIsdis: (form: FormSituation): boolean =>
    form.approvalSwitch === false && form.creator && form.state !== COMPLETED && !billFormMixin.btnState(form),

  /** the approval menu */
  processIsdis: (form: FormSituation): boolean =>
    billFormMixin.btnState(form) && (form.state !== EDITING || form.creator),

  busyWaitDialog: (content: string, options: Partial<ModalOptions> = {}): Promise<boolean> =>
    modal({ content, ...options }),
}
