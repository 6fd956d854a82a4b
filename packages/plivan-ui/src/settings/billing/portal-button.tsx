import type { ReactNode } from 'react'
import { Button, type ButtonProps } from '../../kit/buttons/button.tsx'
import { OutLink } from '../../kit/buttons/out-link.tsx'
import type { IconName } from '../../kit/look/icon.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { billingClicked } from './billing-clicked.ts'
import type { BillingPortal } from './use-billing-portal.ts'

interface PortalButtonProps extends Pick<ButtonProps, 'variant' | 'size'> {
  action: 'invoices' | 'update_card'
  /** Null if the organisation has no access to the portal. The button then links to the website. */
  portal: BillingPortal | null
  manageUrl: string
  icon?: IconName
  children: ReactNode
}

/** Opens the payment provider's page for cards and invoices. */
export const PortalButton = ({
  action,
  portal,
  manageUrl,
  icon,
  children,
  ...look
}: PortalButtonProps) =>
  portal ? (
    <Button
      {...look}
      disabled={portal.opening}
      onClick={() => {
        billingClicked(action, 'stripe_portal')
        void portal.open()
      }}
    >
      {icon && <Icon name={icon} />}
      {children}
    </Button>
  ) : (
    <OutLink
      {...look}
      href={manageUrl}
      icon={icon}
      onClick={() => billingClicked(action, 'website_link')}
    >
      {children}
    </OutLink>
  )
