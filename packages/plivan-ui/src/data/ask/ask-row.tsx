import { type FocusEvent, type KeyboardEvent, type RefObject, useState } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { AiMark } from '../../kit/look/ai-mark.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { DATA_COPY } from '../data-copy.ts'

const { ask: COPY, summary: SUMMARY } = DATA_COPY

interface AskRowProps {
  /** Lets the page focus the field. */
  field: RefObject<HTMLInputElement | null>
  value: string
  onValueChange: (value: string) => void
  placeholder?: string
  /** Suggested questions. */
  questions: readonly string[]
  /** The last question. */
  asked: string | null
  /** `suggestion` is the index of a suggested question. */
  onAsk: (question: string, suggestion?: number) => void
  summary: { open: boolean; onToggle: () => void }
}

/** The field for questions about the numbers. Suggestions show while it is empty. */
export function AskRow({
  field,
  value,
  onValueChange,
  placeholder = COPY.placeholder,
  questions,
  asked,
  onAsk,
  summary,
}: AskRowProps) {
  const [open, setOpen] = useState(false)
  const isOpen = open && value.trim() === '' && questions.length > 0

  function ask(question: string, suggestion?: number) {
    if (question.trim() === '') {
      field.current?.focus()
      return
    }
    setOpen(false)
    onAsk(question, suggestion)
  }

  function pressKey(event: KeyboardEvent<HTMLInputElement>) {
    // Ignores an Enter that only confirms a word in an input method.
    if (event.key === 'Enter' && !event.nativeEvent.isComposing) {
      event.preventDefault()
      ask(value)
    }
    if (event.key === 'Escape') {
      setOpen(false)
      event.currentTarget.blur()
    }
  }

  function leave({ currentTarget, relatedTarget }: FocusEvent<HTMLDivElement>) {
    if (!currentTarget.contains(relatedTarget)) setOpen(false)
  }

  return (
    <div onBlur={leave} className="relative z-10 print:hidden">
      <div className="flex h-13 items-center gap-3 rounded-14 bg-field pr-2 pl-4 inset-shadow-field transition-shadow duration-micro has-[input:focus]:ring-4 has-[input:focus]:inset-shadow-field-focus has-[input:focus]:ring-blue-tint">
        <AiMark />
        <input
          ref={field}
          value={value}
          aria-label={COPY.field}
          placeholder={placeholder}
          autoComplete="off"
          onFocus={() => setOpen(true)}
          onClick={() => setOpen(true)}
          onChange={(event) => {
            setOpen(true)
            onValueChange(event.target.value)
          }}
          onKeyDown={pressKey}
          className="h-full min-w-0 flex-1 bg-transparent text-15 outline-none placeholder:text-ink-4"
        />
        <Button onClick={() => ask(value)}>
          <Icon name="send" />
          {COPY.ask}
        </Button>
        <span aria-hidden className="h-4 w-px bg-line-2 @max-[860px]/page:hidden" />
        <Button
          variant="toggle"
          title={SUMMARY.hint}
          aria-pressed={summary.open}
          onClick={() => {
            // The summary opens in place of the suggestions.
            setOpen(false)
            summary.onToggle()
          }}
          className="@max-[860px]/page:hidden"
        >
          <Icon name="sparkle" />
          {SUMMARY.action}
        </Button>
      </div>
      {isOpen && <Suggestions questions={questions} asked={asked} onAsk={ask} />}
    </div>
  )
}

const Suggestions = ({
  questions,
  asked,
  onAsk,
}: Pick<AskRowProps, 'questions' | 'asked' | 'onAsk'>) => (
  // Keeps the focus in the field while a suggestion is pressed, so that the list does not close too
  // early.
  // oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions
  <div
    role="group"
    aria-label={COPY.suggested}
    onMouseDown={(event) => event.preventDefault()}
    className="absolute inset-x-0 top-full mt-1.5 animate-pop-in rounded-md bg-pop p-1.5 shadow-pop backdrop-blur-frost"
  >
    {questions.map((question, at) => (
      <button
        key={question}
        type="button"
        aria-current={question === asked || undefined}
        onClick={() => onAsk(question, at)}
        className={cn(
          'flex h-10 w-full items-center gap-3 rounded-sm px-3 text-left text-14 hover:bg-glass-2',
          question === asked && 'bg-glass-2',
        )}
      >
        <Icon name="message" size={16} className="text-ink-3" />
        <span className="min-w-0 flex-1 truncate">{question}</span>
        {question === asked && <span className="text-12 text-ink-3">{COPY.askedLast}</span>}
      </button>
    ))}
  </div>
)
