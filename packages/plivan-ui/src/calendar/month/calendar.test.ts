import { describe, expect, test } from 'vitest'
import { FEATURE_LATER } from '../../core/feature-later.ts'
import { useMockClock } from '../../data/entry/page-clock.ts'
import { createCalendarAdapter } from './calendar-adapter.ts'
import { calendarDetail } from './calendar-detail.ts'
import { EMPTY_CALENDAR } from './calendar-item.ts'
import { calendarMonth, campaignLanes, withoutEmptyLanes } from './calendar-month.ts'
import { createCalendarStore } from './calendar-store.ts'
import { campaignSpans } from './campaign-span.ts'
import { whenToKey } from './dates.ts'
import { shownCalendarDetail, shownCalendarMonth } from './gates.ts'
import { tentpoleLead } from './tentpoles.ts'

const NOW = new Date(2026, 10, 10, 14)

const SPANS = [
  { id: 'a', name: 'A', from: '2026-11-02', to: '2026-11-09' },
  { id: 'b', name: 'B', from: '2026-11-09', to: '2026-11-12' },
  { id: 'c', name: 'C', from: '2026-11-13', to: null },
]

describe('a month of the calendar', () => {
  const { cells, title } = calendarMonth({ items: [], campaigns: SPANS }, 2026, 10, NOW)
  const linesOn = (key: string) =>
    cells.find((cell) => cell.key === key)?.bars.map(({ bar }) => bar?.name ?? null)

  test('has whole weeks from Monday on', () => {
    expect([title, cells.length, cells[0]?.key, cells.at(-1)?.key]).toEqual([
      'November 2026',
      42,
      '2026-10-26',
      '2026-12-06',
    ])
    expect(calendarMonth(EMPTY_CALENDAR, 2027, 1, NOW).cells).toHaveLength(28)
  })

  test('campaigns that share a day get separate lanes, and a free lane is used again', () => {
    expect(linesOn('2026-11-09')).toEqual(['A', 'B'])
    // The upper lane is empty, but the lower line does not move up.
    expect(linesOn('2026-11-10')).toEqual([null, 'B'])
    expect(linesOn('2026-11-13')).toEqual(['C'])
    expect(campaignLanes(SPANS, '2026-12-01', '2026-12-31')).toEqual(new Map([['c', 0]]))
  })

  test('a lane disappears after the week in which its campaign ended', () => {
    const campaigns = [
      { id: 'a', name: 'A', from: '2026-11-02', to: '2026-11-04' },
      { id: 'b', name: 'B', from: '2026-11-02', to: null },
    ]
    const month = calendarMonth({ items: [], campaigns }, 2026, 10, NOW)
    const lines = new Map(
      withoutEmptyLanes(month.cells).map(({ key, bars }) => [
        key,
        bars.map(({ bar }) => bar?.name),
      ]),
    )
    expect(lines.get('2026-11-05')).toEqual([undefined, 'B'])
    expect(lines.get('2026-11-09')).toEqual(['B'])
  })

  test('a campaign’s name shows at its start, on Mondays and on the first of a month', () => {
    const named = cells.flatMap(({ key, bars }) =>
      bars.flatMap(({ bar }) => (bar?.name === 'C' && bar.labelled ? key.slice(5) : [])),
    )
    expect(named).toEqual(['11-13', '11-16', '11-23', '11-30', '12-01'])
  })

  test('a name has room to the end of the week, the month or the campaign', () => {
    const lines = cells.flatMap(({ key, bars }) =>
      bars.flatMap(({ bar }) =>
        bar?.labelled ? `${bar.name} ${key.slice(5)} ${bar.days}${bar.end ? ' ends' : ''}` : [],
      ),
    )
    expect(lines.slice(0, 5)).toEqual([
      'A 11-02 7',
      'A 11-09 1 ends',
      'B 11-09 4 ends',
      'C 11-13 3',
      'C 11-16 7',
    ])
    expect(lines.slice(-2)).toEqual(['C 11-30 1', 'C 12-01 6'])
  })
})

test('a campaign’s days come from its times and its status at Meta', () => {
  const campaign = (id: string, status: string, times: object) => ({
    id,
    name: id,
    status,
    ...times,
  })
  const tree = {
    campaigns: [
      campaign('runs', 'active', { startTime: '2026-11-03T12:00:00' }),
      campaign('begins', 'active', { startTime: '2026-11-20T12:00:00' }),
      campaign('ended', 'active', {
        startTime: '2026-11-01T12:00:00',
        stopTime: '2026-11-05T12:00:00',
      }),
      campaign('turned', 'active', {
        startTime: '2026-11-08T12:00:00',
        stopTime: '2026-11-05T12:00:00',
      }),
      campaign('paused', 'paused', {
        createdTime: '2026-11-01T12:00:00',
        updatedTime: '2026-11-04T12:00:00',
      }),
      campaign('silent', 'paused', { createdTime: '2026-11-01T12:00:00' }),
      campaign('gone', 'ARCHIVED', {}),
    ],
  } as unknown as Parameters<typeof campaignSpans>[0]
  const days = campaignSpans(tree, NOW, () => undefined).map(({ id, from, to }) => [
    id,
    from.slice(8),
    to?.slice(8) ?? null,
  ])
  expect(days).toEqual([
    ['runs', '03', null],
    ['begins', '20', null],
    ['ended', '01', '05'],
    ['turned', '08', '08'],
    ['paused', '01', '04'],
    ['silent', '01', '10'],
  ])
})

describe('items that members add to the calendar', () => {
  function calendar() {
    useMockClock.setState({ now: NOW })
    return createCalendarStore(() => EMPTY_CALENDAR)
  }

  test('an email is planned for its day, and a post “right away” counts as posted', () => {
    const store = calendar()
    const when = 'Tue, Oct 6 · 6:00 pm'
    const card = { title: 'Email: Back in stock', when, purpose: 'Newsletter' }
    const sent = store.addSend({ ...card, audience: 'Past buyers', n: 41 })
    expect(sent).toMatchObject({
      itemId: 'e-1',
      message: 'Scheduled for Tue, Oct 6 · on the Calendar',
    })
    expect(store.addPost({ title: 'Mugs · posted', when: 'right away' })).toMatchObject({
      itemId: 'p-2',
    })
    expect(store.getState().items).toMatchObject([
      {
        d: '2027-10-06',
        title: 'Back in stock',
        sub: 'Newsletter · past buyers · 41 people',
        time: '6:00 pm · your best slot',
        status: 'scheduled',
      },
      { d: '2026-11-10', title: 'Mugs', sub: 'Instagram · caption approved', status: 'posted' },
    ])
    expect(store.sendNow('e-1')).toMatchObject({ message: 'Sending to 41 people' })
  })

  test('an item moved on a Tuesday goes to the next Tuesday', () => {
    const store = calendar()
    store.addPost({ title: 'Mugs', when: 'Thu 6:00 pm' })
    expect(store.getState().items[0]?.d).toBe('2026-11-12')
    expect(store.move('p-1')).toMatchObject({ message: 'Moved to Tue, Nov 17 6:00 pm' })
    expect(store.remove('p-1').ok).toBe(true)
    expect(store.move('p-1')).toEqual({ ok: false, why: 'nothing' })
  })

  test('the operator can go twelve months ahead, and the current month follows the clock', () => {
    const { go, getSnapshot } = createCalendarAdapter(calendar())
    for (let step = 0; step < 20; step++) go(1)
    expect(getSnapshot().cursor).toEqual({ year: 2027, month: 10 })
    go(0)
    expect(getSnapshot().cursor).toEqual({ year: 2026, month: 10 })
    useMockClock.setState({ now: new Date(2026, 11, 1) })
    expect(getSnapshot().cursor).toEqual({ year: 2026, month: 11 })
  })
})

test.each([
  ['Jan 5', '2027-01-05'],
  ['Tue, Nov 3 · 9:00 am', '2026-11-03'],
  ['Wed, Nov 3 · 6:00 pm', '2027-11-03'],
  ['tomorrow', '2026-11-10'],
])('"%s" read in November is %s', (when, key) => expect(whenToKey(when, NOW)).toBe(key))

test.each([
  ['t-bf', '2026-11-27', 'Email by Nov 25'],
  ['t-xm', '2026-12-15', 'Portraits take 7 working days: last order Dec 5'],
  ['t-xm', '2026-11-12', 'Portraits take 7 working days'],
  ['t-other', '2026-12-15', ''],
])('the lead time of %s on %s: "%s"', (id, day, lead) =>
  expect(tentpoleLead(id, day, NOW)).toBe(lead),
)

test('items of switched-off features are hidden, and open ones can always be closed', () => {
  const item = { id: 's', d: '2026-11-12', kind: 'send', ch: 'email', title: 'Letter' } as const
  const data = {
    items: [{ ...item, sub: '', status: 'scheduled', time: '', result: '' } as const],
    campaigns: SPANS,
  }
  const month = shownCalendarMonth(calendarMonth(data, 2026, 10, NOW))
  expect(month.cells.flatMap(({ items }) => items)).toEqual([])
  expect(month.cells.some(({ bars }) => bars.length > 0)).toBe(true)

  const detail = calendarDetail(data, 's')
  expect(detail?.actions.map(({ id }) => id)).toEqual(['delete', 'send-test', 'move', 'now'])
  expect(shownCalendarDetail(detail)).toBeNull()
  const shown = shownCalendarDetail(detail, { ...FEATURE_LATER, listScheduledSends: true })
  expect(shown?.actions).toMatchObject([{ id: 'close' }])
})
