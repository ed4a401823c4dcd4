import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http'
import { installAccounts } from './accounts'
import { installApproval } from './approval/index'
import { installBusiness } from './business/index'
import { installCalendar } from './calendar'
import type { Context, Upgrade } from './context'
import { installHazards } from './documents/hazards'
import { installEquipment } from './documents/equipment'
import { installMaterials } from './documents/materials'
import { installPlanCosts } from './documents/planCosts'
import { installInternalFunds } from './documents/internalFunds'
import { installOwnerContracts } from './documents/ownerContracts'
import { installPayContracts } from './documents/payContracts'
import { installProjects } from './documents/projects'
import { installEntities } from './entities'
import { createFaults, installFaults, type Fault } from './faults'
import { installFiles } from './files'
import { Answer, apiResult, createRouter, Failure, send, type Mount, type User } from './http'
import { installIm } from './im/index'
import { installKnowledge } from './knowledge'
import { installMenus } from './menus'
import { installNotices } from './notices'
import { installOrganisation } from './organisation'
import { installPersonnel } from './personnel'
import { createStatic } from './static'
import { createStore } from './store'
import { installSite } from './site'
import { installSystem } from './system'

const installers = [
  // First, since the seeds of the others take the place of its sample documents.
  installApproval,
  installEntities,
  installOrganisation,
  installMenus,
  installSystem,
  installBusiness,
  installProjects,
  installOwnerContracts,
  installInternalFunds,
  installPlanCosts,
  installMaterials,
  installPayContracts,
  installEquipment,
  installHazards,
  installPersonnel,
  installFiles,
  installNotices,
  installKnowledge,
  installCalendar,
  installSite,
]

interface BackendOptions {
  port?: number
  data?: 'normal' | 'large'
  /** Folder of the built app; without it only the services answer. */
  web?: string
}

export interface Backend {
  url: string
  port: number
  server: Server
  /** Makes the next matching requests fail, wait or break off. */
  fault: (fault: Fault) => void
  clearFaults: () => void
  close: () => Promise<void>
}

/** Starts the platform that the app talks to: everything in memory, every instance on its own. */
export async function startBackend({ port = 0, data = 'normal', web }: BackendOptions = {}): Promise<Backend> {
  const faults = createFaults()
  const routers: ReturnType<typeof createRouter>[] = []
  const upgrades = new Map<string, Upgrade>()
  const endings: (() => void)[] = []
  const assets = web ? createStatic(web) : undefined

  const mount = (service: Mount) => {
    const router = createRouter(service)
    routers.push(router)
    return router.route
  }

  let authenticate: NonNullable<Mount['authenticate']> = refuse
  const base: Omit<Context, 'im'> = {
    ...createStore(),
    size: data,
    mount,
    route: mount({ base: '/api', ...apiResult, authenticate: (headers) => authenticate(headers) }),
    upgrade: (path, handler) => void upgrades.set(path, handler),
    onClose: (end) => void endings.push(end),
  }
  const context: Context = { ...base, im: installIm(base) }
  authenticate = installAccounts(context).authenticate
  installFaults(mount({ base: '/dev', ...apiResult }), faults)
  for (const install of installers) await install(context)

  async function handle(request: IncomingMessage, response: ServerResponse): Promise<boolean> {
    const url = addressOf(request)
    const router = routers.find(({ base }) => url.pathname.startsWith(`${base}/`))
    if (!router) return false
    const local = /^(::1|::ffff:127\.|127\.)/.test(request.socket.remoteAddress ?? '')
    if (router.base === '/dev' && !local) return false
    const path = url.pathname.slice(router.base.length)
    if (await faults.play(`${request.method} ${path}`, url.search, response)) return true
    await router.handle(request, response, url)
    return true
  }

  const server = createServer(async (request, response) => {
    try {
      const answered = (await handle(request, response)) || (await assets?.(request, response, pathOf(request)))
      if (!answered) send(response, new Answer('Not found', {}, 404))
    } catch (error) {
      console.error(request.method, request.url, error)
      response.destroy()
    }
  })
  server.on('upgrade', (request, socket, head) => {
    const take = upgrades.get(pathOf(request))
    if (take) take(request, socket, head)
    else socket.destroy()
  })
  await new Promise<void>((resolve, reject) => server.once('error', reject).listen(port, resolve))
  const address = server.address()
  const actual = typeof address === 'object' && address ? address.port : port

  return {
    url: `http://localhost:${actual}`,
    port: actual,
    server,
    fault: faults.add,
    clearFaults: faults.clear,
    close: async () => {
      endings.forEach((end) => end())
      server.closeAllConnections()
      await new Promise((done) => server.close(done))
    },
  }
}

function refuse(): User {
  throw new Failure('请先登录', 401)
}

const addressOf = (request: IncomingMessage) => new URL(request.url ?? '/', 'http://localhost')
const pathOf = (request: IncomingMessage) => addressOf(request).pathname
