import { expect, test } from 'vitest'
import { FEATURE_LATER } from '../../core/feature-later.ts'
import { type AssistantFlow, flowReply } from './flow-skill.ts'
import { plainText } from './rich-text.ts'

const OPEN = { ...FEATURE_LATER, retargeting: true }

const flowOf = (name: string, more: Partial<AssistantFlow> = {}): AssistantFlow => ({
  id: name,
  name,
  template: null,
  live: false,
  ads: false,
  trigger: 'Somebody leaves',
  triggerDef: { event: 'left' },
  people: { count: 1200, days: 30 },
  reached: 900,
  back: 40,
  recovered: 1500,
  currency: 'USD',
  ...more,
})

const FLOWS = [
  flowOf('Cart'),
  flowOf('Cart, second try', { live: true }),
  flowOf('Hello', { template: 'rt-welcome', triggerDef: null }),
  flowOf('Banners', { ads: true }),
]

test.each([
  ['How is cart, second try?', FLOWS, 'brought 40', ['See the flow', 'Open Retargeting']],
  ['Turn on cart', FLOWS, '1,200 people', ['See the steps', 'Turn on']],
  ['Turn on the welcome one', FLOWS, 'does not know what starts it', ['Pick an event']],
  ['And banners?', FLOWS, 'runs ads', ['See the flow']],
  ['How are my flows?', FLOWS, '1 flow is on: Cart, second try', ['Open Retargeting']],
  ['How are my flows?', FLOWS.slice(3), 'no flows', []],
  ['How are my flows?', undefined, 'coming soon', ['Open Retargeting']],
])('"%s"', (message, flows, words, buttons) => {
  const { say, card } = flowReply(message, flows, OPEN)
  expect(plainText(say)).toContain(words)
  expect(card?.buttons?.map(({ label }) => label) ?? []).toEqual(expect.arrayContaining(buttons))
  expect(plainText(flowReply(message, flows, { ...OPEN, retargeting: false }).say)).toContain(
    'coming soon',
  )
})
