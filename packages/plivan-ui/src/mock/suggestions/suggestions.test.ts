import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { campaignById, useCampaignsStore } from '../campaigns/campaigns-store.ts'
import { useRetargetingStore } from '../retargeting/retargeting-store.ts'
import { DEFINITIONS } from './definitions.ts'
import { createMockSuggestionsAdapter } from './mock-suggestions.ts'
import { useSuggestionsStore } from './suggestions-store.ts'

const adapter = createMockSuggestionsAdapter()
const listed = () => adapter.getSnapshot().list.map(({ id }) => id)
const campaign = (id: string) => campaignById(useCampaignsStore.getState(), id)

beforeEach(() => {
  useCampaignsStore.reset()
  useRetargetingStore.reset()
  useSuggestionsStore.reset()
})
afterEach(() => {
  vi.useRealTimers()
})

test('everything is suggested at first', () => {
  expect(listed()).toEqual(DEFINITIONS.map(({ id }) => id))
})

test.each(DEFINITIONS.filter(({ act }) => act).map(({ id }) => id))(
  '%s takes effect immediately, and can be undone',
  async (id) => {
    const before = useCampaignsStore.getState()
    const flows = useRetargetingStore.getState().status
    const result = await adapter.accept(id)
    expect(result).toMatchObject({ ok: true, kind: 'done' })
    expect(listed()).not.toContain(id)
    // Even without the mark, the definition has nothing left to suggest.
    useSuggestionsStore.setState({ marks: {} })
    expect(listed()).not.toContain(id)

    useSuggestionsStore.setState({ marks: { [id]: { st: 'done' } } })
    await adapter.undo(id)
    expect(listed()).toContain(id)
    const { campaigns, adSets, ads } = useCampaignsStore.getState()
    expect({ campaigns, adSets, ads }).toMatchObject({
      campaigns: before.campaigns,
      adSets: before.adSets,
      ads: before.ads,
    })
    expect(useRetargetingStore.getState().status['rt-back'] ?? 'off').toBe(
      flows['rt-back'] ?? 'off',
    )
  },
)

test('a suggestion to make a creative becomes a task', async () => {
  expect(await adapter.accept('sg-hw')).toMatchObject({
    kind: 'task',
    task: { title: 'Create 2 Halloween videos of the Sunset Wall Mosaic' },
  })
  expect(await adapter.runPending('sg-hw')).toMatchObject({ ok: false })
  expect(await adapter.accept('sg-hw')).toMatchObject({ ok: false, why: 'nothing' })
})

test('a suggestion moved to “To do” waits until it is started', async () => {
  expect(await adapter.moveToTodo('sg-kit')).toMatchObject({
    kind: 'pending',
    message: 'The plan: Turn back on. Nothing changes until you press it.',
  })
  expect(campaign('cp-3')?.status).toBe('paused')
  await adapter.runPending('sg-kit')
  expect(campaign('cp-3')).toMatchObject({ status: 'active', note: 'Turned back on today' })
})

test('a dismissed suggestion asks for the reason for a while, and a snoozed one returns', async () => {
  vi.useFakeTimers()
  await adapter.dismiss('sg-win')
  await adapter.dismiss('sg-kit')
  const asks = () => adapter.getSnapshot().listWithDismissing.find((view) => view.dismissing)?.id
  expect(asks()).toBe('sg-kit')
  await adapter.giveReason('sg-win', 'later')
  await adapter.dismiss('sg-love')
  vi.advanceTimersByTime(9000)
  expect(asks()).toBeUndefined()
  expect(adapter.getSnapshot().snoozed).toBe(1)
  await adapter.wake()
  expect(listed()).toContain('sg-win')
  expect(listed()).not.toContain('sg-kit')
})
