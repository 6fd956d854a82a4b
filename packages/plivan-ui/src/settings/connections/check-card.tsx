import type { MetaLoginConnection } from '@plivan/contract/records/connections.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Card } from '../../kit/layout/card.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { InlineError } from '../../kit/text/inline-error.tsx'
import { cn } from '../../lib/cn.ts'
import { CheckRow } from './check-row.tsx'
import { META_COPY } from './meta-copy.ts'
import { checkHeadline, metaRowsOf } from './meta-link.ts'
import { useMetaCheck } from './use-meta-check.ts'

const COPY = META_COPY.manage

/** All checks of the connection with Meta, below their overall result. */
export function CheckCard({ link }: { link: MetaLoginConnection }) {
  const { checking, shown, error, run } = useMetaCheck()
  const lines = metaRowsOf(link.lastCheck, link.source)
  const { verdict, rest } = checkHeadline(link.lastCheck, lines.length)

  return (
    <Card aria-busy={checking}>
      <div className="flex min-h-13 items-center gap-4 py-2 pr-5 pl-5">
        <output className="min-w-0 flex-1 text-14 text-ink-3">
          {checking ? (
            COPY.headline.checking
          ) : (
            <>
              <strong className="font-semibold text-ink-1">{verdict}</strong> · {rest}
            </>
          )}
          {error && <InlineError className="text-13">{error}</InlineError>}
        </output>
        <Button size="sm" disabled={checking} onClick={() => void run()}>
          <Icon name="refresh" className={cn(checking && 'animate-spin')} />
          {buttonWords(checking, link)}
        </Button>
      </div>
      <ul>
        {lines.map((line, place) => (
          <CheckRow key={line.id} line={checking ? lineDuring(line, place, shown) : line} />
        ))}
      </ul>
    </Card>
  )
}

/** While a check runs, the next row is shown as running and the rows after it as not checked yet. */
function lineDuring(line: ReturnType<typeof metaRowsOf>[number], place: number, shown: number) {
  if (place < shown) return line
  return { ...line, state: place === shown ? 'run' : 'idle' }
}

function buttonWords(checking: boolean, { lastCheck }: MetaLoginConnection) {
  if (checking) return COPY.checking
  return lastCheck ? COPY.checkAgain : COPY.check
}
