import { type Json, JsonSchema } from '@plivan/contract/records/shared.ts'
import {
  STATE_KEYS_MAX,
  STATE_VALUE_MAX_BYTES,
  type StateEntry,
  type StateScope,
  StateScopeSchema,
} from '@plivan/contract/records/state.ts'
import { z } from 'zod'
import { refuse } from '../http/refuse.ts'
import type { Call, Service, ServiceModule } from '../module.ts'

/** A value that the pages keep here. Its id says whose it is, and its key. */
export interface StateSlot {
  id: string
  value: Json
}

const ReadSchema = z.object({
  scope: StateScopeSchema,
  keys: z
    .string()
    .transform((keys) => keys.split(',').filter(Boolean))
    .pipe(z.array(z.string()).min(1).max(STATE_KEYS_MAX)),
})

export const slotId = (ownerId: string, key: string) => `${ownerId}/${key}`

const ownerOf = (
  { account, organization }: Pick<Call, 'account' | 'organization'>,
  scope: StateScope,
) => (scope === 'org' ? organization.id : account.id)

export function createStateModule({ store }: Service): ServiceModule {
  return {
    name: 'state',
    routes: {
      'GET /api/state'(call) {
        const { scope, keys } = call.query(ReadSchema)
        const owner = ownerOf(call, scope)
        const entries = keys.flatMap((key): StateEntry[] => {
          const slot = store.get('stateSlots', slotId(owner, key))
          return slot ? [{ key, value: slot.value }] : []
        })
        return { entries }
      },
      'PUT /api/state/:scope/:key'(call): StateEntry {
        const scope = StateScopeSchema.safeParse(call.param('scope'))
        if (!scope.success) return refuse('NOT_FOUND', 'There is no such place for values.')
        const { value } = call.body(z.object({ value: JsonSchema }))
        if (Buffer.byteLength(JSON.stringify(value)) > STATE_VALUE_MAX_BYTES) {
          refuse('PAYLOAD_TOO_LARGE', 'This is too much to keep in one place.')
        }
        const key = call.param('key')
        const id = slotId(ownerOf(call, scope.data), key)
        store.commit((change) => change.put('stateSlots', { id, value }))
        return { key, value }
      },
    },
  }
}
