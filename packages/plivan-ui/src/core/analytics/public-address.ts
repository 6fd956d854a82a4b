import { apiTemplate } from '@plivan/contract/routes.ts'
import { pageTemplate } from './page-templates.ts'

/** Stands for the window in everything that leaves it, wherever its page is served from. */
export const APPLICATION = 'app://marketing-plivan'

/** Where something happened: the kind of page, never the record on it nor what its query says. */
export const publicAddress = (path: string) => `${APPLICATION}#${pageTemplate(path)}`

/**
 * The same text with public addresses in place of the page's own. The page's files, such as
 * pictures, are no secret; they may be had from another place.
 */
export function withoutPrivateAddresses(text: string, files = APPLICATION) {
  if (text.startsWith('#/')) return `#${pageTemplate(text.slice(1))}`
  // Most texts hold none, and a recording has many.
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
