// Prints how fast the built app is. Figures, no verdicts. Names of parts as arguments run only those.
import { bin, browser, build, install, root } from './setup.mjs'

install()
const chrome = browser()
if (!chrome) {
  console.error('The bench needs Chromium or Chrome: install one, or name it in CHROME_PATH.')
  process.exit(1)
}
if (build('demo') !== 0) process.exit(1)
process.exit(
  bin('tsx/dist/cli.mjs', ['scripts/bench.ts', ...process.argv.slice(2)], {
    env: { ...process.env, CHROME_PATH: chrome },
    cwd: root,
  }),
)
