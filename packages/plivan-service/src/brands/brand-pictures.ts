import { readableHost } from '@plivan/contract/host-name.ts'
import { MEDIA_ORIGIN } from '@plivan/contract/media-host.ts'
import type { MediaFiles } from '../media/media-files.ts'
import type { App } from '../module.ts'

const OWN_SHOP = 'fernandember'
const PICTURES = 'brand-pictures'

/**
 * Returns the demo shop's own pictures. Other websites are never read: their pictures are generated
 * from the address.
 */
export function pictureOf(media: MediaFiles, link: string, name: 'logo' | 'page') {
  const { hostname } = new URL(link)
  if (hostname.replace(/-/g, '').includes(OWN_SHOP)) {
    return media.addressOf(name === 'logo' ? 'brand/logo-seal.png' : 'brand/website-home.webp')
  }
  return new URL(`/${PICTURES}/${hostname}/${name}.svg`, MEDIA_ORIGIN).href
}

export function brandPictures(app: App) {
  app.get(`/${PICTURES}/:host/:name`, ({ req }) => {
    const host = req.param('host').replace(/[^a-z\d.-]/gi, '')
    const drawing = req.param('name') === 'logo.svg' ? logo(host) : page(host)
    return new Response(drawing, {
      headers: { 'content-type': 'image/svg+xml', 'access-control-allow-origin': '*' },
    })
  })
}

/** Guesses a website's name from its address. */
export const nameOf = (address: string) => {
  const host = readableHost(address)
  const name = /([^.]+)(\.(co|com|net|org))?\.[^.]+$/.exec(host)?.[1] ?? host
  return name.charAt(0).toUpperCase() + name.slice(1).replaceAll('-', ' ')
}

/**
 * A brand without a name is called by its website's address until the website has been read. Turns
 * such an address into a name.
 */
export const brandDisplayName = (name: string) =>
  /^[\w-]+(?:\.[\w-]+)+$/.test(name) ? nameOf(name) : name

/** Derives the colour from the host, so that a shop always gets the same one. */
const hueOf = (host: string) => Buffer.from(host).reduce((sum, letter) => sum + letter * 7, 0) % 360

const logo = (host: string) => `
<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100">
  <rect width="100" height="100" rx="22" fill="hsl(${hueOf(host)} 46% 40%)"/>
  <text x="50" y="69" text-anchor="middle" font-family="sans-serif" font-size="54" font-weight="700" fill="#fff">${nameOf(host).charAt(0)}</text>
</svg>`

const page = (host: string) => `
<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 800 500">
  <rect width="800" height="500" fill="#fff"/>
  <text x="40" y="46" font-family="sans-serif" font-size="22" font-weight="700" fill="#222">${nameOf(host)}</text>
  <rect y="70" width="800" height="240" fill="hsl(${hueOf(host)} 46% 88%)"/>
  <text x="400" y="205" text-anchor="middle" font-family="sans-serif" font-size="52" font-weight="700" fill="hsl(${hueOf(host)} 46% 26%)">${nameOf(host)}</text>
  <g fill="hsl(${hueOf(host)} 30% 94%)"><rect x="40" y="340" width="226" height="160"/><rect x="287" y="340" width="226" height="160"/><rect x="534" y="340" width="226" height="160"/></g>
</svg>`
