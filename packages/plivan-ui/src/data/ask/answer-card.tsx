import { Button } from '../../kit/buttons/button.tsx'
import { MiniChart } from '../../kit/charts/chart-mini.tsx'
import { Card } from '../../kit/layout/card.tsx'
import { AiMark } from '../../kit/look/ai-mark.tsx'
import { Icon, type IconName } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { DATA_COPY } from '../data-copy.ts'
import type { AskResult, Vote } from './ask-result.ts'
import { BoldRichText } from './bold-text.tsx'

const COPY = DATA_COPY.ask

interface AnswerCardProps {
  result: AskResult
  vote: Vote | null
  onSave: () => void
  onFollowUp: () => void
  onVote: (vote: Vote) => void
  onClose: () => void
}

/** A text answer next to its chart. */
export const AnswerCard = ({
  result,
  vote,
  onSave,
  onFollowUp,
  onVote,
  onClose,
}: AnswerCardProps) => (
  <Card
    padded
    data-known={result.known}
    className={cn(
      'grid animate-page-in gap-x-10 gap-y-6 @max-[860px]/page:grid-cols-1',
      result.chart && 'grid-cols-[minmax(0,3fr)_minmax(220px,2fr)]',
    )}
  >
    <div className="flex min-w-0 flex-col">
      <p className="flex items-center gap-2.5 text-13 text-ink-3">
        <AiMark />
        <span className="min-w-0 wrap-break-word">{result.question}</span>
      </p>
      <p className="mt-3 max-w-[60ch] text-16 wrap-break-word text-ink-2">
        <BoldRichText text={result.text} />
      </p>
      {result.bullets.length > 0 && (
        <ul className="mt-3 flex max-w-[68ch] list-disc flex-col gap-1.5 pl-4 text-14 text-ink-2 marker:text-ink-4">
          {result.bullets.map((bullet) => (
            <li key={bullet}>
              <BoldRichText text={bullet} />
            </li>
          ))}
        </ul>
      )}
      <div className="mt-auto flex items-center gap-1.5 pt-5 print:hidden">
        {!result.failed && (
          <>
            <Button size="sm" onClick={onSave}>
              <Icon name="bookmark" />
              {COPY.save}
            </Button>
            <Button size="sm" variant="ghost" onClick={onFollowUp}>
              <Icon name="message" />
              {COPY.followUp}
            </Button>
          </>
        )}
        <div className="ml-auto flex items-center gap-1">
          {!result.failed && (
            <>
              <VoteButton
                icon="check"
                title={COPY.good}
                on={vote === 'good'}
                onPress={() => onVote('good')}
              />
              <VoteButton
                icon="x"
                title={COPY.bad}
                on={vote === 'bad'}
                onPress={() => onVote('bad')}
              />
            </>
          )}
          <Button
            size="icon-sm"
            variant="ghost"
            title={COPY.close}
            aria-label={COPY.close}
            onClick={onClose}
          >
            <Icon name="chevron-up" />
          </Button>
        </div>
      </div>
    </div>
    {result.chart && (
      <figure className="flex min-w-0 flex-col gap-3">
        <figcaption className="text-13 text-ink-3">{result.chart.title}</figcaption>
        <MiniChart data={result.chart.chart} size="answer" ariaLabel={result.chart.title} />
      </figure>
    )}
  </Card>
)

interface VoteButtonProps {
  icon: IconName
  title: string
  on: boolean
  onPress: () => void
}

const VoteButton = ({ icon, title, on, onPress }: VoteButtonProps) => (
  <Button
    size="icon-sm"
    variant={on ? 'secondary' : 'ghost'}
    title={title}
    aria-label={title}
    aria-pressed={on}
    onClick={onPress}
  >
    <Icon name={icon} />
  </Button>
)
