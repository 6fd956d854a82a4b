import type { ProductAdRow } from '@plivan/contract/records/product-ads.ts'
import { Link } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../kit/layers/menu.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { productAdActions } from './product-ad-row.ts'
import { PRODUCT_ADS_COPY } from './product-ads-copy.ts'

const COPY = PRODUCT_ADS_COPY.actions

interface RowActionsProps {
  row: ProductAdRow
  per: { images: number; videos: number }
  /** The request that is running for this product. */
  busy: 'make' | 'retry' | undefined
  onMake: (row: ProductAdRow) => void
  onRetry: (row: ProductAdRow) => void
}

export function RowActions({ row, per, busy, onMake, onRetry }: RowActionsProps) {
  const { make, retry, open, tickets } = productAdActions(row, per)
  const isBusy = busy !== undefined
  if (!make && !retry && !open) {
    return <span className="block text-right text-ink-3">{PRODUCT_ADS_COPY.none}</span>
  }
  return (
    <div className="flex items-center justify-end gap-1.5">
      {open && <OpenTickets title={row.title} word={open} isQuiet={retry} tickets={tickets} />}
      {retry && (
        <Button
          type="button"
          size="sm"
          aria-label={COPY.of(COPY.retry, row.title)}
          aria-disabled={isBusy}
          onClick={() => !isBusy && onRetry(row)}
        >
          <LoadingButton isLoading={busy === 'retry'} loadingText={COPY.retrying}>
            <Icon name="refresh" />
            {COPY.retry}
          </LoadingButton>
        </Button>
      )}
      {make && (
        <Button
          type="button"
          size="sm"
          aria-label={COPY.of(COPY.make, row.title)}
          aria-disabled={isBusy}
          onClick={() => !isBusy && onMake(row)}
        >
          <Icon name="sparkle" />
          {COPY.make}
        </Button>
      )}
    </div>
  )
}

interface OpenTicketsProps {
  title: string
  word: 'open' | 'review' | 'answer'
  /** True if a button next to this one is more important. */
  isQuiet: boolean
  tickets: ReturnType<typeof productAdActions>['tickets']
}

/** Links to the chat that makes the ads, or offers a choice if there are two. */
function OpenTickets({ title, word, isQuiet, tickets }: OpenTicketsProps) {
  const label = COPY[word]
  const look = {
    size: 'sm',
    variant: word === 'open' ? (isQuiet ? 'ghost' : 'secondary') : 'amber',
    'aria-label': COPY.of(label, title),
  } as const
  const [only, ...more] = tickets
  if (only && more.length === 0) {
    return (
      <Button asChild {...look}>
        <Link to={ROUTES.task(only.ticketId)}>{label}</Link>
      </Button>
    )
  }
  return (
    <DropdownMenu>
      <DropdownMenuTrigger asChild>
        <Button type="button" {...look}>
          {label}
          <Icon name="chevron-down" />
        </Button>
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end">
        {tickets.map(({ ticketId, kind }) => (
          <DropdownMenuItem key={ticketId} asChild>
            <Link to={ROUTES.task(ticketId)}>
              <Icon name={kind} size={16} />
              {kind === 'image' ? COPY.imageTicket : COPY.videoTicket}
            </Link>
          </DropdownMenuItem>
        ))}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
