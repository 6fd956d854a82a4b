import type { BillingVisible } from '@plivan/contract/records/billing.ts'
import { shownCard } from '../../account/entry/payment-card.ts'
import { Card, CardHeader, CardTitle } from '../../kit/layout/card.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { List } from '../../kit/tables/list.tsx'
import { ListRow } from '../../kit/tables/row.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { BILLING_COPY } from './billing-copy.ts'
import { PortalButton } from './portal-button.tsx'
import { paymentMethodCard } from './subscription.ts'
import type { BillingPortal } from './use-billing-portal.ts'

const COPY = BILLING_COPY.payment

interface PaymentCardProps {
  billing: BillingVisible
  portal: BillingPortal | null
}

export function PaymentCard({ billing, portal }: PaymentCardProps) {
  const method = shownCard(billing)
  const { title, sub } = method ? paymentMethodCard(method) : { title: COPY.none, sub: COPY.note }
  return (
    <Card>
      <CardHeader>
        <CardTitle>{COPY.title}</CardTitle>
      </CardHeader>
      <List>
        <ListRow
          className="**:data-[slot=list-row-sub]:whitespace-normal"
          leading={
            <TileIcon>
              <Icon name="card" />
            </TileIcon>
          }
          title={title}
          sub={sub}
          right={
            <PortalButton
              action="update_card"
              portal={portal}
              manageUrl={billing.manageUrl}
              size="sm"
            >
              {method ? COPY.update : COPY.add}
            </PortalButton>
          }
        />
      </List>
    </Card>
  )
}
