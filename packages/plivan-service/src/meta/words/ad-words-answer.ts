import type {
  AdCopyConfig,
  AdWordsAnswerSchema,
  AdWordsRequestSchema,
} from '@plivan/contract/records/ad-words.ts'
import type { z } from 'zod'
import { SHOP_PAGE } from '../account/meta-world.ts'
import { adNames, brandCopy, headlines, texts } from './ad-words.ts'
import type { Subject } from './subject.ts'

interface AdWordsInput {
  asked: z.output<typeof AdWordsRequestSchema>
  subject: Subject
  rules: AdCopyConfig
  now: number
}

/** Writes the text of an ad: a plain one, or the copy of the brand that the Page belongs to. */
export function adWordsAnswer(input: AdWordsInput): z.input<typeof AdWordsAnswerSchema> {
  const { asked, subject, rules, now } = input
  const { exclude, pageId = SHOP_PAGE.id, timeZone, videoType = null } = asked
  const date = dayInWords(now, timeZone)
  const common = {
    names: adNames(subject, date, exclude),
    date,
    videoType,
    product: subject.name,
    offer: null,
    fromScript: subject.hasScript,
  }
  const brand = rules.brands.find(({ pageIds }) => pageIds.includes(pageId))
  if (!asked.variants || !brand) {
    return { ...common, headlines: headlines(subject, exclude), texts: texts(subject, exclude) }
  }
  const variants = brandCopy(subject, exclude)
  return {
    ...common,
    headlines: variants.map(({ headline }) => headline),
    texts: variants.map(({ text }) => text),
    descriptions: variants.map(({ description }) => description),
    variants,
    brand: brand.name,
    phase: 'everyday',
  }
}

/** Returns a date such as "dec 23". */
const dayInWords = (time: number, timeZone?: string) =>
  new Date(time)
    .toLocaleDateString('en-US', { timeZone, month: 'short', day: 'numeric' })
    .toLowerCase()
