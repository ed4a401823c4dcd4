// The app and the supplier portal with hot reload, before the development back end.
import { spawn } from 'node:child_process'
import { relative } from 'node:path'
import { install } from './setup.mjs'

install()
const port = Number(process.env.PORT ?? 5180)
const host = process.env.HOST || undefined
process.env.BACKEND = `http://localhost:${port + 1}`

const startBackend = () =>
  spawn(process.execPath, ['--import', 'tsx', 'server/main.ts'], {
    stdio: 'inherit',
    // Other machines reach it through the app's server
    env: { ...process.env, PORT: String(port + 1), HOST: '' },
  })
let backend = startBackend()
let restarting

function restart() {
  if (backend.exitCode !== null || backend.signalCode) backend = startBackend()
  else if (!backend.killed) backend.once('exit', () => (backend = startBackend())).kill()
}

const { createServer } = await import('vite')
const app = await createServer({ mode: 'demo', server: { port, host, strictPort: true } })
const portal = await createServer({
  mode: 'demo',
  server: { port: port + 2, host, strictPort: true },
  define: { 'import.meta.env.VITE_PLATFORM': '"app_supplier"' },
  cacheDir: 'node_modules/.vite-portal',
})
// The back end makes its samples from the definitions, so it starts anew with them as with its own files
app.watcher.on('all', (_, file) => {
  if (!/^(server|src.views).*(?<!\.test)\.ts$/.test(relative(app.config.root, file))) return
  clearTimeout(restarting)
  restarting = setTimeout(restart, 100)
})
process.on('exit', () => backend.kill())
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => process.exit())
await app.listen()
app.printUrls()
await portal.listen()
console.log(`\n  供应商门户 ${portal.resolvedUrls.local[0]}`)
