import { AdWordsRequestSchema } from '@plivan/contract/records/ad-words.ts'
import { type StrongerAnswer, StrongerRequestSchema } from '@plivan/contract/records/creative.ts'
import type { Call, Service, ServiceModule } from '../../module.ts'
import { productsOf } from '../../products/stored-product.ts'
import { containsWords } from '../../reading/same-words.ts'
import { withEnd } from '../../reading/sentences.ts'
import { productInWords } from '../../tickets/life/plan-words.ts'
import { shopSitesOf } from '../changes/shop-sites.ts'
import { adWordsAnswer } from './ad-words-answer.ts'
import { copyRules } from './copy-rules.ts'
import { freshLines } from './fresh-lines.ts'
import { subjectOf } from './subject.ts'

const HOOKS_COUNT = 3
const HOOKS = ['Look closer.', 'Wait for it.', 'No hurry.', 'You will want to see this.']

/** Routes that write ad copy and say what it may contain. */
export function wordRoutes({ store, media, now }: Service): ServiceModule['routes'] {
  /** The subject of an ad, looked up in the shop's products and Library. */
  function aboutIn(
    { organization: { id } }: Pick<Call, 'organization'>,
    known: Parameters<typeof subjectOf>[1] & { creativeId?: string },
  ) {
    const item = store.get('libraryItems', known.creativeId ?? '')
    return subjectOf(
      {
        products: productsOf(store, id),
        item: item?.organizationId === id ? item : undefined,
        catalogue: media.catalogue,
      },
      known,
    )
  }

  return {
    'GET /api/creative/ad-copy': (call) => copyRules(shopSitesOf(store, call)),
    'POST /api/creative/ad-words'(call) {
      const asked = call.body(AdWordsRequestSchema)
      const rules = copyRules(shopSitesOf(store, call))
      return adWordsAnswer({ asked, subject: aboutIn(call, asked), rules, now: now() })
    },
    'POST /api/creative/stronger'(call): StrongerAnswer {
      const { text, productName } = call.body(StrongerRequestSchema)
      const { lines, name } = aboutIn(call, { productName })
      const candidates = [...lines, ...HOOKS]
      const said = candidates.filter((line) => containsWords(line, text))
      const [hook, ...hooks] = freshLines(candidates, HOOKS_COUNT + 1, said)
      const seeIt = withEnd(`See ${productInWords({ name })}`)
      const parts = [hook, text.trim(), ...(text.includes(seeIt) ? [] : [seeIt])]
      return { text: parts.join('\n\n'), hooks }
    },
  }
}
