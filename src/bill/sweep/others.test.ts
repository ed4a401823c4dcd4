import { tryEvery } from './testEvery'

tryEvery(
  import.meta.glob([
    '/src/views/**/bill.ts',
    '!/src/views/pm/ba/**',
    '!/src/views/{pmproject,project,safetyment,qualityment,hr,oa}/**',
    // These open in the portal's build
    '!/src/views/supplier/**',
  ]),
)
