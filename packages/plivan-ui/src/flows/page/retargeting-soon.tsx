import { useState } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { notify } from '../../kit/layers/notify.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { Badge } from '../../kit/look/badge.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { FlowArt } from '../canvas/flow-art.tsx'
import type { ArtName } from '../records/art-names.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { useNotifyWhenReady } from './use-notify-when-ready.ts'

const COPY = RETARGETING_COPY.soon

const ARTS: Record<(typeof COPY.cards)[number]['id'], ArtName> = {
  checkout: 'sunset',
  back: 'coaster',
  winback: 'pet',
}

/** Describes the coming feature, and offers to notify the operator when it opens. */
export function RetargetingSoon() {
  const { asked, loading, ask } = useNotifyWhenReady('retargeting')
  const [asking, setAsking] = useState(false)

  async function press() {
    setAsking(true)
    try {
      await ask()
      notify(COPY.toast, 'bell')
    } catch (error) {
      toast.error(COPY.failed, { source: 'retargeting_notify_when_ready', error })
    } finally {
      setAsking(false)
    }
  }

  return (
    <div className="mx-auto w-[calc(100%-56px)] max-w-[920px] animate-page-in pt-12 pb-16">
      <header className="flex flex-col items-center text-center">
        <Badge shape="pill">
          <Icon name="clock" />
          {COPY.badge}
        </Badge>
        <h1 className="mt-4 text-32 font-semibold">{RETARGETING_COPY.title}</h1>
        <p className="mt-1 max-w-90 text-16 text-pretty text-ink-3">{COPY.line}</p>
        {asked ? (
          <Button size="lg" className="mt-6">
            <Icon name="check" />
            {COPY.notified}
          </Button>
        ) : (
          <Button
            size="lg"
            variant="primary"
            className="mt-6"
            disabled={loading || asking}
            onClick={() => void press()}
          >
            <Icon name="bell" />
            {COPY.notify}
          </Button>
        )}
      </header>
      <ul className="mt-10 grid grid-cols-3 gap-3 @max-[660px]/page:grid-cols-1">
        {COPY.cards.map(({ id, icon, title, text, channels, teaser }) => (
          <li key={id} className="overflow-hidden rounded-14 bg-bg-3 shadow-card">
            <div className="relative overflow-hidden">
              <FlowArt art={ARTS[id]} size="wide" className="aspect-[8/7]" />
              <div className="absolute inset-x-3 bottom-3 flex items-center gap-2.5 rounded-md bg-white/94 px-2.5 py-2 text-[#24262d] shadow-pop">
                <span className="grid size-7 shrink-0 place-items-center rounded-pill bg-[#24342c] text-white">
                  <Icon name={teaser.icon} size={14} />
                </span>
                <span className="min-w-0 text-12">
                  <span className="block text-11 text-[#62656f]">{teaser.from}</span>
                  <span className="block truncate font-medium">{teaser.text}</span>
                </span>
              </div>
            </div>
            <div className="p-5">
              <h2 className="flex items-center gap-2.5 text-15 font-semibold">
                <TileIcon size={28}>
                  <Icon name={icon} />
                </TileIcon>
                {title}
              </h2>
              <p className="mt-3 text-13 text-ink-2">{text}</p>
              <p className="mt-2 text-12 text-ink-3">{channels}</p>
            </div>
          </li>
        ))}
      </ul>
    </div>
  )
}
