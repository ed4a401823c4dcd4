import vue from '@vitejs/plugin-vue'
import { fileURLToPath } from 'node:url'
import { defineConfig } from 'vitest/config'

const backend = process.env.BACKEND

export default defineConfig({
  plugins: [vue()],
  resolve: { alias: { '@': fileURLToPath(new URL('src', import.meta.url)) } },
  server: {
    proxy: backend ? { '/api': backend, '/preview': backend, '/im': { target: backend, ws: true } } : undefined,
  },
  build: { target: 'es2022', chunkSizeWarningLimit: 1500 },
  test: {
    // Tests wait for what they expect; on a busy machine that takes its time
    testTimeout: 180_000,
    hookTimeout: 180_000,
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
