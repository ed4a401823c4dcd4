// Installs what is missing, builds, and serves the app with its development back end.
import { build, install, start } from './setup.mjs'

install()
if (build('demo') !== 0) process.exit(1)
start(['--import', 'tsx', 'server/main.ts'], { env: { ...process.env, WEB: 'dist' } }).on('exit', (code) =>
  process.exit(code ?? 0),
)
