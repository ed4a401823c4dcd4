// The app with hot reload, before the development back end.
import { install, start } from './setup.mjs'

install()
const port = Number(process.env.PORT ?? 5180)
const backend = port + 1
const env = { ...process.env, BACKEND: `http://localhost:${backend}` }
const children = [
  start(['--import', 'tsx', '--watch', '--watch-preserve-output', 'server/main.ts'], {
    env: { ...env, PORT: String(backend) },
  }),
  start(['node_modules/vite/bin/vite.js', '--mode', 'demo', '--port', String(port), '--strictPort'], { env }),
]
for (const child of children) child.on('exit', () => children.forEach((one) => one.kill()))
