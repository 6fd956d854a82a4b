import { useEffect, useRef, useState } from 'react'
import { creditsAdapter } from '../../account/entry/credits.ts'
import { api } from '../../core/api/api.ts'
import { openInBrowser } from '../../core/transport/browser-pages.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { showFailure } from '../../work/answers/show-result.ts'
import { BILLING_COPY } from './billing-copy.ts'

const COPY = BILLING_COPY.portal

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
      await openInBrowser(url)
      toast.info(COPY.desktop, { description: COPY.desktopNote })
    } catch (error) {
      showFailure(error, 'settings_billing_portal', (reason) => `${COPY.failed} · ${reason}`)
    }
    setOpening(false)
  }

  return { open, opening }
}
