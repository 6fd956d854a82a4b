import { apiTemplate } from '@plivan/contract/routes.ts'
import { pageTemplate } from './page-templates.ts'

/** Replaces the page's own origin in reports. */
export const APPLICATION = 'app://marketing-plivan'

/**
 * Returns an address for reports that names the kind of page, without record ids and without the
 * query.
 */
export const publicAddress = (path: string) => `${APPLICATION}#${pageTemplate(path)}`

/**
 * Replaces the page's own addresses in a text with public ones. `files` is the address from which
 * reports can load the page's pictures and fonts, which are not private.
 */
export function withoutPrivateAddresses(text: string, files = APPLICATION) {
  if (text.startsWith('#/')) return `#${pageTemplate(text.slice(1))}`
  // Saves time: a recording contains many strings, most of them without an address.
  if (!text.includes('://')) return text
  return text.replace(ownAddresses(), (address) => {
    const { protocol, pathname, hash } = new URL(address)
    if (hash.startsWith('#/')) return publicAddress(hash.slice(1))
    const media = pathname.replace(/^\/~media/, '')
    if (protocol === 'plivan-media:' || media !== pathname) return APPLICATION + apiTemplate(media)
    return pathname === '/' ? APPLICATION : files.replace(/\/$/, '') + pathname
  })
}

let ownAddress: RegExp | undefined

const ownAddresses = () =>
  (ownAddress ??= new RegExp(
    String.raw`(?:${location.origin.replaceAll('.', String.raw`\.`)}|plivan-media://server)(?![\w.:-])[^\s"'<>()]*`,
    'g',
  ))
