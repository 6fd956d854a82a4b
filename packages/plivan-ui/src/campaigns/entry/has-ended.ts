import type { MetaCampaign } from '@plivan/contract/records/meta-tree.ts'
import { serverTime } from '../../core/transport/server-clock.ts'

/** Whether a campaign's end date has passed. Meta keeps such a campaign switched on. */
export const hasEnded = ({ stopTime }: Pick<MetaCampaign, 'stopTime'>) =>
  Date.parse(stopTime ?? '') <= serverTime()
