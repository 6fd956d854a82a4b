import { Button } from '../../kit/buttons/button.tsx'
import { Card, CardContent, CardFooter, CardHeader, CardTitle } from '../../kit/layout/card.tsx'
import { Badge } from '../../kit/look/badge.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Note } from '../../kit/text/note.tsx'
import { CALENDAR_COPY, calendarCopy } from '../calendar-copy.ts'
import type { Tentpole } from '../month/calendar-item.ts'
import type { TentpoleCard } from '../month/tentpoles.ts'

const COPY = CALENDAR_COPY.tentpoles

interface TentpolesProps {
  tentpoles: readonly TentpoleCard[]
  onPlan: (tentpole: Tentpole) => void
  /** Null if sending is not available. */
  onSend: ((tentpole: Tentpole) => void) | null
}

/** Lists the year's occasions, with what has to be ready for each and by when. */
export const Tentpoles = ({ tentpoles, onPlan, onSend }: TentpolesProps) => (
  <section aria-labelledby="tentpoles-title" className="mb-6">
    <header className="mb-3 flex items-baseline gap-2.5">
      <h2 id="tentpoles-title" className="text-16 font-semibold">
        {calendarCopy.tentpolesTitle}
      </h2>
      <span className="text-13 text-ink-3">{calendarCopy.tentpolesMeta}</span>
    </header>
    {tentpoles.length === 0 && <Note>{COPY.empty}</Note>}
    <div className="grid grid-cols-4 gap-3 @max-[1180px]/page:grid-cols-2 @max-[540px]/page:grid-cols-1">
      {tentpoles.map(({ tentpole, when, badge }) => (
        <Card key={tentpole.id} className="[--card-pad:18px]">
          <CardHeader>
            <CardTitle className="flex-1">{tentpole.name}</CardTitle>
            <span className="shrink-0 text-12 text-ink-3">{when}</span>
          </CardHeader>
          <CardContent className="gap-1 pt-2 pb-4 text-13">
            {tentpole.lead && (
              <p className="flex gap-1.5">
                <Icon name="clock" size={14} className="mt-0.5 shrink-0 text-amber" />
                {tentpole.lead}
              </p>
            )}
            <p className="text-ink-3">{tentpole.why}</p>
          </CardContent>
          <CardFooter>
            <Badge tone={badge.tone} className="mb-1">
              {badge.label}
            </Badge>
            <div className="flex w-full flex-wrap gap-1">
              <Button size="sm" onClick={() => onPlan(tentpole)}>
                <Icon name="sparkle" />
                {COPY.plan}
              </Button>
              {onSend && (
                <Button variant="ghost" size="sm" onClick={() => onSend(tentpole)}>
                  {COPY.send}
                </Button>
              )}
            </div>
          </CardFooter>
        </Card>
      ))}
    </div>
  </section>
)
