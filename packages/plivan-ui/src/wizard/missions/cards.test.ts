import { beforeEach, expect, test, vi } from 'vitest'
import '../../calendar/entry/calendar.ts'
import { getAdapters } from '../../core/adapters/registry.ts'
import { useMockClock } from '../../data/entry/page-clock.ts'
import { setFailureReporter } from '../../kit/layers/toast.tsx'
import { useMissions } from '../entry/missions.ts'
import { emailDraft } from './email/email-draft.ts'
import { emailCard, emailSlots, openingEmail } from './email/email-state.ts'
import { openingPost, postCard, postSlots, toggleChannel } from './post/post-state.ts'
import { saveMissionCard } from './save-mission-card.ts'

/** A Friday. */
const NOW = new Date(2026, 9, 2, 12)
beforeEach(() => useMockClock.setState({ now: NOW }))

const CREATIVE = { title: 'October in a jar' }
const filed = () => getAdapters().calendar.getSnapshot().items.at(-1)

test('a post is added to the calendar on the day that its text names', async () => {
  const [tuesday, thursday, now] = postSlots(NOW).map(({ value }) => value)
  const opening = toggleChannel(openingPost('film', NOW), 'TikTok')
  expect(opening.slot).toBe(tuesday)
  const card = postCard(opening, CREATIVE)
  expect(card).toMatchObject({ col: 'waiting', tag: 'Tue 6 pm', channels: ['Instagram'] })
  await saveMissionCard(card)
  expect(filed()).toMatchObject({ d: '2026-10-06', status: 'scheduled', title: 'October in a jar' })
  await saveMissionCard(postCard({ ...opening, slot: thursday ?? '' }, CREATIVE))
  expect(filed()).toMatchObject({ d: '2026-10-08' })

  expect(postCard({ ...opening, slot: now ?? '' }, CREATIVE)).toMatchObject({
    col: 'done',
    tag: '',
    when: 'Right away',
  })
})

test('a card that the calendar does not accept is reported', async () => {
  const reported = vi.fn<() => void>()
  setFailureReporter(reported)
  const before = filed()
  const state = openingEmail(NOW, {})
  await saveMissionCard(emailCard(state, emailDraft(state.purpose)))
  expect(filed()).toBe(before)
  expect(reported).toHaveBeenCalledTimes(1)
})

test.each([
  [
    'a day of the calendar',
    { from: 'calendar', date: '2026-10-15' } as const,
    'Newsletter / Subscribers / Thu, Oct 15 · 6:00 pm',
  ],
  [
    'an occasion',
    { from: 'calendar', purpose: 'Launch' } as const,
    'Launch / Subscribers / Tue, Oct 6 · 6:00 pm',
  ],
  ['Home', { from: 'home' } as const, 'Back in stock / Asked for it / Right away'],
  [
    'somewhere with an odd purpose',
    { purpose: 'Spam', audience: 'Customers' },
    'Back in stock / Customers / Right away',
  ],
])('the first choices for an email that is started from %s', (_, preset, opening) => {
  const { purpose, audience, when } = openingEmail(NOW, preset)
  expect([purpose, audience, when].join(' / ')).toBe(opening)
})

test('a picked day comes first, and only once', () => {
  const picked = 'Thu, Oct 15 · 6:00 pm'
  const values = (slot: string) => emailSlots(NOW, slot).map(({ value }) => value)
  expect(values(picked)).toEqual([picked, ...values('Right away')])
  expect(values('Right away')).toHaveLength(3)
})

test('an email for an occasion names it', () => {
  const options = { brand: 'Fern & Ember', tentpole: ' Black Friday ' }
  expect(emailDraft('Launch', options).subject).toBe('Black Friday at Fern & Ember')
  expect(emailDraft('Sale', options).subject).toBe(emailDraft('Sale').subject)
  expect(emailDraft('Unheard of')).toEqual(emailDraft('Back in stock'))
})

test('email and post missions do not open while nothing can be sent', () => {
  const { open } = useMissions.getState()
  for (const kind of ['post', 'email'] as const) open(kind, {})
  expect(useMissions.getState()).toMatchObject({ mission: null, seq: 0 })
  open('ads', {})
  open('ads', {})
  expect(useMissions.getState()).toMatchObject({ mission: { kind: 'ads' }, seq: 2 })
})
