/** What every field of a form takes. Each shows its `value` and reports a new one with "change". */
export interface FieldProps {
  label: string
  required?: boolean
  /** looks like a required one, but can be emptied */
  starred?: boolean
  /** the sentence that says what is wrong */
  error?: string
  /** shares its row with another */
  half?: boolean
  /** plain text, nothing to fill in */
  readonly?: boolean
  placeholder?: string
}

/** What an empty field says. Half a row has no room for the label that stands above it anyway. */
export const hintOf = (verb: '请输入' | '请选择', { placeholder, half, label }: FieldProps): string =>
  placeholder ?? (half ? verb : verb + label)
