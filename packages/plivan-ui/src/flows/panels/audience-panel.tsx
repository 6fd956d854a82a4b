import { useEffect } from 'react'
import { Icon } from '../../kit/look/icon.tsx'
import { Bench, KeyValues, Panel } from '../canvas/parts.tsx'
import { retargeting } from '../entry/retargeting.ts'
import { audienceKeyOf, audienceSizeText, metaUrlOf } from '../records/flow-ads.ts'
import type { PageFlow, StepOf } from '../records/page-flow.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { useRetargeting } from '../use-retargeting.ts'

const COPY = RETARGETING_COPY.side.audience

interface AudiencePanelProps {
  flow: PageFlow
  step: StepOf<'audience'>
  index: number
}

/** Who sees the ads, and the state of these audiences at Meta. */
export function AudiencePanel({ flow, step, index }: AudiencePanelProps) {
  const { ads: sources } = useRetargeting()
  useEffect(() => void retargeting().loadAdsSources(), [])
  const place = flow.steps.slice(0, index).filter(({ t }) => t === 'audience').length
  const key = audienceKeyOf(step, place)

  const sizeOf = (id: string | null | undefined) => {
    const audience = sources?.audiences.find((candidate) => candidate.id === id)
    return audience ? audienceSizeText(audience) : null
  }
  const stateOf = (id: string | null | undefined) => (id ? COPY.made(sizeOf(id)) : COPY.notMade)
  const made = flow.ads?.audiences
  return (
    <Panel title={COPY.title} badge={COPY.badge} kind="audience">
      <KeyValues
        rows={[
          [COPY.who, step.title],
          [COPY.how, step.sub],
          [COPY.size, sizeOf(made?.[key]) ?? COPY.sizeValue(step.n)],
          [COPY.window, windowOf(step.title)],
          [COPY.onMeta, stateOf(made?.[key])],
          ...(key === 'visitors' ? [[COPY.excluded, stateOf(made?.buyers)] as const] : []),
          ...(key === 'customers' ? [[COPY.lookalike, stateOf(made?.lookalike)] as const] : []),
        ]}
      />
      {key === 'customers' && <Bench icon="lock">{COPY.hashed}</Bench>}
      <LastError flow={flow} />
    </Panel>
  )
}

function windowOf(title: string) {
  if (title.includes('30')) return COPY.days30
  return title.includes('7') ? COPY.days7 : COPY.allTime
}

/**
 * Shows why the last run ended early. A common reason is that Meta's terms have not been accepted
 * yet.
 */
function LastError({ flow }: { flow: PageFlow }) {
  const { ads } = useRetargeting()
  const error = flow.ads?.lastError ?? ''
  if (!error) return null
  const named = /https:\/\/\S+/.exec(error)?.[0]
  const url = ads?.refusals[flow.id]?.termsUrl ?? metaUrlOf(named)
  return (
    <p role="alert" className="flex gap-2 rounded-md bg-amber-tint px-3.5 py-2.5 text-13">
      <Icon name="alert" size={16} className="mt-px text-amber-text" />
      <span className="min-w-0">
        {error}{' '}
        {url && (
          <a
            href={url}
            target="_blank"
            rel="noreferrer"
            className="font-medium text-blue-text hover:underline"
          >
            {RETARGETING_COPY.flow.termsLink}
          </a>
        )}
      </span>
    </p>
  )
}
