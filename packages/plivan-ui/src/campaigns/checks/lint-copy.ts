import { sumsIn } from '@plivan/contract/money.ts'
import type { AdCopyConfig } from '@plivan/contract/records/ad-words.ts'
import type { AdBrand } from './ad-copy-config.ts'
import { extractUrls } from './addresses.ts'
import type { AdTexts } from './check-links.ts'
import { CHECKS_COPY } from './checks-copy.ts'
import { dateIn } from './dates.ts'
import { joined } from './joined.ts'
import { escaped, mentionsOf, termPattern, WORD_START } from './phrases.ts'

const COPY = CHECKS_COPY.lint
const FIELDS = ['text', 'headline', 'description'] as const

/** An ad text with more characters than this has to name the product in its call to action. */
const LONG_FORM_MIN = 125

export interface LintIssue {
  id: 'no_hook' | 'no_offer' | 'deadline_date' | 'cta_item' | 'too_long' | 'banned' | 'voice'
  field: keyof AdTexts
  message: string
}

interface LintInput {
  texts: AdTexts
  product: string | null
  brand: AdBrand
  config: AdCopyConfig
}

/** Checks ad copy against the organisation's rules and the brand's voice. */
export const lintAdCopy = (input: LintInput): LintIssue[] =>
  FIELDS.flatMap((field) =>
    messagesFor(field, input).map(([id, message]): LintIssue => ({ id, field, message })),
  )

type Message = [id: LintIssue['id'], message: string]

function messagesFor(field: keyof AdTexts, input: LintInput): Message[] {
  const { texts, brand, config } = input
  const product = input.product?.trim() || null
  const value = texts[field].trim()
  if (!value) return []
  const words = withoutAddresses(value)
  const itsName = termPattern(product ?? '')
  const body = itsName ? words.replace(itsName, ' ') : words

  const date = dateIn(words)
  const banned = bannedIn(body, product, config)
  const voice = voiceBreaks(words, body, brand)
  return [
    ...(field === 'text' ? [...hookMessages(value, config), ...offerMessages(texts, config)] : []),
    ...(date ? [['deadline_date', COPY.date(date)] satisfies Message] : []),
    ...(field === 'text' && product ? itemMessages(value, product) : []),
    ...(field === 'text' ? [] : lengthMessages(field, value, config)),
    ...(banned ? [['banned', banned] satisfies Message] : []),
    ...(voice.length > 0 ? [['voice', voice.join(' ')] satisfies Message] : []),
  ]
}

/** Counts characters as people see them: an emoji counts as one. */
const lengthOf = (text: string) => [...new Intl.Segmenter().segment(text)].length

function hookMessages(value: string, { hookMax }: AdCopyConfig): Message[] {
  const hook = withoutAddresses(value.split(/\r?\n/, 1)[0] ?? '')
    .replaceAll('{link}', ' ')
    .replace(/\s+/g, ' ')
    .trim()
  const length = lengthOf(hook)
  return length > hookMax ? [['no_hook', COPY.hook(length, hookMax)]] : []
}

function offerMessages({ text, headline, description }: AdTexts, config: AdCopyConfig): Message[] {
  const offer = config.offer.trim()
  const isSaid = saysOffer([text, headline, description].join('\n'), offer)
  return isSaid ? [] : [['no_offer', COPY.offer(offer)]]
}

const PERCENT_RE = /(\d+(?:[.,]\d+)?)\s*(?:%|percent\b)/gi
const percentOf = (found: string | undefined) => Number(found?.replace(',', '.'))
const percentsIn = (text: string) =>
  [...text.matchAll(PERCENT_RE)].map(([, figure]) => percentOf(figure))

/** Whether a text mentions the offer. "20 percent less" also counts as "20% off". */
function saysOffer(text: string, offer: string) {
  const [percent] = percentsIn(offer)
  return (
    text.toLowerCase().includes(offer.toLowerCase()) ||
    (percent !== undefined && percentsIn(text).includes(percent))
  )
}

function itemMessages(value: string, product: string): Message[] {
  const lines = value.split(/\r?\n/).flatMap((line) => line.trim() || [])
  const items = product.toLowerCase().match(/[\p{L}\p{N}]{3,}/gu) ?? []
  const noun = items.at(-1)
  const isLong = lines.length > 1 || value.length > LONG_FORM_MIN
  if (!noun || !isLong) return []
  const call = callToAction(lines)
  const isNamed = items.some((item) => new RegExp(WORD_START + escaped(item), 'iu').test(call))
  return isNamed ? [] : [['cta_item', COPY.item(noun)]]
}

/** Returns the last line that contains more than a link. */
const callToAction = (lines: readonly string[]) =>
  lines.findLast((line) => /\p{L}/u.test(withoutAddresses(line).replaceAll('{link}', ' '))) ?? ''

function lengthMessages(
  field: 'headline' | 'description',
  value: string,
  { headlineMax, descriptionMax }: AdCopyConfig,
): Message[] {
  const max = field === 'headline' ? headlineMax : descriptionMax
  const length = lengthOf(value)
  return length > max ? [['too_long', COPY.tooLong(field, length, max)]] : []
}

const foundTerm = (text: string, term: string) => mentionsOf(text, term)[0]?.raw

/** Returns the message for the first forbidden subject, word, price or offer, or null. */
function bannedIn(text: string, product: string | null, config: AdCopyConfig) {
  for (const { label, terms } of config.banned) {
    const found = terms.map((term) => foundTerm(text, term)).find(Boolean)
    if (found) return COPY.banned(found, label)
  }
  const isAbout = (words: readonly string[]) =>
    words.some((word) => word.trim() && product?.toLowerCase().includes(word.trim().toLowerCase()))
  const entry = config.vocabulary.find(
    (words) => isAbout(words.product) && words.never.some((term) => foundTerm(text, term)),
  )
  if (entry) return entry.note
  if (sumsIn(text).length > 0) return COPY.price
  const [offered] = percentsIn(config.offer)
  const isOther = (percent: number) => percent !== offered && percent !== 100
  return offered !== undefined && percentsIn(text).some(isOther)
    ? COPY.onlyOffer(config.offer.trim())
    : null
}

const EMOJI_RE =
  /\p{Extended_Pictographic}(?:\uFE0F|\p{Emoji_Modifier}|\u200D\p{Extended_Pictographic})*|\p{Regional_Indicator}{2}/gu
/** Unicode lists these as pictographs, but they are not emoji to a reader. */
const NOT_EMOJI = new Set(['©', '®', '™'])
const plain = (emoji: string) => emoji.replaceAll('\uFE0F', '')

/** Lists how the words break the brand's voice. `body` is the same text without the product's name. */
function voiceBreaks(words: string, body: string, brand: AdBrand) {
  const { name, emoji, noExclamation, lowercase, banned } = brand
  const used = (words.match(EMOJI_RE) ?? []).map(plain).filter((sign) => !NOT_EMOJI.has(sign))
  const own = new Set(emoji?.map(plain))
  const never = banned.find((term) => foundTerm(body, term))
  return [
    ...(emoji && used.some((sign) => !own.has(sign))
      ? [emoji.length > 0 ? COPY.onlyEmoji(name, emoji.join(' ')) : COPY.noEmoji(name)]
      : []),
    ...(noExclamation && words.includes('!') ? [COPY.exclamation(name)] : []),
    ...(lowercase && /\p{Lu}/u.test(words) ? [COPY.lowercase(name)] : []),
    ...(never ? [COPY.never(name, never.trim())] : []),
  ]
}

function withoutAddresses(text: string): string {
  const [address] = extractUrls(text)
  return address
    ? withoutAddresses(joined(text.slice(0, address.start), text.slice(address.end)))
    : text
}
