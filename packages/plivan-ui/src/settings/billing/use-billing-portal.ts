import { useEffect, useRef, useState } from 'react'
import { creditsAdapter } from '../../account/entry/credits.ts'
import { api } from '../../core/api/api.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { getTransport } from '../../core/transport/transport.ts'
import { toast } from '../../kit/toast.tsx'
import { BILLING_COPY } from './billing-copy.ts'

const COPY = BILLING_COPY.portal

export interface BillingPortal {
  open: () => Promise<void>
  opening: boolean
}

/** The payment provider's page for cards and invoices. Who comes back may have changed anything. */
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
      await getTransport().openExternal(url)
      opened.current = true
      toast.info(COPY.desktop)
    } catch (error) {
      const text = `${COPY.failed} · ${errorMessage(error)}`
      toast.error(text, { source: 'settings_billing_portal', error })
    }
    setOpening(false)
  }

  return { open, opening }
}
