import { NUMBER_QUESTIONS } from '@plivan/contract/questions.ts'
import { expect, test } from 'vitest'
import { campaigns } from '../campaigns/entry/campaigns.ts'
import { reviewOf } from '../campaigns/rows/review.ts'
import { getAdapters } from '../core/adapters/registry.ts'
import '../suggestions/entry/autonomy.ts'
import { currentSuggestions } from '../suggestions/execution/proposals.ts'
import { answer, installServer } from '../testing/stand-in-bridge.ts'

interface OwnShop {
  openShop: (now: number, shop: { currency: string; campaigns: unknown[] }) => Promise<Shop>
  campaign: (name: string, ad: object) => unknown
}
interface Shop {
  send: (method: string, path: string, body?: unknown) => Promise<never>
}

// A constant keeps TypeScript from resolving the import: the service needs Node's types, which are
// missing here.
const OWN_SHOP = '../../../plivan-service/src/meta/testing/own-shop.ts'

const LAMP = 'Lamp, ad'
const THREE_HUNDRED = 30_000

test.each([
  ['has spent little for its price', { budget: 12, since: 9 }, THREE_HUNDRED, []],
  ['has spent enough for its price', { budget: 40, since: 12 }, THREE_HUNDRED, [LAMP]],
  ['has spent that, but little of it lately', { budget: 6, since: 60 }, THREE_HUNDRED, [LAMP]],
  ['has run for months and spent little', { budget: 2, since: 120 }, THREE_HUNDRED, [LAMP]],
  ['sells a product of the usual price', { budget: 12, since: 9 }, 3000, [LAMP]],
])('every place agrees on an ad without a sale that %s', async (_, ad, price, losers) => {
  const { openShop, campaign }: OwnShop = await import(OWN_SHOP)
  const shop = await openShop(Date.now(), {
    currency: 'USD',
    campaigns: [
      campaign('Mugs', { budget: 200, cost: 9 }),
      campaign('Lamp', { ...ad, cost: 900_000, file: 'videos/dusk-lamp-clocks-on.mp4' }),
    ],
  })
  await shop.send('PATCH', '/api/products/dusk-lamp', { price })
  installServer(async (request, body) => {
    const [method = '', path = ''] = request.split(' ')
    return answer(await shop.send(method, path, body))
  })
  const { autonomy } = getAdapters()
  await autonomy.load()

  const { data } = campaigns().getSnapshot()
  const asked = { range: 'last_30d', attribution: 'click_7d', compare: 'period' }
  const question = NUMBER_QUESTIONS.adsToPause
  const told: { bullets: string[] } = await shop.send('POST', '/api/meta/ask', {
    ...asked,
    question,
  })
  const shown = {
    home: currentSuggestions().flatMap(({ view }) => view.items?.map(({ name }) => name) ?? []),
    campaigns: data && reviewOf(data).pause.map(({ name }) => name),
    assistant: told.bullets.map((line) => line.split('**')[1]),
  }
  await autonomy.setLevel('campaigns', 'act')
  await autonomy.autoRun()
  const ads = campaigns().getSnapshot().data?.ads ?? []
  const paused = ads.filter(({ isOn }) => !isOn).map(({ name }) => name)
  const all = { home: losers, campaigns: losers, assistant: losers, paused: losers }
  expect({ ...shown, paused }).toEqual(all)
})
