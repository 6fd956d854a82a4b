import { AiMessage } from '../parts/agent-row.tsx'
import type { ChangeSaid } from './change-said.ts'
import { PLAN_COPY } from './plan-copy.ts'

/** Says above a plan what it changes and what stays. */
export const ChangeSaidMessage = ({ said }: { said: ChangeSaid }) => (
  <AiMessage>
    <div>
      <p className="text-12 text-ink-3">{PLAN_COPY.changes}</p>
      <p>
        {said.lead}
        {said.value && <b className="font-semibold">{said.value}</b>}
        {said.tail}
      </p>
      {said.keeps && <p className="text-13 text-ink-3">{said.keeps}</p>}
    </div>
  </AiMessage>
)
