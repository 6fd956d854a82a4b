import type { FlowStep, TriggerDef } from '@plivan/contract/records/flow.ts'
import { CHECKOUT_STARTED, ORDER_PAID, SIGNED_UP, WENT_QUIET } from './shop-events.ts'
import type { FlowRecord } from './stored-flow.ts'

/** The only website of the shop that records events. */
export const SHOP_PROJECT = { id: 'fern-and-ember', name: 'fernandember.example' }

type FirstFlow = Pick<FlowRecord, 'template' | 'name' | 'trigger' | 'channels' | 'why'> & {
  steps: FlowStep[]
  triggerDef: TriggerDef
  /** How many days ago the flow was turned on. Omitted for a draft. */
  since?: number
}

const ORDERED: FlowStep = {
  t: 'split',
  title: 'Has an order come in?',
  yes: 'Leaves the flow',
  no: 'Goes on',
}

const starts = (event: string): TriggerDef => ({
  projectId: SHOP_PROJECT.id,
  event,
  exitEvent: ORDER_PAID,
})

/** The shop's existing follow-ups. The other templates are still unused. */
export const FIRST_FLOWS: FirstFlow[] = [
  {
    template: 'rt-checkout',
    name: 'Abandoned checkout',
    trigger: 'Someone starts a checkout',
    channels: ['email', 'sms'],
    why: 'Most who come back do so within a day. One early email, one late text.',
    since: 74,
    triggerDef: starts(CHECKOUT_STARTED),
    steps: [
      {
        t: 'trigger',
        title: 'Someone starts a checkout',
        sub: 'Once in 14 days for each person',
      },
      { t: 'wait', title: 'Wait 1 hour', n: 1, unit: 'hours' },
      {
        t: 'email',
        title: 'Your candle is still warm',
        sub: 'With the picture of what they chose',
        body: [
          'You picked it, and then the doorbell rang.',
          'It is still in your cart, in the scent you chose. Forty hours of evenings, poured by hand.',
        ],
        cta: 'Back to my cart',
        art: 'sunset',
      },
      { t: 'wait', title: 'Wait 1 day', n: 1, unit: 'days' },
      ORDERED,
      {
        t: 'sms',
        title: 'Your cart waits until Sunday',
        sub: 'Only to those who agreed to texts',
        body: ['Your cart waits until Sunday. fernandember.example'],
      },
      { t: 'end', title: 'Ends after the last message, or with an order' },
    ],
  },
  {
    template: 'rt-welcome',
    name: 'Welcome',
    trigger: 'Someone signs up for your letters',
    channels: ['email'],
    why: 'A first letter is opened more than any later one, so it goes out at once.',
    since: 81,
    triggerDef: starts(SIGNED_UP),
    steps: [
      { t: 'trigger', title: 'Someone signs up for your letters', sub: 'Once for each person' },
      {
        t: 'email',
        title: 'Good to have you here',
        sub: 'Right after the sign-up',
        body: [
          'We are a small workshop by the harbour. We pour, press and fire, and now and then we write.',
          'Here are the three things that people start with.',
        ],
        cta: 'Start here',
        art: 'coaster',
      },
      { t: 'wait', title: 'Wait 3 days', n: 3, unit: 'days' },
      ORDERED,
      {
        t: 'email',
        title: 'Most people start with a mug',
        sub: 'With your best sellers',
        body: [
          'It is the smallest thing we make, and the one that is used every day.',
          'It comes in four colours, and each one is a little different.',
        ],
        cta: 'See the mugs',
        art: 'pet',
      },
      { t: 'end', title: 'Ends after the last message, or with an order' },
    ],
  },
  {
    template: 'rt-winback',
    name: 'Win-back',
    trigger: 'Someone has not ordered for 90 days',
    channels: ['email', 'sms'],
    why: 'Somebody who bought once knows you. That is cheaper than finding somebody new.',
    triggerDef: starts(WENT_QUIET),
    steps: [
      {
        t: 'trigger',
        title: 'Someone has not ordered for 90 days',
        sub: 'Once in 180 days for each person',
      },
      {
        t: 'email',
        title: 'The evenings are long again',
        sub: 'With what goes with their last order',
        body: [
          'The last time you were here, nobody needed a candle before ten.',
          'A few new things have come since. We put those first that go with what you have.',
        ],
        cta: 'See what is new',
        art: 'sunset',
      },
      { t: 'wait', title: 'Wait 5 days', n: 5, unit: 'days' },
      ORDERED,
      {
        t: 'sms',
        title: 'New things since your last visit',
        sub: 'Only to those who agreed to texts',
        body: ['A few new things have come since your last visit. fernandember.example'],
      },
      { t: 'end', title: 'Ends after the last message, or with an order' },
    ],
  },
]
