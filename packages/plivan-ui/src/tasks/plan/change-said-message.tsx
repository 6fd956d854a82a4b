import { AiMessage } from '../parts/agent-row.tsx'
import type { ChangeSaid } from './change-said.ts'
import { PLAN_COPY } from './plan-copy.ts'

interface ChangeSaidMessageProps {
  said: ChangeSaid
  /** The result that is being changed, and the number of its new version. */
  making: { name: string; version: number } | null
}

/** Shows above a plan what it changes and what it keeps. */
export const ChangeSaidMessage = ({ said, making }: ChangeSaidMessageProps) => (
  <AiMessage>
    <div>
      <p className="text-12 text-ink-3">
        {making ? PLAN_COPY.changesOf(making.name, making.version) : PLAN_COPY.changes}
      </p>
      <p>
        {said.lead}
        {said.value && <b className="font-semibold">{said.value}</b>}
        {said.tail}
      </p>
      {said.keeps && <p className="text-13 text-ink-3">{said.keeps}</p>}
    </div>
  </AiMessage>
)
