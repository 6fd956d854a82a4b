import type { InsightsQuery } from '@plivan/contract/records/insights.ts'
import { InsightsSchema } from '@plivan/contract/records/insights.ts'
import { MetaTreeSchema } from '@plivan/contract/records/meta-tree.ts'
import type { PublishAd } from '@plivan/contract/records/meta-write.ts'
import type { z } from 'zod'
import { readAs } from '../../testing/open-shop.ts'
import type { startTestService } from '../../testing/test-service.ts'

type TestService = Awaited<ReturnType<typeof startTestService>>

/** Returns the calls about Meta for one signed-in member. */
export function metaCalls(service: TestService, accountId = 'account-paying') {
  const token = service.signInAs(accountId)

  async function send(method: string, path: string, body?: object) {
    const headers = { authorization: `Bearer ${token}`, 'content-type': 'application/json' }
    const init = { method, headers, ...(body && { body: JSON.stringify(body) }) }
    const answer = await fetch(service.url + path, init)
    const text = await answer.text()
    return text && JSON.parse(text)
  }

  return {
    send,
    read: async <Schema extends z.ZodType>(schema: Schema, path: string) =>
      readAs(schema, await send('GET', path)),
    tree: async (range = 'today') =>
      MetaTreeSchema.parse(
        await send('GET', `/api/meta/campaigns?range=${range}&attribution=click_7d`),
      ),
    insights: async (query: Partial<InsightsQuery> = {}) => {
      const fields = { range: 'last_7d', attribution: 'click_7d', compare: 'period', ...query }
      return InsightsSchema.parse(
        await send('GET', `/api/meta/insights?${new URLSearchParams(fields).toString()}`),
      )
    },
    publish: (adsetId: string, ad: Partial<PublishAd> = {}) =>
      send('POST', '/api/meta/ads', { ...AD, adsetId, ...ad }),
  }
}

const AD: Omit<PublishAd, 'adsetId'> = {
  name: 'Breathe out',
  media: 'image',
  url: 'https://media.plivan.example/media/pictures/quiet-hours.webp',
  headline: 'Quiet hours',
  text: 'Four flames and nothing on the calendar.',
  link: 'https://fernandember.example/products/dinner-tapers',
}
