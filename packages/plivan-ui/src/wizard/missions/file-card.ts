import '../../calendar/entry/calendar.ts'
import { getAdapters } from '../../core/adapters/registry.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { showFailure, showResult } from '../../work/answers/show-result.ts'
import type { MissionCard } from '../entry/missions.ts'
import { missionsCopy } from './missions-copy.ts'

const SOURCE = 'mission_filed'

/** Puts what a mission came to where it belongs, and tells the operator. Never fails. */
export async function fileCard(card: MissionCard) {
  const { calendar } = getAdapters()
  try {
    // The campaign of an ads mission is there already.
    if (card.type === 'ads') return
    if (card.type === 'post') showResult(await calendar.addPost(card), SOURCE)
    else if (card.type === 'email') showResult(await calendar.addSend(card), SOURCE)
    else toast.success(missionsCopy.frame.doneToast)
  } catch (error) {
    showFailure(error, SOURCE)
  }
}
