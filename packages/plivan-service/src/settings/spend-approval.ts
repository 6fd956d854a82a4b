import { SpendApprovalSchema } from '@plivan/contract/records/account.ts'
import type { Service, ServiceModule } from '../module.ts'
import type { Store } from '../store/store.ts'

/** Whether a member's runs wait for their approval before they spend credits. */
export interface SpendApproval {
  /** The account's id. */
  id: string
  ask: boolean
}

export const asksBeforeSpending = (store: Store, accountId: string | null | undefined) =>
  store.get('spendApprovals', accountId ?? '')?.ask ?? true

export function createSpendApprovalModule({ store }: Service): ServiceModule {
  return {
    name: 'spend-approval',
    records: { edition: 1, tables: ['spendApprovals'] },
    routes: {
      'GET /api/settings/spend-approval': ({ account }) => ({
        ask: asksBeforeSpending(store, account.id),
      }),
      'PUT /api/settings/spend-approval'({ account, body }) {
        const { ask } = body(SpendApprovalSchema)
        store.commit((change) => change.put('spendApprovals', { id: account.id, ask }))
        return { ask }
      },
    },
  }
}
