import { isJobTicket } from '@plivan/contract/records/ticket.ts'
import { useRef } from 'react'
import type { PlivanData } from '../../core/store/plivan-state.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { TOUR_ANCHORS } from '../../frame/tour-anchors.ts'
import { useArchivedStore } from '../../work/archive/archived-chats.ts'
import { ComposeBox } from '../compose/box/compose-box.tsx'
import { CHAT_COPY } from './chats-copy.ts'
import { ExampleAds } from './example-ads.tsx'
import { useFirstPageLeft } from './first-page.ts'
import { GenerateEmpty } from './generate-empty.tsx'

/** Where a chat begins. Files may be dropped anywhere on it. */
export function NewChat() {
  const isFirstPage = !useFirstPageLeft()
  const hasNoChats = usePlivan(hasNoOwnChats)
  const hasArchive = useArchivedStore(({ chats }) => chats.length > 0)
  const area = useRef<HTMLDivElement>(null)
  return (
    <div
      ref={area}
      data-tour-anchor={TOUR_ANCHORS.tasksStart}
      className="absolute inset-0 animate-page-in overflow-y-auto px-6 pt-16 pb-16"
    >
      <div className="mx-auto flex max-w-[760px] flex-col gap-6">
        {isFirstPage && hasNoChats ? (
          <GenerateEmpty newAccount={!hasArchive} />
        ) : (
          <h1 className="text-center text-28 font-semibold">{CHAT_COPY.generate.title}</h1>
        )}
        <ComposeBox surface="chats" dropArea={area} />
        <ExampleAds onRecreate={() => area.current?.scrollTo({ top: 0, behavior: 'smooth' })} />
      </div>
    </div>
  )
}

const hasNoOwnChats = ({ tickets, boardLoaded, boardFilter }: PlivanData) =>
  boardLoaded &&
  boardFilter.member === undefined &&
  !Object.values(tickets).some((ticket) => ticket.archivedAt === null && !isJobTicket(ticket))
