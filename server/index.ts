/*
 * Wires the whole back end together and puts it behind one or two HTTP servers. startBackend
 * builds a shared context, hands it to the installers one after another, and only then starts to
 * listen, so no request meets a half-installed service. A request goes to the router whose base
 * begins its path; if none takes it, the built app's files are tried, and then a 404 is sent. Both
 * servers share the same routers, tables and faults and differ only in their folder of files.
 * Installers also leave guards, upgrade handlers and endings in lists that are read later, at
 * request time or on close.
 */
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http'
import { findAreas } from './core/areas'
import type { Context, Upgrade } from './core/context'
import { installEntities } from './core/entities'
import { createFaults, installFaults, type Fault } from './core/faults'
import { Answer, apiResult, createRouter, Failure, send, type Call, type Mount, type User } from './core/http'
import { createStatic } from './core/static'
import { createStore } from './core/store'
import { installAccounts } from './services/accounts/index'
import { installApproval } from './services/approval/index'
import { installDictionaries } from './services/dictionaries/index'
import { installFiles } from './services/files/index'
import { installIm } from './services/im/index'
import { installKnowledge } from './services/knowledge/index'
import { installMasterData } from './services/masterData/index'
import { installMenus } from './services/menus/index'
import { installNotices } from './services/notices/index'
import { installOrganisation } from './services/organisation/index'
import { installPersonnel } from './services/personnel'
import { installSamples } from './services/samples/index'
import { createRecipes } from './services/samples/recipes'
import { createSparse } from './services/samples/sparse'
import { installSite } from './services/site'
import { installSystem } from './services/system'

/**
 * Installed one at a time in this order, after accounts and approval, and before the areas and
 * samples.
 */
const services = [
  installEntities,
  installOrganisation,
  installMenus,
  installDictionaries,
  installSystem,
  installMasterData,
  installPersonnel,
  installFiles,
  installNotices,
  installKnowledge,
  installSite,
]

interface BackendOptions {
  port?: number
  /** Everybody's password is his name, so other machines are let in only on purpose. */
  host?: string
  data?: 'normal' | 'large'
  /** Folder of the built app; without it only the services answer. */
  web?: string
  /** Folder of the built supplier portal, which is served two ports further on. */
  portal?: string
}

export interface Backend {
  url: string
  portalUrl?: string
  port: number
  /**
   * The server of the app; the portal's own server is reached only through close.
   */
  server: Server
  /** Makes the next matching requests fail, wait or break off. */
  fault: (fault: Fault) => void
  clearFaults: () => void
  /** The id of the sparse sample among the documents of a page below "/views". */
  sparseOf: (routePath: string) => string | undefined
  close: () => Promise<void>
}

/** Starts the platform that the app talks to: everything in memory, every instance on its own. */
export async function startBackend(options: BackendOptions = {}): Promise<Backend> {
  // Port 0 lets the system pick a free port, which listen reads back from the server.
  const { port = 0, host = '127.0.0.1', data = 'normal', web, portal } = options
  const faults = createFaults()
  const routers: ReturnType<typeof createRouter>[] = []
  const upgrades = new Map<string, Upgrade>()
  const guards: ((call: Call) => void)[] = []
  const endings: (() => void)[] = []

  const mount = (service: Mount) => {
    const router = createRouter(service)
    routers.push(router)
    return router.route
  }

  const recipes = createRecipes()
  const sparse = createSparse()
  // The "/api" router has to exist before installAccounts can add routes to it, yet it needs the
  // check that installAccounts returns. Until that is assigned, a call to this placeholder ends in
  // a 401.
  let authenticate: NonNullable<Mount['authenticate']> = refuse
  const base: Omit<Context, 'im'> = {
    ...createStore(),
    size: data,
    mount,
    route: mount({
      base: '/api',
      ...apiResult,
      success: (data) => apiResult.success(sparse.thinned(data)),
      // Reads the variable at the time of the call; passing authenticate itself would fix the
      // router to refuse for good.
      authenticate: (headers) => authenticate(headers),
      // What a guard returns is dropped, so it can object only by throwing. Guards added after
      // this mount count too, as the list is read on each call.
      admit: (call) => guards.forEach((check) => check(call)),
    }),
    guard: (check) => void guards.push(check),
    sample: recipes.sample,
    upgrade: (path, handler) => void upgrades.set(path, handler),
    onClose: (end) => void endings.push(end),
  }
  // installIm gets the context without "im", because its own result becomes that member.
  const context: Context = { ...base, im: installIm(base) }
  authenticate = installAccounts(context).authenticate
  installFaults(mount({ base: '/dev', ...apiResult }), faults)
  const engine = installApproval(context)
  for (const install of [...services, ...(await findAreas())]) await install(context)
  // Last, since they fill what nobody else has seeded or routed
  const samples = await installSamples(context, { engine, recipeOf: recipes.recipeOf, sparse })

  async function handle(request: IncomingMessage, response: ServerResponse): Promise<boolean> {
    const url = addressOf(request)
    // The added slash keeps "/api" from taking a path such as "/apix/1". Of several matching
    // routers, the one mounted first wins.
    const router = routers.find(({ base }) => url.pathname.startsWith(`${base}/`))
    if (!router) return false
    const local = /^(::1|::ffff:127\.|127\.)/.test(request.socket.remoteAddress ?? '')
    if (router.base === '/dev' && !local) return false
    // A page in a frame has no origin, even one from this host; it shows its token as any other caller does
    if (router.base === '/api' && request.headers.origin === 'null') {
      // The browser asks with OPTIONS before it sends an Authorization header across origins, so
      // that request ends here, before any router would ask for a token.
      response.setHeader('Access-Control-Allow-Origin', '*').setHeader('Access-Control-Allow-Headers', 'Authorization')
      if (request.method === 'OPTIONS') return Boolean(response.end())
    }
    // "/api/auth/token/logout" becomes "/auth/token/logout", so faults are matched against "DELETE
    // /auth/token/logout", without the base.
    const path = url.pathname.slice(router.base.length)
    await faults.play(`${request.method} ${path}`, url.search, response, () => router.answer(request, url))
    return true
  }

  const servers: Server[] = []

  /** Every build has a port of its own, at which all services answer. */
  async function listen(wanted: number, folder?: string) {
    const assets = folder ? createStatic(folder) : undefined
    const server = createServer(async (request, response) => {
      try {
        // Services come first; files are tried only when handle returned false.
        const answered = (await handle(request, response)) || (await assets?.(request, response, pathOf(request)))
        if (!answered) send(response, new Answer('Not found', {}, 404))
      } catch (error) {
        console.error(request.method, request.url, error)
        // Part of the answer may be out already, so the connection is cut instead of sending an
        // error page.
        response.destroy()
      }
    })
    server.on('upgrade', (request, socket, head) => {
      const take = upgrades.get(pathOf(request))
      if (take) take(request, socket, head)
      else socket.destroy()
    })
    // A port in use rejects here, and so rejects startBackend; main.ts turns that EADDRINUSE into
    // a message.
    await new Promise<void>((resolve, reject) => server.once('error', reject).listen(wanted, host, resolve))
    servers.push(server)
    const address = server.address()
    const actual = typeof address === 'object' && address ? address.port : wanted
    // Loopback and the addresses that mean all interfaces are shown as "localhost", which can be
    // opened in a browser.
    const name = ['127.0.0.1', '0.0.0.0', '::'].includes(host) ? 'localhost' : host
    return { url: `http://${name}:${actual}`, port: actual, server }
  }

  // With port 5180 the portal gets 5182; port 0 stays 0, so the portal gets a free port of its
  // own.
  return {
    ...(await listen(port, web)),
    portalUrl: portal && (await listen(port && port + 2, portal)).url,
    fault: faults.add,
    clearFaults: faults.clear,
    sparseOf: samples.sparseOf,
    close: async () => {
      endings.forEach((end) => end())
      for (const server of servers) {
        // server.close waits until open connections have ended, so they are cut first; otherwise
        // closing could hang on a client that stays connected.
        server.closeAllConnections()
        await new Promise((done) => server.close(done))
      }
    },
  }
}

function refuse(): User {
  throw new Failure('请先登录', 401)
}

/**
 * request.url is usually just a path, and URL needs a host to parse it.
 */
const addressOf = (request: IncomingMessage) => new URL(request.url ?? '/', 'http://localhost')
const pathOf = (request: IncomingMessage) => addressOf(request).pathname
