import { isJobTicket } from '@plivan/contract/records/ticket.ts'
import { type RefObject, useEffect, useRef, useState } from 'react'
import { BrandGapsNote } from '../../brands/entry/brand-gaps.tsx'
import type { PlivanData } from '../../core/store/plivan-state.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { generateFace } from '../../frame/face.ts'
import { TOUR_ANCHORS } from '../../frame/tour-anchors.ts'
import { usePlatform } from '../../frame/use-face.ts'
import { DiscoverBody } from '../../home/entry/discover-body.tsx'
import { prefersReducedMotion } from '../../lib/reduced-motion.ts'
import { useArchivedStore } from '../../work/archive/archived-chats.ts'
import { ComposeBox } from '../compose/box/compose-box.tsx'
import { CHAT_COPY } from './chats-copy.ts'
import { ChatsFirstPage } from './chats-first-page.tsx'
import { leaveFirstPage, useFirstPageLeft } from './first-page.ts'
import { GenerateEmpty } from './generate-empty.tsx'

interface NewChatProps {
  /** Whether a new chat was requested, whose message box is about to take the focus. */
  isAsked: boolean
}

/** The start of a new chat. Files can be dropped anywhere on it. */
export function NewChat({ isAsked }: NewChatProps) {
  const isFirstPage = !useFirstPageLeft() && !isAsked
  const hasNoChats = usePlivan(hasNoOwnChats)
  const hasArchive = useArchivedStore(({ chats }) => chats.length > 0)
  const isSeller = generateFace(usePlatform())
  const area = useRef<HTMLDivElement>(null)
  const [wantsExample, setWantsExample] = useState(false)
  useShownExamples(area, wantsExample)

  const isEmpty = isFirstPage && hasNoChats
  return (
    <div
      ref={area}
      data-tour-anchor={TOUR_ANCHORS.tasksStart}
      className="absolute inset-0 flex animate-page-in flex-col overflow-y-auto px-top pt-13 pb-top"
    >
      {isEmpty && !isSeller && !hasArchive ? (
        <ChatsFirstPage
          onExample={() => {
            leaveFirstPage()
            setWantsExample(true)
          }}
        />
      ) : (
        <DiscoverBody
          surface="chats"
          page={area}
          head={
            isEmpty ? (
              <GenerateEmpty newAccount={!hasArchive} />
            ) : (
              <h1 className="text-28 font-semibold">{CHAT_COPY.generate.title}</h1>
            )
          }
          box={
            <div className="flex flex-col gap-4 text-left">
              <BrandGapsNote />
              <ComposeBox surface="chats" dropArea={area} />
            </div>
          }
          onRecreated={leaveFirstPage}
        />
      )}
    </div>
  )
}

const hasNoOwnChats = ({ tickets, boardLoaded, boardFilter }: PlivanData) =>
  boardLoaded &&
  boardFilter.member === undefined &&
  !Object.values(tickets).some((ticket) => ticket.archivedAt === null && !isJobTicket(ticket))

/** Scrolls to the examples below the message box when the operator wants to begin with one. */
function useShownExamples(area: RefObject<HTMLElement | null>, wanted: boolean) {
  useEffect(() => {
    const behavior = prefersReducedMotion() ? 'instant' : 'smooth'
    if (wanted) area.current?.querySelector('#discover')?.scrollIntoView({ behavior })
  }, [area, wanted])
}
