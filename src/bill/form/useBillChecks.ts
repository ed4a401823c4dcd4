import { computed, ref, shallowRef } from 'vue'
import { toast } from '@/platform/dialog'
import { tellMissing } from '@/util/prompt'
import type { AnyForm, At, Verdict } from '../define'
import { jsonOf, linesIn, lineSettings, type Draft } from './draft'
import { findErrors, type Errors } from './findErrors'
import { limitRefusal } from './limits'
import { projectRefusal } from './projectMsg'
import type { BillRights } from './useBillRights'
import { withWayOut } from './wayOut'

export type BillChecks = ReturnType<typeof useBillChecks>

export function stops(verdict: Verdict): boolean {
  if (typeof verdict === 'string') toast(verdict)
  return typeof verdict === 'string' || verdict === false
}

/** What keeps a document from being stored or sent on. Once it was checked, its errors follow what is filled in. */
export function useBillChecks(draft: Draft, rights: BillRights) {
  const { bill, columns, dataForm } = draft
  const form: AnyForm = bill.form ?? {}
  const { at, isVisible } = rights

  const checked = ref(false)
  const missing = computed<Errors>(() => (checked.value ? findErrors(dataForm.value, columns, form, rights, at()) : {}))
  /** a line that went beyond its limit */
  const beyond = shallowRef<{ list: string; of: string; figures: string; errors: Errors }>()
  const figuresIn = (list: string, of: string): string => jsonOf(linesIn(dataForm.value, list).map((line) => line[of]))
  const errors = computed<Errors>(() => {
    const { list, of, figures, errors: refused } = beyond.value ?? { list: '', of: '', figures: '', errors: {} }
    // It counts until one of the figures changes
    return withWayOut({ ...missing.value, ...(figures === figuresIn(list, of) && refused) }, draft, rights)
  })
  /** the fields that the last check refused */
  const missed = shallowRef<string[]>([])

  /** Answers what to say of the first line that goes beyond a limit. */
  async function exceeds(): Promise<string | undefined> {
    for (const { key, kind } of columns) {
      if (kind.is !== 'lines' || !isVisible(key)) continue
      const found = await limitRefusal(linesIn(dataForm.value, key), lineSettings(bill, key), dataForm.value, at())
      if (!found) continue
      const { index, of, says } = found
      beyond.value = { list: key, of, figures: figuresIn(key, of), errors: { [`${key}.${index}.${of}`]: says } }
      return says
    }
    return undefined
  }

  /** A refused list of lines or files that has words of its own is told first: it may stand far below. */
  const aboutLists = (): string | undefined =>
    columns
      .filter(({ key, kind }) => (kind.is === 'lines' || kind.is === 'files') && form.rules?.[key]?.message)
      .map(({ key }) => missing.value[key])
      .find(Boolean)

  async function dataFormValid(): Promise<boolean> {
    checked.value = true
    beyond.value = undefined
    const says = Object.keys(missing.value).length
      ? (aboutLists() ?? form.incomplete?.(missing.value, at()))
      : await exceeds()
    missed.value = Object.keys(errors.value)
    if (missed.value.length) tellMissing(says)
    return !missed.value.length
  }

  async function projectAllows(): Promise<boolean> {
    for (const [key, check] of Object.entries(form.project ?? {})) {
      const id = dataForm.value[key]
      const refusal = id && check ? await projectRefusal(String(id), check) : undefined
      if (refusal) {
        toast(refusal)
        return false
      }
    }
    return true
  }

  /** The definition's own checks, or its questions. */
  async function passes(
    own: 'checks' | 'questions' | 'everySave',
    action: At['action'],
    changed: boolean,
  ): Promise<boolean> {
    for (const check of form[own] ?? [])
      if (stops(await check(dataForm.value, { ...at(), action, changed }))) return false
    return true
  }

  return {
    errors,
    missed,
    dataFormValid,
    projectAllows,
    passes,
  }
}
