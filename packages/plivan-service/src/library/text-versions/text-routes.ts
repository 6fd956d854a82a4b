import { CreateTextVersionSchema } from '@plivan/contract/records/library-text.ts'
import { ORDER_KEY_HEADER } from '@plivan/contract/records/ticket-create.ts'
import { refuse } from '../../http/refuse.ts'
import type { Service, ServiceModule } from '../../module.ts'
import { expectItem, itemAnswer, itemsOf, putItem } from '../stored-item.ts'
import { drawnAgain, newTextVersion } from './text-version.ts'

/** The routes that add text to finished films and retry failed text versions. */
export function textRoutes({ store }: Service): ServiceModule['routes'] {
  return {
    'POST /api/library/assets/:id/text-versions'(call) {
      const source = expectItem(store, call, call.param('id'))
      const asked = call.body(CreateTextVersionSchema)
      const { account, organization } = call
      const key = call.request.headers.get(ORDER_KEY_HEADER)
      const made =
        key !== null &&
        itemsOf(store, organization.id).find(
          ({ textVersion, createdBy }) => textVersion?.key === key && createdBy === account.id,
        )
      if (made) return itemAnswer(made)
      return itemAnswer(
        store.commit((change) => {
          const save = { id: change.newId('asset'), createdBy: account.id, key }
          return putItem(change, newTextVersion(source, asked, save))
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
