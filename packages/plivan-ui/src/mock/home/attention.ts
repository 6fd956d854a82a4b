import type { Review } from '../../campaigns/rows/review.ts'
import { specRoute } from '../../core/legacy-address.ts'
import type { AttentionRow } from '../../data/entry/attention-row.ts'
import { findFlow, isFlowLive, type RetargetingSnapshot } from '../../flows/entry/snapshot.ts'
import { plural } from '../../lib/words.ts'
import type { Approval } from '../../suggestions/entry/approvals.ts'
import { approvalsAttention } from '../autonomy/approvals.ts'

const mockAttention = ({ pause, turnOn, toActOn }: Review): AttentionRow[] => [
  {
    id: 'a-1',
    tone: 'red',
    ico: 'meta',
    title: 'Meta ad account',
    sub: '95% of the monthly spend cap used · ads stop at $300',
    link: 'Raise cap',
    route: specRoute('#marketing/campaigns'),
  },
  {
    id: 'a-5',
    tone: 'red',
    ico: 'megaphone',
    title: `Creative suggestions: ${plural(toActOn, 'ad')} to act on`,
    sub: `${plural(pause.length, 'active leaker')} over $15 per purchase · ${plural(turnOn.length, 'paused winner')} under $8`,
    link: 'See suggestions',
    route: specRoute('#marketing/campaigns/review'),
  },
  {
    id: 'a-2',
    tone: 'amber',
    ico: 'video',
    title: 'Pet Portrait · unboxing',
    sub: 'Click rate down 30% in 7 days · people have seen it about 4 times',
    link: 'Make a new version',
    route: specRoute('#marketing/plivan/p-1'),
  },
  {
    id: 'a-3',
    tone: 'amber',
    ico: 'target',
    title: 'Back in stock',
    sub: '41 people waiting for the Sunset Wall Mosaic · the flow is still off',
    link: 'Turn on',
    route: specRoute('#retargeting/rt-back'),
  },
  {
    id: 'a-4',
    tone: '',
    ico: 'chart',
    title: 'Sunday',
    sub: 'Sales fell 38% · no post went out Saturday',
    link: 'See why',
    route: specRoute('#data/ask'),
  },
]

const CONNECT_META: AttentionRow = {
  id: 'a-0',
  tone: 'red',
  ico: 'meta',
  title: 'Meta',
  sub: 'Not connected · campaigns and ad numbers are missing from this page',
  link: 'Connect',
  route: specRoute('#marketing/campaigns'),
}

/**
 * The tasks that need the attention of the sample shop's operator. If `flows` is null, no row
 * offers to turn one on.
 */
export function homeAttention(
  flows: Pick<RetargetingSnapshot, 'flows' | 'status'> | null,
  approvals: readonly Approval[],
  metaConnected: boolean,
  review: Review,
): AttentionRow[] {
  const back = flows && findFlow(flows, 'rt-back')
  const isBackOff = flows !== null && !(back && isFlowLive(flows, back))
  const waiting = approvalsAttention(approvals)
  const rows = [
    ...(waiting ? [waiting] : []),
    ...mockAttention(review).filter(
      ({ id }) => (id !== 'a-3' || isBackOff) && (id !== 'a-5' || review.toActOn > 0),
    ),
  ]
  return metaConnected ? rows : [CONNECT_META, ...rows.filter(({ id }) => id !== 'a-1')]
}
