import type { MetaCampaign } from '@plivan/contract/records/meta-tree.ts'
import { serverTime } from '../../core/transport/server-clock.ts'

/** Whether a campaign has come to its end, after which its switch stays on. */
export const hasEnded = ({ stopTime }: Pick<MetaCampaign, 'stopTime'>) =>
  Date.parse(stopTime ?? '') <= serverTime()
