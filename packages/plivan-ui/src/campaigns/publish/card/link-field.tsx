import { Button } from '../../../kit/buttons/button.tsx'
import { Input } from '../../../kit/fields/input.tsx'
import { Label } from '../../../kit/fields/label.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { cn } from '../../../lib/cn.ts'
import type { LinkIssue } from '../../checks/check-links.ts'
import { campaigns } from '../../entry/campaigns.ts'
import type { PendingEntry } from '../../state/campaigns-state.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'

const COPY = PUBLISH_COPY.card

interface LinkFieldProps {
  row: PendingEntry
  issues: readonly LinkIssue[]
  /** The suggested link, if there is a better one. */
  better: string | null
  onMend: (link: string) => void
  className?: string
}

/** The field for the ad's link, with the problems found in it. */
export function LinkField({ row, issues, better, onMend, className }: LinkFieldProps) {
  const id = `${row.id}-link`
  const write = (link: string) => campaigns().updatePending(row.id, 'link', link)
  const own = issues.find(({ field }) => field === 'link')
  const mend = better && better !== row.link && (
    <Button
      variant="link"
      className="inline text-left text-12 whitespace-normal"
      onClick={() => onMend(better)}
    >
      {COPY.linkTo(better.replace(/^https:\/\//, ''))}
    </Button>
  )
  return (
    <div className={cn('flex min-w-0 flex-col gap-1', className)}>
      <Label htmlFor={id}>{COPY.link}</Label>
      <Input
        id={id}
        fieldSize="sm"
        value={row.link}
        aria-describedby={own && `${id}-issue`}
        onChange={({ currentTarget }) => write(currentTarget.value)}
        className={cn(own && 'not-focus-visible:inset-shadow-[0_0_0_1.5px_var(--color-amber)]')}
      />
      {issues.map((issue) => (
        <p
          key={`${issue.kind} ${issue.field} ${issue.found}`}
          id={issue === own ? `${id}-issue` : undefined}
          className="mt-0.5 flex gap-1.5 text-12 text-amber-text"
        >
          <Icon name="alert" size={14} className="mt-px" />
          <span className="min-w-0 break-words">
            {issue.message} {issue === own && mend}
          </span>
        </p>
      ))}
    </div>
  )
}
