/** What every field of a form takes. Each shows its `value` and reports a new one with "change". */
export interface FieldProps {
  label: string
  required?: boolean
  /** the sentence that says what is wrong */
  error?: string
  /** shares its row with another */
  half?: boolean
  /** plain text, nothing to fill in */
  readonly?: boolean
  placeholder?: string
}
