import { useEffect, useEffectEvent } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { toast } from '../../kit/layers/toast.tsx'
import { earlierRounds } from '../../work/results/earlier-rounds.ts'
import { readTaskEdit, withoutTaskCompose } from '../../work/start/chat-arrival.ts'
import type { ThreadSource } from '../parts/thread-parts.ts'
import { canChangeResults } from '../review/edits/edit-target.ts'
import { askForNewVersion } from '../review/words/focus-words.ts'
import { SHEET_COPY } from './sheet-copy.ts'

/** Another page led here to change a finished result. The message box then asks what to change. */
export function useEditRequest({ snapshot, rows, jobs }: ThreadSource) {
  const navigate = useNavigate()
  const { state, pathname, search, hash } = useLocation()
  const asked = readTaskEdit(state)
  const found = [
    ...[snapshot, ...Object.values(jobs)].flatMap(({ ticket }) => ticket.variants),
    ...earlierRounds(snapshot)
      .toReversed()
      .flatMap(({ variants }) => variants),
  ].find(({ id }) => id === asked?.variantId)
  const isLoading = rows.some(({ ticket }) => ticket && !(ticket.id in jobs))
  const isReady = asked !== null && (found !== undefined || !isLoading)

  const take = useEffectEvent(() => {
    if (asked && canChangeResults(snapshot)) {
      const { id } = snapshot.ticket
      // The chat may not hold the result any more, which the Library still knows.
      if (found) askForNewVersion(id, found, asked.assetId)
      else askForNewVersion(id, { id: asked.variantId, ticketId: id }, asked.assetId, asked)
    } else {
      toast(SHEET_COPY.notChangeable)
    }
    // So that neither a reload nor going back asks again.
    void navigate({ pathname, search, hash }, { replace: true, state: withoutTaskCompose(state) })
  })
  useEffect(() => {
    if (isReady) take()
  }, [isReady])
}
