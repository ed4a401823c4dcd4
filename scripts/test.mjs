// Everything that has to hold before a change lands: types, lint, unit tests, browser tests.
import { execFile } from 'node:child_process'
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { bin, browser, buildBoth, install, root } from './setup.mjs'

install()
/** Names of test files, to run only these. */
const chosen = process.argv.slice(2)
let passed = 0
let failed = 0

function check(name, status) {
  if (status === 0) return
  console.error(`${name}: failed`)
  failed += 1
}

function vitest(project, env = {}) {
  // The counts come from a JSON report in a folder of its own, since the exit status alone does
  // not say how many tests passed.
  const folder = mkdtempSync(join(tmpdir(), 'korvane-'))
  const file = join(folder, 'report.json')
  const reports = ['--reporter=default', '--reporter=json', `--outputFile.json=${file}`]
  // A chosen file may belong to the other project, so finding no tests here is no failure.
  const wanted = chosen.length ? ['--passWithNoTests', ...chosen] : []
  const status = bin('vitest/vitest.mjs', ['run', '--project', project, ...reports, ...wanted], {
    env: { ...process.env, ...env },
  })
  try {
    const report = JSON.parse(readFileSync(file, 'utf8'))
    passed += report.numPassedTests
    failed += report.numFailedTests
    // The run can fail without a failed test, for example when a file does not load; it still has
    // to count.
    if (status !== 0 && report.numFailedTests === 0) failed += 1
  } catch {
    // No readable report means the run broke off, and counts as one failure.
    check(`${project} tests`, 1)
  }
  rmSync(folder, { recursive: true, force: true })
}

/** Runs beside the tests; what it says is printed after them. */
const beside = (name, file, args) =>
  new Promise((resolve) =>
    execFile(
      process.execPath,
      [join('node_modules', file), ...args],
      { cwd: root, maxBuffer: 2 ** 26 },
      (error, ...said) => resolve({ name, status: error ? 1 : 0, said: said.join('') }),
    ),
  )

/**
 * Started before the tests: vitest and the builds block this process, but these three run on
 * beside them.
 */
const checks = [
  beside('types', 'vue-tsc/bin/vue-tsc.js', ['--noEmit']),
  beside('lint', 'oxlint/bin/oxlint', ['--deny-warnings']),
  beside('format', 'prettier/bin/prettier.cjs', ['--check', '--log-level', 'warn', '.']),
]
vitest('unit')

const chrome = browser()
if (!chrome) {
  console.error('Browser tests need Chromium or Chrome: install one, or name it in CHROME_PATH.')
  // Counts as a failure instead of ending here, so the results of the checks are still printed.
  failed += 1
} else if (buildBoth('demo') === 0) vitest('browser', { CHROME_PATH: chrome })
else check('build', 1)

for (const { name, status, said } of await Promise.all(checks)) {
  process.stdout.write(said)
  check(name, status)
}

console.log(`\n${passed} passed, ${failed} failed`)
process.exit(failed ? 1 : 0)
