import { AdWordsRequestSchema } from '@plivan/contract/records/ad-words.ts'
import { type StrongerAnswer, StrongerRequestSchema } from '@plivan/contract/records/creative.ts'
import type { Service, ServiceModule } from '../../module.ts'
import { shopSitesOf } from '../changes/shop-sites.ts'
import { adWordsAnswer } from './ad-words-answer.ts'
import { copyRules } from './copy-rules.ts'
import { freshLines } from './fresh-lines.ts'
import { subjectOf } from './subject.ts'

const HOOKS_COUNT = 3
const HOOKS = ['Look closer.', 'Stay a while.', 'No hurry.', 'You will want to sit down for this.']

/** Writes the words of ads, and says what they may contain. */
export function wordRoutes({ store, media, now }: Service): ServiceModule['routes'] {
  return {
    'GET /api/creative/ad-copy': (call) => copyRules(shopSitesOf(store, call)),
    'POST /api/creative/ad-words': (call) =>
      adWordsAnswer({
        asked: call.body(AdWordsRequestSchema),
        media,
        rules: copyRules(shopSitesOf(store, call)),
        now: now(),
      }),
    'POST /api/creative/stronger'(call): StrongerAnswer {
      const { text, productName } = call.body(StrongerRequestSchema)
      const { lines, name } = subjectOf(media, { productName })
      const [hook, ...hooks] = freshLines([...lines, ...HOOKS], HOOKS_COUNT + 1, text.split('\n'))
      const seeIt = `See the ${name}.`
      const parts = [hook, text.trim(), ...(text.includes(seeIt) ? [] : [seeIt])]
      return { text: parts.join('\n\n'), hooks }
    },
  }
}
