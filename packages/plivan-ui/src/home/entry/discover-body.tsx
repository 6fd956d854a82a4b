import { type ReactNode, type RefObject, useRef, useState } from 'react'
import { lockHolds } from '../../account/entry/plan-lock.ts'
import { useWindowInUse } from '../../kit/watch/use-window-in-use.ts'
import { HOME_COPY } from '../home-copy.ts'
import { AdDialog } from '../seller/ad-dialog.tsx'
import { HomeField, type HomeFieldHandle } from '../seller/home-field.tsx'
import { MetaSection } from '../seller/meta/meta-section.tsx'
import { Trends } from '../seller/trends/trends.tsx'
import { useHomeTrends, useInspiration } from '../seller/use-discover.ts'
import type { WallAd } from '../seller/wall/wall-ads.ts'
import { WallBlock } from '../seller/wall/wall-block.tsx'
import '../seller/discover.css'

interface DiscoverBodyProps {
  /** The page's name in analytics events. */
  surface: string
  /** The scrolling element. Files can be dropped anywhere on it. */
  page: RefObject<HTMLElement | null>
  /** Replaces the title. */
  head?: ReactNode
  /** Replaces Home's own prompt field. */
  box?: ReactNode
  /** Called after an example ad was put into the field. */
  onRecreated?: () => void
}

/** The page on which a seller asks for an ad, or starts from a successful example. */
export function DiscoverBody({ surface, page, head, box, onRecreated }: DiscoverBodyProps) {
  const trends = useHomeTrends()
  const wall = useInspiration()
  const field = useRef<HomeFieldHandle>(null)
  const top = useRef<HTMLDivElement>(null)
  const [opened, setOpened] = useState<WallAd | null>(null)
  const isWatched = useWindowInUse()
  const paused = opened !== null || !isWatched
  /** Gets the focus once the dialog has closed. */
  const next = useRef<{ focus: () => void } | null>(null)

  function recreate(ad: WallAd) {
    // Ignores a second press while the dialog fades out.
    if (opened === null || lockHolds('ad', 'recreate')) return
    next.current = {
      focus() {
        top.current?.scrollIntoView({ block: 'nearest' })
        field.current?.focus()
      },
    }
    setOpened(null)
    field.current?.recreate(ad)
    onRecreated?.()
  }

  return (
    <div className="@container mx-auto w-full max-w-page-wide">
      <header ref={top} className="scroll-mt-16 text-center">
        {head ?? <h1 className="text-32 font-semibold">{HOME_COPY.title}</h1>}
      </header>
      <div className="mx-auto mt-6 max-w-[850px]">
        <HomeField ref={field} surface={surface} dropArea={page} box={box} />
      </div>
      <section aria-labelledby="discover" className="mt-10">
        <h2 id="discover" className="text-16 font-semibold">
          {HOME_COPY.section}
        </h2>
        <div
          role="region"
          aria-label={HOME_COPY.bannersLabel}
          // If the shop's Meta figures are not shown, the slides fill the whole row.
          className="mt-3 grid gap-3 has-[>:nth-child(2)]:grid-cols-[minmax(0,1.7fr)_minmax(0,1fr)] @max-[900px]:has-[>:nth-child(2)]:grid-cols-1"
        >
          <Trends read={trends} paused={paused} onPick={(words) => field.current?.fill(words)} />
          <MetaSection />
        </div>
        <WallBlock
          read={wall}
          paused={paused}
          onOpen={(ad, button) => {
            next.current = button
            setOpened(ad)
          }}
        />
      </section>
      <AdDialog
        ad={opened}
        onClose={() => setOpened(null)}
        onRecreate={recreate}
        onClosed={() => {
          next.current?.focus()
          next.current = null
        }}
      />
    </div>
  )
}
