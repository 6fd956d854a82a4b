import { Icon } from '../../kit/look/icon.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { AUTH_COPY } from '../auth-copy.ts'
import { COMPANY_POSITION } from '../flow/steps.ts'
import type { WhoFlow } from '../flow/use-sign-in.ts'
import { Around, ErrorLine } from '../step/parts.tsx'
import { Acts, NextButton, Step } from '../step/step.tsx'

export function JoinStep({ who }: { who: WhoFlow }) {
  const { busy, routing } = who
  const copy = AUTH_COPY.join
  if (!routing?.company) return null
  const { domain } = routing.company
  const name = routing.company.name ?? domain
  return (
    <Step
      title={copy.title(name)}
      body={<Around words={{ after: copy.bodyAfter }}>{routing.workEmail ?? routing.email}</Around>}
      onSubmit={() => void who.submitJoin()}
      state={who}
      acts={
        <Acts back={who.toWho} count={COMPANY_POSITION}>
          <NextButton disabled={busy}>{copy.next(name)}</NextButton>
        </Acts>
      }
    >
      <div className="flex items-center gap-3 rounded-md bg-glass-1 p-3 inset-shadow-edge">
        <TileIcon>
          <Icon name="monitor" />
        </TileIcon>
        <div className="min-w-0">
          <div className="truncate font-semibold">{name}</div>
          <div className="truncate text-12 text-ink-3">{domain}</div>
        </div>
      </div>
      <ErrorLine message={who.error} />
    </Step>
  )
}
