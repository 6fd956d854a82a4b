import { create } from 'zustand'
import { derive } from '../../core/adapters/derive.ts'
import { mockNow } from '../../data/entry/page-clock.ts'
import { monthDay } from '../../lib/dates.ts'
import type { SampleConnection, SettingsAdapter } from '../../settings/entry/sample-connections.ts'

const mockConnections: readonly SampleConnection[] = [
  {
    id: 'google',
    name: 'Google',
    sub: 'Search and video ads',
    on: false,
    login: {
      domain: 'google.com',
      permissions: [
        { title: 'See your ad account', detail: 'Campaigns, ads and what they cost' },
        { title: 'Publish ads', detail: 'Only those that you approve' },
        { title: 'See orders', detail: 'To tell which ads sell' },
      ],
    },
  },
  {
    id: 'tiktok',
    name: 'TikTok',
    sub: 'Ads and their numbers',
    on: false,
    login: {
      domain: 'tiktok.com',
      permissions: [
        { title: 'See your ad account', detail: 'Campaigns, ads and what they cost' },
        { title: 'Publish videos as ads', detail: 'Only those that you approve' },
      ],
    },
  },
]

/** The day on which each sample connection was set up, by its id. */
type Connected = Partial<Record<SampleConnection['id'], string>>

export const useSettingsStore = Object.assign(
  create<{ connected: Connected }>(() => ({ connected: {} })),
  { reset: () => useSettingsStore.setState({ connected: {} }) },
)

export function createMockSettingsAdapter(): SettingsAdapter {
  const { getSnapshot, subscribe } = derive([useSettingsStore], () => {
    const { connected } = useSettingsStore.getState()
    return {
      connections: mockConnections.map((connection) => {
        const day = connected[connection.id]
        return day
          ? { ...connection, on: true, sub: `${connection.sub} · synced ${day}` }
          : connection
      }),
    }
  })
  return {
    getSnapshot,
    subscribe,
    load: async () => getSnapshot(),
    async connect(id) {
      const day = monthDay(mockNow())
      useSettingsStore.setState(({ connected }) => ({ connected: { ...connected, [id]: day } }))
      return { ok: true }
    },
  }
}
