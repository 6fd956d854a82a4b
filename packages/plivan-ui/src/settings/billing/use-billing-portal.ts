import { useEffect, useRef, useState } from 'react'
import { creditsAdapter } from '../../account/entry/credits.ts'
import { api } from '../../core/api/api.ts'
import { openInBrowser } from '../../core/transport/browser-pages.ts'
import { toastBrowserWait } from '../../kit/layers/browser-wait-toast.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { showFailure } from '../../work/answers/show-result.ts'
import { BILLING_COPY } from './billing-copy.ts'

const COPY = BILLING_COPY.portal
const PORTAL_TOAST = 'billing-portal'

export interface BillingPortal {
  open: () => Promise<void>
  opening: boolean
}

/** Opens the payment provider's page, and reads billing again when the window gets the focus. */
export function useBillingPortal(reload: () => void): BillingPortal {
  const [opening, setOpening] = useState(false)
  const opened = useRef(false)

  useEffect(() => {
    const comeBack = () => {
      if (!opened.current) return
      reload()
      void creditsAdapter.get().refreshAnew()
    }
    addEventListener('focus', comeBack)
    return () => removeEventListener('focus', comeBack)
  }, [reload])

  async function open() {
    setOpening(true)
    try {
      const { url } = await api.billingPortal()
      opened.current = true
      toastBrowserWait({
        toastId: PORTAL_TOAST,
        url,
        title: COPY.desktop,
        note: COPY.desktopNote,
        cancelLabel: COPY.close,
        onCancel: () => toast.dismiss(PORTAL_TOAST),
      })
      await openInBrowser(url)
    } catch (error) {
      showFailure(error, 'settings_billing_portal', (reason) => `${COPY.failed} · ${reason}`)
    }
    setOpening(false)
  }

  return { open, opening }
}
