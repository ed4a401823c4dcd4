/*
 * Registers the routes of the boards and hands the answers their sites. The sites are derived from
 * the tables anew at each request that needs them, so an edited project or contract shows at the
 * next one.
 */
import type { Context } from '../../core/context'
import { Answer, text } from '../../core/http'
import { firmAnswers, marketAnswers, projectAnswers } from './money'
import { outlines } from './outlines'
import { firmInspection, siteAnswers } from './inspections'
import { sitesOf, type Site } from './sites'

/** The statistics service. Every figure follows from the projects and contracts as they stand. */
export default function installBoards(context: Context): void {
  const { route } = context
  for (const [path, answer] of Object.entries({ ...firmAnswers, ...marketAnswers }))
    route(`GET /mdb/${path}`, () => answer(sitesOf(context)))
  route('GET /mdb/KanbanQualityAndSafe/getKanbanQualityOrSafe', ({ query }) =>
    firmInspection(sitesOf(context), query.dataBoardType === '1'),
  )

  // projectAnswers take the site alone and ignore the flag, so both maps can be called alike.
  const ofSite: Record<string, (site: Site, safety: boolean) => unknown> = { ...projectAnswers, ...siteAnswers }
  for (const [path, answer] of Object.entries(ofSite))
    route(`GET /mdb/${path}`, ({ query }) => {
      // With an unknown projectId the handler returns undefined and the answer does not run.
      const site = sitesOf(context).find(({ id }) => id === text(query.projectId))
      return site && answer(site, query.dataBoardType === '1')
    })

  route('GET /map/100000.json', async () => new Answer(await outlines()), { open: true })
}
