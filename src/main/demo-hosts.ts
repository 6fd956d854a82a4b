import {
  MEDIA_ORIGIN,
  META_ADS_MANAGER_ORIGIN,
  META_PREVIEW_ORIGIN,
  SHOP_ORIGIN,
} from '@plivan/contract/media-host.ts'
import type { PageOptions } from '../runtime/runtime.ts'
import { type DesktopConfig, isLocalHost } from './config.ts'

/** The demo service answers for hosts that do not exist, and for Meta's own pages. */
export const demoHosts = ({ isPackaged, serverUrl }: DesktopConfig): PageOptions['hosts'] =>
  isPackaged || !isLocalHost(new URL(serverUrl).hostname)
    ? []
    : [
        ...[MEDIA_ORIGIN, META_PREVIEW_ORIGIN, META_ADS_MANAGER_ORIGIN].map((origin) => ({
          origin,
          target: serverUrl,
        })),
        { origin: SHOP_ORIGIN, target: new URL('/shop', serverUrl).href },
      ]

/**
 * Replaces a host that the demo service answers for with the service's own address, which the
 * system browser can open.
 */
export function servedAddress(url: unknown, hosts: PageOptions['hosts']) {
  if (typeof url !== 'string') return url
  const host = hosts.find(({ origin }) => url.startsWith(`${origin}/`))
  return host ? host.target + url.slice(host.origin.length) : url
}
