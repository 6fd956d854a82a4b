import { CreateTextVersionSchema } from '@plivan/contract/records/library-text.ts'
import { refuse } from '../../http/refuse.ts'
import type { Service, ServiceModule } from '../../module.ts'
import { expectItem, itemAnswer, putItem } from '../stored-item.ts'
import { drawnAgain, newTextVersion } from './text-version.ts'

/** Takes new texts for finished films, and draws them again after a failure. */
export function textRoutes({ store }: Service): ServiceModule['routes'] {
  return {
    'POST /api/library/assets/:id/text-versions'(call) {
      const source = expectItem(store, call, call.param('id'))
      const asked = call.body(CreateTextVersionSchema)
      return itemAnswer(
        store.commit((change) => {
          const item = newTextVersion(source, change.newId('asset'), asked, call.account.id)
          return putItem(change, item)
        }),
      )
    },

    'POST /api/library/assets/:id/text-versions/retry'(call) {
      const item = expectItem(store, call, call.param('id'))
      if (item.textVersion?.status !== 'failed') {
        return refuse('CONFLICT', 'This does not need another try any more.')
      }
      return itemAnswer(store.commit((change) => putItem(change, drawnAgain(item))))
    },
  }
}
