import { track } from '../../core/analytics/track.ts'

type Action = 'change_plan' | 'invoices' | 'credit_history' | 'buy_credits' | 'update_card'
type Destination = 'dialog' | 'stripe_portal' | 'website_link'

export const billingClicked = (action: Action, destination: Destination) =>
  track('billing_action_clicked', { action, destination })
