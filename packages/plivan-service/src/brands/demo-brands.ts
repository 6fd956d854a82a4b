import { demoId } from '../accounts/demo-accounts.ts'
import type { MediaFiles } from '../media/media-files.ts'
import type { Change } from '../store/store.ts'
import { pictureOf } from './brand-pictures.ts'
import type { StoredBrand } from './brands-module.ts'
import { readWebsite } from './read-website.ts'

/** Long enough to look at a website that is still being read. */
const SLOW_MS = 10 * 60_000

/** The shop's own brand comes last, because ads use the newest brand. */
const BRANDS = [
  { name: 'Night & Shelf', link: 'https://nightshelf.example' },
  { name: 'Day Soap', link: 'https://daysoap.example', isBeingRead: true },
  { name: 'Wick Club', link: 'https://blank-wickclub.example' },
  { name: 'Ember for Trade', link: 'https://offline-trade.fernandember.example' },
  { name: 'Fern & Ember', link: 'https://fernandember.example' },
]

/**
 * Seeds the company's brands, one for each state: read, being read, unreadable, and without a
 * picture.
 */
export function seedBrands(media: MediaFiles, change: Change) {
  for (const { name, link, isBeingRead = false } of BRANDS) {
    const found = readWebsite(link, (picture) => pictureOf(media, link, picture))
    const brand: StoredBrand = {
      id: change.newId('brand'),
      organizationId: demoId('organization', 'company@fernandember.example'),
      name,
      link,
      logoUrl: null,
      heroUrl: null,
      shotUrl: null,
      analysedLink: link,
      ...(isBeingRead ? { analysisStatus: 'analysing', analysisError: null } : found),
    }
    change.put('brands', brand)
    if (isBeingRead) {
      const dueAt = new Date(Date.parse(change.at) + SLOW_MS).toISOString()
      change.put('steps', { id: `read ${brand.id}`, kind: 'read-brand', subject: brand.id, dueAt })
    }
  }
}
