import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { MEDIA_ORIGIN, META_PREVIEW_ORIGIN } from '@plivan/contract/media-host.ts'
import type { MetaTargeting } from '@plivan/contract/records/meta-tree.ts'
import { html } from 'hono/html'
import { mediaFolder } from '../../media/media-folder.ts'
import { mimeOf } from '../../media/mimes.ts'
import type { App, Service } from '../../module.ts'
import { notePage, page } from '../../pages/page.ts'
import type { Ad } from '../account/account-change.ts'
import { accountNow } from '../account/account-now.ts'
import { knownAssets } from '../connection/own-world.ts'
import { adCard } from './ad-card.ts'

const PLACES = [
  { platform: 'facebook', position: 'feed', width: 320, height: 620 },
  { platform: 'facebook', position: 'facebook_reels', width: 320, height: 568 },
  { platform: 'instagram', position: 'stream', width: 320, height: 620 },
  { platform: 'instagram', position: 'story', width: 320, height: 568 },
  { platform: 'instagram', position: 'reels', width: 320, height: 568 },
]
const FEEDS = ['feed', 'stream']

/** Returns the address of an ad's public web page. */
export const adPageUrl = (service: Service, adId: string) => `${service.url()}/meta/ads/${adId}`

/** Returns a preview frame for each placement of an ad set. */
export function previewsOf(ad: Ad, { publisherPlatforms, positions }: MetaTargeting) {
  const isChosen = (chosen: string[], name: string) => chosen.length === 0 || chosen.includes(name)
  const places = PLACES.filter(
    ({ platform, position }) =>
      isChosen(publisherPlatforms, platform) && isChosen(positions, position),
  )
  return {
    automatic: publisherPlatforms.length === 0,
    previews: places.map((place) => ({
      ...place,
      url: `${META_PREVIEW_ORIGIN}/meta/previews/${ad.id}/${place.position}`,
    })),
  }
}

/**
 * Embeds a file in the page, because the application's window forwards only the request for the
 * preview frame itself.
 */
const inlinedFile = (path: string) => `data:${mimeOf(path)};base64,${readFileSync(path, 'base64')}`
const FONT = join(mediaFolder, 'fonts/inter.woff2')

/** Serves the public pages of ads and their preview frames. */
export function adPages(app: App, { store, files }: Service) {
  const find = (id: string) =>
    knownAssets(store)
      .flatMap(({ adAccounts }) => adAccounts)
      .map((adAccount) => accountNow(store, adAccount).ads.get(id))
      .find(Boolean)

  const senderOf = (pageId: string) =>
    knownAssets(store)
      .flatMap(({ pages }) => pages)
      .find((sender) => sender.id === pageId)?.name ?? 'Sponsored'

  function inlined(address: string) {
    const name = files.nameAt(address)
    return name ? inlinedFile(files.pathOf(name)) : address
  }

  app.get('/meta/ads/:id', ({ req, html: answer }) => {
    const ad = find(req.param('id'))
    if (!ad) return answer(notePage('This ad is gone', 'It was deleted at Meta.'), 404)
    const { creative, name } = ad
    // The host of public files is available only in the application's window.
    const shown = creative.url.replace(MEDIA_ORIGIN, '')
    const isFilm = creative.media === 'video'
    return answer(
      page(
        name,
        adCard({ creative, sender: senderOf(creative.pageId), shown, isFilm, full: false }),
      ),
    )
  })

  app.get('/meta/previews/:id/:position', ({ req, html: answer }) => {
    const ad = find(req.param('id'))
    if (!ad) return answer(notePage('This ad is gone', 'It was deleted at Meta.'), 404)
    const { creative, name } = ad
    const shown = creative.posterUrl ? inlined(creative.posterUrl) : ''
    const full = !FEEDS.includes(req.param('position'))
    const sender = senderOf(creative.pageId)
    const card = adCard({ creative, sender, shown, isFilm: false, full })
    return answer(
      page(
        name,
        html`<style>
            @font-face {
              font-family: Inter;
              src: url(${inlinedFile(FONT)});
              font-weight: 100 900;
            }
            body {
              padding: 0;
              background: var(--sheet);
            }
            body::after {
              content: none;
            }
          </style>
          ${card}`,
      ),
    )
  })
}
