/*
 * Checks the build settings without building anything: Vite resolves the configuration for a build
 * with stubbed variables, and the test looks at the refusal or at the resulting env. The last test
 * compares the inline script with the policy in the deployment guide.
 */
import { createHash } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { resolveConfig } from 'vite'
import { afterEach, expect, test, vi } from 'vitest'

afterEach(() => void vi.unstubAllEnvs())

function prepareBuild(settings: Record<string, string>) {
  // Stubs come before resolveConfig because Vite prefers process variables to its env files, so
  // even an empty stub wins.
  for (const [name, value] of Object.entries(settings)) vi.stubEnv(name, value)
  return resolveConfig({ mode: 'demo' }, 'build')
}

// null and a single object are valid JSON, yet refused too: the settings need a certain shape.
test.for([
  ['VITE_TOKEN_CLIENT', '', 'is required'],
  ['VITE_IM_SIGN', '', 'is required'],
  ['VITE_TOKEN_CLIENT', 'only-an-id', 'must be id:secret'],
  ['VITE_ERROR_CODES', "{ERR1: '账号已停用'}", 'must be JSON'],
  ['VITE_ERROR_CODES', 'null', 'must be JSON'],
  ['VITE_ICE_SERVERS', '[{"uri":"turn:a.example"},]', 'must be JSON'],
  ['VITE_ICE_SERVERS', '{"uri":"turn:a.example"}', 'must be JSON'],
] as const)('a build with %s=%s is refused: it %s', async ([name, value, fault]) => {
  await expect(prepareBuild({ [name]: value })).rejects.toThrow(`${name} ${fault}`)
})

test('a build takes sound JSON, and does without what is optional', async () => {
  const settings = {
    VITE_ERROR_CODES: '{"ERR1":"账号已停用"}',
    VITE_ICE_SERVERS: '[{"uri":"turn:a.example","userName":"u","password":"p"}]',
    VITE_SOCIAL_CLIENT: '',
  }
  expect((await prepareBuild(settings)).env).toMatchObject(settings)
})

test("the documented content security policy allows the page's own script", () => {
  const [, script] = /<script>(.*?)<\/script>/s.exec(readFileSync('index.html', 'utf8'))!
  // Browsers hash the exact text between the tags, so changing even a space there requires a new
  // hash in the guide.
  const hash = createHash('sha256').update(script!).digest('base64')
  expect(readFileSync('docs/deployment.md', 'utf8')).toContain(`script-src 'self' 'sha256-${hash}'`)
})
