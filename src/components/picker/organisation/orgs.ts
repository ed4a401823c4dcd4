export interface OrgPickerProps {
  title?: string
  /** the node whose children stand at the top */
  parentId?: string
  /** node types at the top and in searches */
  orgTypes?: string
  /** the node itself stands at the top, too */
  containParentFlag?: boolean
}

const icons: Record<string, string> = { 3: 'badge', 4: 'person' }
/** Posts and people have their own, every unit the same. */
export const orgIcon = (orgType: unknown): string => icons[String(orgType)] ?? 'folder'
