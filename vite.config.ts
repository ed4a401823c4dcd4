import vue from '@vitejs/plugin-vue'
import { fileURLToPath } from 'node:url'
import { normalizePath } from 'vite'
import { defineConfig } from 'vitest/config'
import { checkSettings } from './scripts/checkSettings.ts'

const backend = process.env.BACKEND

/**
 * Code that always travels together is one file: on a slow line a request costs more than its bytes. Each group takes the
 * modules that it names, with all that they import and no group above it has taken.
 */
const together = {
  // Its style sheet comes before those that refine it
  table: ['pages/table.ts'],
  chat: ['wfc/chat.ts'],
  frame: [
    'pages/conversationList/ConversationListView.page.vue',
    'pages/workBadge.ts',
    'components/list/PagedList.vue',
    // Small, and needed by pages that should not wait for the document engine
    'api/client.ts',
    'components/tabs/SwipeTabs.vue',
    'components/loaded/useLoaded.ts',
    'components/picker/pick.ts',
  ],
  lists: [
    'bill/billPage.ts',
    'bill/define.ts',
    'bill/kinds.ts',
    'bill/rules.ts',
    'util/prompt.ts',
    'util/date.ts',
    'util/list.ts',
  ],
  forms: [
    'bill/form/BillForm.vue',
    'components/process/ProcessBar.vue',
    'components/process/ApprovalSteps.vue',
    'components/process/processConfirmation.page.vue',
  ],
  boards: ['components/board/BoardPage.vue', 'views/DataBoard/qualityAndSafety.ts'],
}
const groups = [
  { name: 'app', tags: ['$initial' as const] },
  ...Object.entries(together).map(([name, files]) => ({
    name,
    test: (id: string) => files.some((file) => normalizePath(id).endsWith(`/src/${file}`)),
  })),
].map((group, place, all) => ({ ...group, priority: all.length - place }))

export default defineConfig({
  plugins: [vue({ features: { optionsAPI: false } }), checkSettings()],
  resolve: { alias: { '@': fileURLToPath(new URL('src', import.meta.url)) } },
  server: {
    proxy: backend ? { '/api': backend, '/preview': backend, '/im': { target: backend, ws: true } } : undefined,
  },
  build: {
    target: ['chrome92', 'ios15.4'],
    chunkSizeWarningLimit: 1500,
    license: { fileName: 'licenses.txt' },
    rolldownOptions: {
      // What one page loads late may travel with a group all the same
      checks: { ineffectiveDynamicImport: false },
      output: { codeSplitting: { groups } },
    },
  },
  test: {
    // Tests wait for what they expect; on a busy machine that takes its time
    testTimeout: 180_000,
    hookTimeout: 180_000,
    expect: { poll: { timeout: 30_000 } },
    // Many tests make something fail on purpose
    silent: 'passed-only',
    projects: [
      {
        extends: true,
        test: {
          name: 'unit',
          include: ['src/**/*.test.ts', 'server/**/*.test.ts'],
          environment: 'happy-dom',
          setupFiles: ['tests/setup.ts'],
          // From Node 25 on, its own localStorage would stand in the way of the simulated browser's
          execArgv: process.allowedNodeEnvironmentFlags.has('--webstorage') ? ['--no-webstorage'] : [],
        },
      },
      {
        extends: true,
        test: {
          name: 'browser',
          include: ['tests/**/*.test.ts'],
          environment: 'node',
          maxWorkers: 4,
        },
      },
    ],
  },
})
