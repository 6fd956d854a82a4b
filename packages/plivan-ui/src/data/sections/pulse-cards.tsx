import { Link } from 'react-router'
import { badgeVariants } from '../../kit/look/badge.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import type { PulseCard as Card } from '../figures/pulse.ts'

const TONES: Record<Card['tone'], string> = {
  red: 'text-red-text',
  amber: 'text-amber-text',
  green: 'text-green-text',
}

interface PulseCardsProps {
  cards: readonly Card[]
  /** Stacks the cards vertically, for use on the board. */
  onBoard?: boolean
}

/** The largest changes, with the old and new figures. */
export const PulseCards = ({ cards, onBoard = false }: PulseCardsProps) => (
  <ul
    className={cn(
      'grid gap-3',
      onBoard ? 'gap-2' : 'grid-cols-3 @max-[860px]/page:grid-cols-1 print:grid-cols-3',
    )}
  >
    {cards.map((card) => (
      <PulseCard key={card.id} card={card} onBoard={onBoard} />
    ))}
  </ul>
)

const PulseCard = ({ card, onBoard }: { card: Card; onBoard: boolean }) => (
  <li
    data-tone={card.tone}
    className={cn(
      'flex min-w-0 break-inside-avoid flex-col gap-1.5 rounded-14',
      onBoard ? 'rounded-10 bg-glass-1 px-4 py-3' : 'bg-bg-3 px-5 py-4 shadow-card',
    )}
  >
    <div className="flex items-baseline justify-between gap-3 text-13">
      <span className="truncate font-semibold">{card.metric}</span>
      <span className={cn('font-medium whitespace-nowrap tabular-nums', TONES[card.tone])}>
        {card.delta}
      </span>
    </div>
    <div className="flex items-center gap-2 text-20 font-semibold tabular-nums">
      <span className="text-ink-3">{card.from}</span>
      <Icon name="arrow-right" size={16} className="text-ink-4" />
      <span>{card.to}</span>
    </div>
    <p className="text-12 text-ink-3">{card.because}</p>
    {card.driven && (
      <ul className="mt-auto flex flex-wrap gap-1.5 pt-1 print:hidden">
        {card.driven.map(({ name, share, route }) => (
          <li key={name} className="min-w-0">
            <Link
              to={route}
              title={share}
              className={badgeVariants(
                'neutral',
                'pill',
                'max-w-full transition-colors duration-micro hover:bg-glass-2',
              )}
            >
              <span className="truncate">{name}</span>
              <span className="text-ink-3">{share.split(' ').at(-1)}</span>
            </Link>
          </li>
        ))}
      </ul>
    )}
  </li>
)
