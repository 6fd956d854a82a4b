import type { PageFlow, PageStep } from './page-flow.ts'

/** The follow-ups that a shop can start from. */
const TEMPLATE_IDS = [
  'rt-checkout',
  'rt-welcome',
  'rt-browse',
  'rt-back',
  'rt-winback',
  'rt-ads',
] as const

export type TemplateId = (typeof TEMPLATE_IDS)[number]

export const isTemplateId = (id: string | null): id is TemplateId =>
  TEMPLATE_IDS.some((known) => known === id)

/** The id of the template that a flow was made from. An unchanged template has that id itself. */
export const templateOf = ({ id, template }: Pick<PageFlow, 'id' | 'template'>) => template ?? id

/** The order in which the templates are offered, grouped by what a customer did last. */
export const TEMPLATE_GROUPS: readonly (readonly [name: string, ...ids: TemplateId[]])[] = [
  ['Before the first order', 'rt-checkout', 'rt-browse', 'rt-welcome'],
  ['After an order', 'rt-winback', 'rt-back'],
  ['With ads', 'rt-ads'],
]

/** All templates. `site` is the shop's website as text messages write it. */
export const templateFlows = (site: string | null): PageFlow[] =>
  TEMPLATE_IDS.map((id) => {
    const { name, channels, why, trigger, rules, steps } = TEMPLATES[id]
    return {
      id,
      template: id,
      name,
      trigger,
      channels: [...channels],
      status: 'off',
      why,
      steps: [
        { t: 'trigger', title: trigger, ...(rules && { sub: rules }) },
        ...steps(site ? ` ${site}` : ''),
      ],
      triggerDef: null,
      ads: null,
      reached: 0,
      back: 0,
      recovered: 0,
    }
  })

interface Template extends Pick<PageFlow, 'name' | 'channels' | 'why' | 'trigger'> {
  /** Who enters the flow, and how often. */
  rules?: string
  /**
   * The steps after the trigger. `link` is the end of a text message; it is empty if the shop has
   * no website.
   */
  steps: (link: string) => PageStep[]
}

const wait = (n: number, unit: 'hours' | 'days', words: string): PageStep => ({
  t: 'wait',
  title: `Wait ${words}`,
  n,
  unit,
})

/** How often a person can enter a flow that was not made from a template. */
export const OWN_FLOW_RULE = 'Once in 30 days for each person'

/** The first steps of a flow without a template, added once its event is picked. */
export const OWN_FLOW_STEPS: readonly PageStep[] = [
  wait(1, 'hours', '1 hour'),
  {
    t: 'email',
    title: 'A few words from us',
    sub: 'Write your own',
    stats: '',
    body: ['Thank you for stopping by.', 'If you have a question, just answer this email.'],
    cta: 'Have a look around',
    art: 'sunset',
  },
  { t: 'end', title: 'Ends after the email' },
]

const ORDERED: PageStep = {
  t: 'split',
  title: 'Has an order come in?',
  yes: 'Leaves the flow',
  no: 'Goes on',
}

const TEMPLATES: Record<TemplateId, Template> = {
  'rt-checkout': {
    name: 'Abandoned checkout',
    channels: ['email', 'sms'],
    why: 'Most who come back do so within a day. One early email, one late text.',
    trigger: 'Someone starts a checkout',
    rules: 'Once in 14 days for each person',
    steps: (link) => [
      wait(1, 'hours', '1 hour'),
      {
        t: 'email',
        title: 'You left something in your cart',
        sub: 'With the picture of what they chose',
        stats: '',
        body: [
          'You picked it, and then the doorbell rang.',
          'It is still in your cart, just as you left it. Finish whenever it suits you.',
        ],
        cta: 'Back to my cart',
        art: 'sunset',
      },
      wait(1, 'days', '1 day'),
      ORDERED,
      {
        t: 'sms',
        title: 'Your cart waits until Sunday',
        sub: 'Only to those who agreed to texts',
        stats: '',
        body: `Your cart waits until Sunday.${link}`,
      },
      { t: 'end', title: 'Ends after the last message, or with an order' },
    ],
  },
  'rt-welcome': {
    name: 'Welcome',
    channels: ['email'],
    why: 'A first letter is opened more than any later one, so it goes out at once.',
    trigger: 'Someone signs up for your letters',
    rules: 'Once for each person',
    steps: () => [
      {
        t: 'email',
        title: 'Good to have you here',
        sub: 'Right after the sign-up',
        stats: '',
        body: [
          'Thank you for signing up.',
          'We write when something new is ready, and not in between. Here is what people like most.',
        ],
        cta: 'Have a look around',
        art: 'coaster',
      },
      wait(3, 'days', '3 days'),
      ORDERED,
      {
        t: 'email',
        title: 'A small thing to begin with',
        sub: 'With your best sellers',
        stats: '',
        body: [
          'Not sure where to start? Most people start small.',
          'These three are bought first, and most of those who have one come back for another.',
        ],
        cta: 'See all three',
        art: 'pet',
      },
      { t: 'end', title: 'Ends after the last message, or with an order' },
    ],
  },
  'rt-browse': {
    name: 'Window shoppers',
    channels: ['email'],
    why: 'Whoever looked twice nearly decided. One picture is enough of a reminder.',
    trigger: 'Someone looks at a product',
    rules: 'Once in 30 days for each person',
    steps: () => [
      wait(4, 'hours', '4 hours'),
      ORDERED,
      {
        t: 'email',
        title: 'Still thinking about it?',
        sub: 'With the product they looked at',
        stats: '',
        body: [
          'You looked at this earlier. It looked back.',
          'No hurry. It is here when you are ready, and so are we if you have a question.',
        ],
        cta: 'Look once more',
        art: 'pet',
      },
      { t: 'end', title: 'Ends after the email, or with an order' },
    ],
  },
  'rt-back': {
    name: 'Back in stock',
    channels: ['email', 'sms'],
    why: 'They asked for it. Nobody is closer to buying than somebody who waits.',
    trigger: 'Something they waited for is back',
    rules: 'Once in 7 days for each person',
    steps: (link) => [
      {
        t: 'email',
        title: 'It is back',
        sub: 'With the product they asked about',
        stats: '',
        body: [
          'You asked us to tell you, so here we are: it is back on the shelf.',
          'The last ones went in a few days.',
        ],
        cta: 'Get mine',
        art: 'coaster',
      },
      wait(1, 'days', '1 day'),
      ORDERED,
      {
        t: 'sms',
        title: 'What you waited for is back',
        sub: 'Only to those who agreed to texts',
        stats: '',
        body: `What you waited for is back in stock.${link}`,
      },
      { t: 'end', title: 'Ends after the last message, or with an order' },
    ],
  },
  'rt-winback': {
    name: 'Win-back',
    channels: ['email', 'sms'],
    why: 'Somebody who bought once knows you. That is cheaper than finding somebody new.',
    trigger: 'Someone has not ordered for 90 days',
    rules: 'Once in 180 days for each person',
    steps: (link) => [
      {
        t: 'email',
        title: 'It has been a while',
        sub: 'With what goes with their last order',
        stats: '',
        body: [
          'The last time you were here, the days were a good deal longer.',
          'A few new things have come since. We put those first that go with what you have.',
        ],
        cta: 'See what is new',
        art: 'sunset',
      },
      wait(5, 'days', '5 days'),
      ORDERED,
      {
        t: 'sms',
        title: 'New things since your last visit',
        sub: 'Only to those who agreed to texts',
        stats: '',
        body: `A few new things have come since your last visit.${link}`,
      },
      { t: 'end', title: 'Ends after the last message, or with an order' },
    ],
  },
  'rt-ads': {
    name: 'Reminder ads',
    channels: ['ads'],
    why: 'Many never leave an address. On Instagram and Facebook you still reach them.',
    trigger: 'Someone looks at a product',
    rules: 'Buyers are left out',
    steps: () => [
      {
        t: 'audience',
        title: 'Looked at a product, 30 days',
        sub: 'Counted by the pixel on your website',
        n: 0,
      },
      {
        t: 'audience',
        title: 'Put something in the cart, 7 days',
        sub: 'Counted by the pixel on your website',
        n: 0,
      },
      {
        t: 'creative',
        title: 'Your best reel',
        sub: 'Pick it from your Library',
        art: 'pet',
      },
      { t: 'budget', title: '$5 a day', sub: 'Instagram and Facebook' },
      { t: 'end', title: 'Runs until you turn it off' },
    ],
  },
}
