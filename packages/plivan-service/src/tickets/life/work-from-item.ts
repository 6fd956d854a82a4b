import { sumsIn } from '@plivan/contract/money.ts'
import { wordsOf } from '../../orders/drawn-creative.ts'
import { advertises } from '../../orders/offer.ts'
import { omit, USUAL_CALL, type Wishes } from '../../orders/order.ts'
import { containsWords } from '../../reading/same-words.ts'
import { sentencesOf } from '../../reading/sentences.ts'
import { readableFacts } from '../../scripts/write-scripts.ts'
import { USUAL_SECONDS } from '../price.ts'
import type { Shop } from '../shop.ts'
import { latestRequest, openItem, type TicketFile } from '../ticket-file.ts'
import type { Work } from '../work.ts'
import { takeAt } from './changing.ts'
import { resultBefore } from './finished.ts'

/**
 * The work of a chat that was ordered from a Library item at a fixed price. The words of the
 * request cannot change how much is made.
 */
export function workFromItem(file: TicketFile): Work | undefined {
  const { referenceAsset, autoExecute, requests, photoProducts = [] } = file
  const isOrder = autoExecute || referenceAsset?.recreate
  if (!referenceAsset || !isOrder || requests.length > 1) return undefined
  const { count, seconds } = latestRequest(file).answers
  return {
    media: referenceAsset.media,
    count: referenceAsset.recreate && typeof count === 'number' ? count : 1,
    seconds: typeof seconds === 'number' ? seconds : USUAL_SECONDS,
    product: photoProducts.at(-1)?.product ?? null,
    idea: null,
  }
}

const isFollowing = ({ referenceAsset, requests }: TicketFile) =>
  referenceAsset?.recreate === true && requests.length === 1

/** The operator's own notes, below the line that the Library writes to order another product. */
export const notesOnFollowed = (file: TicketFile) =>
  isFollowing(file) ? latestRequest(file).text.split('\n').slice(1).join('\n') : ''

export interface Followed {
  idea?: string | undefined
  /** The opening words, used instead of an idea for the other product. */
  opening?: string | undefined
  /** The lines of the script, with “{name}” for the product. */
  story?: readonly string[] | undefined
  look?: number | undefined
  wishes?: Wishes
}

/**
 * What a video for another product takes over from the one that it follows: the idea, the look, and
 * the words that fit any product.
 */
export function traitsOfFollowed(file: TicketFile, shop: Shop): Followed {
  // A note such as "Slower" on the waiting plan does not change what is followed.
  if (!openItem(file)?.recreate) return {}
  const { present, earlier, concept } = resultBefore({ told: latestRequest(file).answers })
  const known = earlier && takeAt(concept, earlier, shop)
  const shown = earlier?.shown ?? { name: '', price: '' }
  const { name } = shown
  const { line = '', hook = line, script = '' } = known ?? {}
  const written = wordsOf({ line: hook, script }, shown)
  const { lines: said, ending = said ? '' : written.call, ...look } = known?.wishes ?? {}
  const readyMade = shop
    .creatives('video', earlier?.product ?? null)
    .find(({ says }) => says === script)
  // A ready-made video's words, such as “Burns until December”, are true of its own product only.
  const isReadyMade = (words: string) => containsWords(words, readyMade?.says)
  const facts = shop.product(earlier?.product ?? null)?.facts ?? []
  const ofOwnProduct = facts.flatMap((fact) => [fact, ...readableFacts(fact)])
  const isForOthers = (words: string) =>
    sumsIn(words).length === 0 && !ofOwnProduct.includes(words) && !isReadyMade(words)
  const fits = (words: string) =>
    words !== '' && isForOthers(words) && !(name && words.includes(name))
  const isOfScript = (words: string) => containsWords(words, known?.script)
  const told = said ?? sentencesOf(known?.script ?? '').slice(0, 1)
  // After a change to one line, the wishes also hold the film's other lines, which are about its
  // own product.
  const isStory = told.some(isOfScript)
  const lines = isStory ? undefined : said
  const isForAny = (words: string) => fits(words) && (advertises(words) || !isOfScript(words))
  const music = earlier?.order?.music
  const { shape, music: heard } = present?.wishes ?? {}
  const wishes = {
    ...(music !== undefined && { music }),
    ...look,
    // A video that follows one without words has none either.
    ...(lines && (lines.length === 0 || lines.some(fits)) && { lines: lines.filter(fits) }),
    ...(ending !== USUAL_CALL && fits(ending) && { ending }),
    ...(shape && { shape }),
    ...(heard === null && { music: null }),
  }
  return {
    idea: known?.name,
    opening: isStory ? told.filter(isForAny).join(' ') || undefined : undefined,
    story: (isStory && name ? (said ?? written.lines) : [])
      .filter(isForOthers)
      .map((each) => each.replaceAll(name, '{name}')),
    look: earlier?.order && (earlier.order.look ?? 0),
    wishes: omit(wishes, ['seconds', 'price', 'name']),
  }
}

/** The title and description of a plan that follows a video for another product. */
export function wordsWhenFollowing(file: TicketFile) {
  if (!file.referenceAsset || !isFollowing(file)) return {}
  const { name } = file.referenceAsset
  return { title: `Like “${name}”`, brief: 'The same kind of video, with the other product.' }
}
