import { Button } from '../../kit/buttons/button.tsx'
import { Chip, Chips } from '../../kit/fields/chip.tsx'
import { AiMark } from '../../kit/look/ai-mark.tsx'
import { useSlow } from '../../kit/watch/use-slow.ts'
import { ASSISTANT_COPY } from '../assistant-copy.ts'
import { type Origin, stopWaiting } from '../conversation/send-message.ts'
import type { AssistantItem, ItemOf } from '../skills/conversation-items.ts'
import { AssistantCard } from './assistant-card.tsx'
import { HandoverCard } from './handover-card.tsx'
import { MakeItTask } from './make-it-task.tsx'
import { RichText } from './rich-text.tsx'

interface ThreadItemProps {
  item: AssistantItem
  onSend: (text: string, origin: Origin) => void
}

export function ThreadItem({ item, onSend }: ThreadItemProps) {
  switch (item.kind) {
    case 'user':
      return <UserMessage item={item} />
    case 'bot':
      return (
        <div className="flex animate-page-in items-start gap-2.5">
          <AiMark />
          <p dir="auto" className="min-w-0 text-14 wrap-anywhere whitespace-pre-wrap">
            <RichText line={item.say} />
          </p>
        </div>
      )
    case 'thinking':
      return <Thinking id={item.id} />
    case 'steps':
      return (
        <Chips role="group" aria-label={ASSISTANT_COPY.ask.nextSteps} className="pl-[30px]">
          {item.steps.map((step) => (
            <Chip
              key={step}
              size="sm"
              title={step}
              onClick={() => onSend(step, { source: 'next_step', mediaAssetId: item.mediaAssetId })}
            >
              {step}
            </Chip>
          ))}
        </Chips>
      )
    case 'card':
      return (
        <div className="animate-page-in pl-[30px]">
          {item.card.handover ? (
            <HandoverCard id={item.id} handover={item.card.handover} />
          ) : (
            <AssistantCard item={item} onPick={(text) => onSend(text, { source: 'card_option' })} />
          )}
        </div>
      )
  }
}

const UserMessage = ({ item }: { item: ItemOf<'user'> }) => (
  <div className="flex max-w-[92%] animate-page-in flex-col items-end gap-1.5 self-end">
    <p
      dir="auto"
      className="rounded-lg rounded-br-xs bg-glass-3 px-3.5 py-2 text-14 wrap-anywhere whitespace-pre-wrap light:bg-blue-tint"
    >
      {item.text}
    </p>
    <MakeItTask item={item} />
  </div>
)

function Thinking({ id }: { id: number }) {
  const slow = useSlow(true)
  const { thinking, slow: words } = ASSISTANT_COPY.ask
  return (
    <div role="status" aria-label={thinking} className="flex items-center gap-2.5">
      <AiMark />
      <span className="flex gap-1" aria-hidden>
        {[0, 150, 300].map((delay) => (
          <span
            key={delay}
            style={{ animationDelay: `${delay}ms` }}
            className="size-1.5 animate-bob rounded-pill bg-ink-3"
          />
        ))}
      </span>
      {slow && (
        <span className="flex animate-fade-in flex-wrap items-center gap-x-2 text-13 text-ink-3">
          {words}
          <Button variant="link" size="sm" onClick={() => stopWaiting(id)}>
            {ASSISTANT_COPY.titles.stop}
          </Button>
        </span>
      )}
    </div>
  )
}
