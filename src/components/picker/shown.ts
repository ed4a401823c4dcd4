/** How a record shows itself in a picker. */
export interface Shown {
  /** rows with the same key are ticked together */
  key: string
  text: string
  note?: string
  /** what the foot says once it is ticked; else `text` */
  tag?: string
  /** the name of one of our icons */
  icon?: string
  /** draws a face instead of an icon */
  person?: { picture?: string }
}
