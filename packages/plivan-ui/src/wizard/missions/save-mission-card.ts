import '../../calendar/entry/calendar.ts'
import { getAdapters } from '../../core/adapters/registry.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { showFailure, showResult } from '../../work/answers/show-result.ts'
import type { MissionCard } from '../entry/missions.ts'
import { missionsCopy } from './missions-copy.ts'

const SOURCE = 'mission_filed'

/** Adds a planned post or email to the calendar and shows the outcome. Never throws. */
export async function saveMissionCard(card: MissionCard) {
  const { calendar } = getAdapters()
  try {
    // An ads mission has already made its campaign.
    if (card.type === 'ads') return
    if (card.type === 'post') showResult(await calendar.addPost(card), SOURCE)
    else if (card.type === 'email') showResult(await calendar.addSend(card), SOURCE)
    else toast.success(missionsCopy.frame.doneToast)
  } catch (error) {
    showFailure(error, SOURCE)
  }
}
