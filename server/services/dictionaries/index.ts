import type { Context } from '../../core/context'
import { served } from './data'

/** Each service knows its own dictionaries only. */
export function installDictionaries({ route }: Context): void {
  for (const [service, dictionaries] of Object.entries(served))
    route(`GET ${service}/dict/type/:code`, ({ params }) => dictionaries.get(params.code) ?? [])
}
