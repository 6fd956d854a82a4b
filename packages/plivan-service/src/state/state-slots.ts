import type { Json } from '@plivan/contract/records/shared.ts'
import {
  SetStateSchema,
  STATE_KEYS_MAX,
  STATE_VALUE_MAX_BYTES,
  type StateConflict,
  type StateEntry,
  type StateScope,
  StateScopeSchema,
} from '@plivan/contract/records/state.ts'
import { z } from 'zod'
import { refuse } from '../http/refuse.ts'
import type { Call, Service, ServiceModule } from '../module.ts'
import { START_ANSWERS, takeStartAnswers } from '../sign-up/start-answers.ts'
import type { Stored } from '../store/tables.ts'

/** A value that the pages store. Its id contains the owner and the key. */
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

export function createStateModule(service: Service): ServiceModule {
  const { store } = service
  /** A slot's version is its record's revision, which rises with every write. */
  const entryOf = ({ key, slot }: { key: string; slot: Stored<'stateSlots'> }): StateEntry => ({
    key,
    value: slot.value,
    version: slot.revision,
  })

  return {
    name: 'state',
    records: { edition: 1, tables: ['stateSlots'] },
    routes: {
      'GET /api/state'(call) {
        const { scope, keys } = call.query(ReadSchema)
        const owner = ownerOf(call, scope)
        const entries = keys.flatMap((key) => {
          const slot = store.get('stateSlots', slotId(owner, key))
          return slot ? [entryOf({ key, slot })] : []
        })
        return { entries }
      },
      'PUT /api/state/:scope/:key'(call) {
        const scope = StateScopeSchema.safeParse(call.param('scope'))
        if (!scope.success) return refuse('NOT_FOUND', 'There is no such place for values.')
        const { value, expectedVersion } = call.body(SetStateSchema)
        if (Buffer.byteLength(JSON.stringify(value)) > STATE_VALUE_MAX_BYTES) {
          refuse('PAYLOAD_TOO_LARGE', 'This is too much to keep in one place.')
        }
        const key = call.param('key')
        const id = slotId(ownerOf(call, scope.data), key)
        const held = store.get('stateSlots', id)
        const version = held?.revision ?? 0
        if (expectedVersion !== undefined && expectedVersion !== version) {
          const conflict: StateConflict = { value: held?.value ?? null, version }
          refuse('REVISION_CONFLICT', 'Somebody changed this meanwhile.', conflict)
        }
        const slot = store.commit((change) => change.put('stateSlots', { id, value }))
        if (key === START_ANSWERS) takeStartAnswers(service, call, value)
        return entryOf({ key, slot })
      },
    },
  }
}
