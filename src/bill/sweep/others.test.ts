import { tryEvery } from './testEvery'

tryEvery(
  import.meta.glob([
    '/src/views/**/bill.ts',
    '!/src/views/pm/ba/**',
    '!/src/views/{pmproject,project,safetyment,qualityment,hr,oa}/**',
    // The portal's own tests open these in its build
    '!/src/views/supplier/**',
  ]),
)
