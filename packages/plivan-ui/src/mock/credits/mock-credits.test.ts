import { afterEach, expect, test, vi } from 'vitest'
import { userKey } from '../../core/storage/user-keys.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { sessionOf } from '../../testing/records.ts'
import { creditsLedger } from './credits-ledger.ts'
import { createMockCreditsAdapter } from './mock-credits.ts'

afterEach(() => vi.unstubAllGlobals())

function open(stored: string | null) {
  const getItem = (key: string) => (key === userKey('ada', 'sampleCredits') ? stored : null)
  vi.stubGlobal('localStorage', { getItem, setItem: vi.fn<() => void>() })
  usePlivan.setState({ session: sessionOf('ada') })
  return createMockCreditsAdapter()
}

const FIRST = 'Sunset Mosaic · 1 process video'

test('spent credits come first in the history, even if the balance is unknown', async () => {
  const credits = open(null)
  expect(await credits.spend(0, 'A chat')).toEqual({ ok: true })
  await credits.spend(225, 'A vase')
  const { ledger, ledgers, balanceText, split } = await credits.load()
  expect(ledger.slice(0, 2)).toMatchObject([{ t: 'A vase', n: -225 }, { t: FIRST }])
  expect([ledgers.spent.length, ledgers.added.length]).toEqual([9, 2])
  expect([balanceText, split.left]).toEqual(['-', '-'])
  expect(credits.can(1e6)).toBe(true)
  expect(await credits.purchaseOptions()).toBeNull()
})

test.each(['{', '[{"title":"Half a row"}]'])(
  'a history stored as %s is ignored',
  async (stored) => {
    const { ledger } = await open(stored).load()
    expect(ledger[0]?.t).toBe(FIRST)
  },
)

test('added credits come first in the history, with their own description', () => {
  let stored: string | null = null
  open(null)
  vi.stubGlobal('localStorage', {
    getItem: () => stored,
    setItem: (_: string, value: string) => (stored = value),
  })
  creditsLedger.add(50, 'A present')
  expect(creditsLedger.topUp({ credits: 1500 }).message).toBe('1,500 credits added')
  expect(creditsLedger.rows().slice(0, 2)).toMatchObject([
    { title: 'Top-up · 1,500 credits', amount: 1500 },
    { title: 'A present', amount: 50 },
  ])
})
