import { useEffect } from 'react'
import { BrowserWait, type BrowserWaitProps } from './browser-wait.tsx'
import { toast } from './toast.tsx'

/**
 * How long the toast stays after the operator returns, so that a page closed by mistake can be
 * opened again.
 */
const BACK_MS = 12_000

type WaitToastProps = BrowserWaitProps & { toastId: string }

/**
 * For waits that no dialog or page shows. The toast stays until shortly after the operator has
 * returned from the browser.
 */
export const toastBrowserWait = (props: WaitToastProps) =>
  toast(<WaitToast {...props} />, { id: props.toastId, duration: Infinity })

function WaitToast({ toastId, ...wait }: WaitToastProps) {
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined
    const leaveSoon = () => {
      timer = setTimeout(() => toast.dismiss(toastId), BACK_MS)
    }
    addEventListener('focus', leaveSoon, { once: true })
    return () => {
      removeEventListener('focus', leaveSoon)
      clearTimeout(timer)
    }
  }, [toastId])
  return <BrowserWait className="bg-transparent p-0" {...wait} />
}
