import { pageTemplate } from './page-templates.ts'
import { currentPath, getAnalyticsConfig } from './track.ts'

const SCRIPT = 'https://connect.facebook.net/en_US/fbevents.js'

/** Queues calls until Meta's script is loaded, which then handles them. */
interface PixelQueue {
  (...call: unknown[]): void
  callMethod?: (...call: unknown[]) => void
  queue: unknown[][]
  push?: PixelQueue
  loaded: boolean
  version: string
  disablePushState?: boolean
}

declare global {
  interface Window {
    fbq?: PixelQueue
    _fbq?: PixelQueue
  }
}

export interface Purchase {
  /** In the currency's main unit. */
  value: number
  currency: string
  /** Meta counts purchases with the same id once. */
  eventId?: string
}

let startedId = ''

/** Loads the pixel, which only web clients have. Errors in the pixel never affect the page. */
export function startMetaPixel() {
  const { pixelId } = getAnalyticsConfig().metaPixel
  if (!pixelId || pixelId === startedId) return
  startedId = pixelId
  silently(() => {
    const pixel = (window.fbq ??= createQueue())
    window._fbq ??= pixel
    // Prevents the pixel from reporting the full address of every page.
    pixel.disablePushState = true
    const script = document.createElement('script')
    script.async = true
    script.src = SCRIPT
    document.head.append(script)
    pixel('set', 'autoConfig', false, pixelId)
    pixel('init', pixelId)
    if (isPublicAddress()) pixel('track', 'PageView')
  })
}

export function trackMetaPurchase({ value, currency, eventId }: Purchase) {
  if (!getAnalyticsConfig().metaPixel.enabled) return
  startMetaPixel()
  const id = eventId ? [{ eventID: eventId }] : []
  silently(() => window.fbq?.('track', 'Purchase', { value, currency }, ...id))
}

function createQueue() {
  const queue: unknown[][] = []
  const take = (...call: unknown[]) => {
    if (pixel.callMethod) pixel.callMethod(...call)
    else queue.push(call)
  }
  const pixel: PixelQueue = Object.assign(take, { queue, loaded: true, version: '2.0' })
  pixel.push = pixel
  return pixel
}

/** The pixel reads the address itself, so the address must not contain ids or tokens. */
const isPublicAddress = () => !location.search && pageTemplate(currentPath()) === currentPath()

function silently(act: () => void) {
  try {
    act()
  } catch {
    // Only this report is lost.
  }
}
