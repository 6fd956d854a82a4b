import type { PublishAd } from '@plivan/contract/records/meta-write.ts'
import type { MediaFiles } from '../../media/media-files.ts'
import type { Creative } from '../account/account-change.ts'
import { appealOf, type Luck } from '../account/appeal.ts'
import { worthOf } from '../account/meta-world.ts'

/** What can become of a new ad. One in five just fails. */
const LUCK: Luck[] = [
  { cost: 9.8, clicks: 2.9 },
  { cost: 14.5, clicks: 2.3 },
  { cost: 19, clicks: 1.9 },
  { cost: 12.2, clicks: 2.5 },
  { cost: 74, clicks: 2.2 },
]

export const newCreative = (
  { catalogue }: MediaFiles,
  { media, url, posterUrl, headline, text, description, link }: PublishAd,
  { id, pageId }: Pick<Creative, 'id' | 'pageId'>,
): Creative => {
  const film = catalogue.find(({ file }) => url.endsWith(`/${file}`))
  return {
    id,
    media,
    url,
    posterUrl: posterUrl ?? (media === 'image' ? url : null),
    width: film?.width ?? null,
    height: film?.height ?? null,
    headline: headline ?? '',
    text: text ?? '',
    description: description ?? '',
    link,
    pageId,
  }
}

/** How people will take to a new ad. The same film has the same luck every time. */
export function newAppeal({ url }: Creative, price: number, currency: string) {
  const name = url.slice(url.lastIndexOf('/') + 1)
  const sum = Buffer.from(name).reduce((total, byte) => total + byte, 0)
  const luck = LUCK[sum % LUCK.length] ?? { cost: 15, clicks: 2 }
  return appealOf(luck, price, worthOf(1, currency))
}
