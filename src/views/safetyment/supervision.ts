/** How far the works are, and who supervises them. */
export const supervision = {
  constructionWeeks: '施工周数',
  supervise: '监理单位',
  supervisePerson: '监理单位负责人',
}
