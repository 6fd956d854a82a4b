import { useState } from 'react'
import { creditsAdapter } from '../../account/entry/credits.ts'
import { api } from '../../core/api/api.ts'
import { useReadOnReturn } from '../../core/reads/use-read-on-return.ts'
import { openInBrowser } from '../../core/transport/browser-pages.ts'
import { toastBrowserWait } from '../../kit/layers/browser-wait-toast.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { showFailure } from '../../work/answers/show-result.ts'
import { BILLING_COPY } from './billing-copy.ts'

const COPY = BILLING_COPY.portal
const UNOPENED_TOAST = 'billing-portal'

export interface BillingPortal {
  open: () => Promise<void>
  opening: boolean
}

const readCredits = () => void creditsAdapter.get().refreshAnew()

/** Opens the payment provider's page. Billing and credits are reloaded when the operator returns. */
export function useBillingPortal(): BillingPortal {
  const [opening, setOpening] = useState(false)
  useReadOnReturn(readCredits)

  async function open() {
    setOpening(true)
    try {
      const { url } = await api.billingPortal()
      if (await openInBrowser(url)) {
        toast.info(COPY.desktop, { description: COPY.desktopNote })
      } else {
        toastBrowserWait({
          toastId: UNOPENED_TOAST,
          url,
          title: COPY.desktop,
          note: COPY.desktopNote,
          onCancel: () => toast.dismiss(UNOPENED_TOAST),
        })
      }
    } catch (error) {
      showFailure(error, 'settings_billing_portal', (reason) => `${COPY.failed} · ${reason}`)
    }
    setOpening(false)
  }

  return { open, opening }
}
