import type { ExampleAd } from '@plivan/contract/records/content.ts'
import { useEffect } from 'react'
import { create } from 'zustand'
import { lockHolds } from '../../account/entry/plan-lock.ts'
import { track } from '../../core/analytics/track.ts'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { useComposeStore } from '../compose/compose-store.ts'
import { CHAT_COPY } from './chats-copy.ts'
import { ExampleTile } from './example-tile.tsx'
import { leaveFirstPage } from './first-page.ts'

const COPY = CHAT_COPY.examples

const useExamples = create<ReadState & { ads: ExampleAd[] }>(() => ({ ...UNREAD, ads: [] }))
const { load } = createStoreRead(useExamples, (signal) => api.home.inspiration(signal))

/** Ads that can be made again for another product. Draws nothing when they cannot be read. */
export function ExampleAds({ onRecreate }: { onRecreate: () => void }) {
  const ads = useExamples((state) => state.ads)
  useEffect(() => void load(), [])
  if (ads.length === 0) return null

  function recreate({ id, title, adType, prompt }: ExampleAd) {
    if (lockHolds('ad', 'recreate')) return
    leaveFirstPage()
    const compose = useComposeStore.getState()
    compose.recreate({ id, name: title, prompt })
    compose.requestFocus()
    track('recreate_started', {
      template_id: id,
      source: 'chats',
      video_type: adType || undefined,
      example: true,
    })
    toast.success(COPY.added)
    onRecreate()
  }

  return (
    <section aria-labelledby="example-ads" className="mt-6 animate-fade-in">
      <h2 id="example-ads" className="text-16 font-semibold">
        {COPY.heading}
      </h2>
      <ul className="mt-3 grid grid-cols-5 gap-3 max-[900px]:grid-cols-3">
        {ads.map((ad) => (
          <li key={ad.id} className="flex">
            <ExampleTile ad={ad} onRecreate={() => recreate(ad)} />
          </li>
        ))}
      </ul>
    </section>
  )
}
