export interface OrgPickerProps {
  title?: string
  /** the node whose children stand at the top */
  parentId?: string
  /** node types at the top and in searches */
  orgTypes?: string
  /** the node itself stands at the top, too */
  containParentFlag?: boolean
}
