import type { SupportConversation, SupportMessage } from '@plivan/contract/records/support.ts'
import { SUPPORT_TEXT_MAX } from '@plivan/contract/records/support.ts'
import { useEffect, useLayoutEffect, useRef, useState } from 'react'
import { z } from 'zod'
import { planName } from '../../account/entry/plan-catalogue.ts'
import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { isAbortError } from '../../core/errors/abort.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { createUnsent } from '../../core/storage/unsent.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { focusFieldEnd } from '../../kit/fields/focus-field-end.ts'
import { NoteComposer } from '../../kit/fields/note-composer.tsx'
import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import { useServerNow } from '../../kit/watch/now.ts'
import { clockTime } from '../../lib/format-time.ts'
import { typedSince } from '../../lib/typed-since.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { PanelHead } from './panel-head.tsx'
import { SUPPORT_COPY } from './support-copy.ts'
import { isFromTeam } from './support-list.ts'
import { markRead, replyToSupport } from './support-store.ts'
import { supportContextLine, supportDay } from './support-words.ts'

const COPY = SUPPORT_COPY.thread

/** One conversation with our team. Opening it marks it as read. */
export function SupportThread({ conversation }: { conversation: SupportConversation }) {
  const { id, title, unread, messages } = conversation
  const now = useServerNow()
  const list = useRef<HTMLDivElement>(null)
  useEffect(() => {
    if (unread) void markRead(id)
  }, [id, unread])
  useLayoutEffect(() => {
    list.current?.scrollTo(0, list.current.scrollHeight)
  }, [messages.length])

  const days = messages.map(({ createdAt }) => supportDay(createdAt, now))
  return (
    <>
      <PanelHead title={title} sub={supportContextLine(conversation, planName)} leadsBack />
      <div ref={list} className="flex min-h-0 flex-1 flex-col gap-3 overflow-y-auto px-4 py-3.5">
        {messages.map((message, at) => (
          <div key={at} className="flex flex-col gap-3">
            {days[at] !== days[at - 1] && (
              <p className="text-center text-12 text-ink-3">{days[at]}</p>
            )}
            <Bubble message={message} />
          </div>
        ))}
      </div>
      <Reply id={id} />
    </>
  )
}

function Bubble({ message }: { message: SupportMessage }) {
  const { text, createdAt, authorName } = message
  const words = 'rounded-lg px-3.5 py-2 text-14 wrap-anywhere whitespace-pre-wrap'
  if (!isFromTeam(message)) {
    return (
      <div className="max-w-[88%] self-end">
        <p dir="auto" className={`${words} rounded-br-xs bg-accent text-white`}>
          {text}
        </p>
        <p className="mt-1 pr-1 text-right text-11 text-ink-3">{clockTime(createdAt)}</p>
      </div>
    )
  }
  const name = authorName || SUPPORT_COPY.messages.team
  return (
    <div className="flex max-w-[88%] items-start gap-2 self-start">
      <span
        aria-hidden
        className="grid size-7 shrink-0 place-items-center rounded-pill bg-glass-3 text-12 font-semibold"
      >
        {Array.from(name)[0]?.toUpperCase()}
      </span>
      <div className="min-w-0">
        <p dir="auto" className={`${words} rounded-tl-xs bg-glass-2`}>
          {text}
        </p>
        <p className="mt-1 pl-1 text-11 text-ink-3">
          {COPY.answeredBy(name, clockTime(createdAt))}
        </p>
      </div>
    </div>
  )
}

/** Unsent replies by conversation id. They are kept while the conversation is closed. */
const useUnsentReply = createUnsent('', { name: 'support-replies', schema: z.string() })
const replies = createOneAtATime()

function Reply({ id }: { id: string }) {
  const field = useRef<HTMLTextAreaElement>(null)
  useEffect(() => focusFieldEnd(field.current), [])
  const [text, changeText] = useUnsentReply(id)
  const sending = replies.useIsRunning(id)
  const isShown = useMountedRef()
  const [failure, setFailure] = useState<string | null>(null)
  const write = (words: string) => {
    changeText(() => words)
    setFailure(null)
  }

  async function send() {
    setFailure(null)
    try {
      await replyToSupport(id, text.trim())
      // Text that was typed while the reply was being sent stays for the next one.
      changeText((now) => typedSince(text, now))
    } catch (error) {
      if (!isShown.current) showFailure(error, 'support_reply')
      else if (!isAbortError(error)) setFailure(errorMessage(error, SUPPORT_COPY.compose.failed))
    }
  }

  return (
    <div className="shrink-0 px-3 pb-3">
      <NoteComposer
        ref={field}
        aria-label={COPY.reply}
        placeholder={COPY.reply}
        hint={COPY.answerSoon}
        value={text}
        maxLength={SUPPORT_TEXT_MAX}
        onValueChange={write}
        onSend={() => void replies.run(id, send)}
        onLeave={() => useUiStore.getState().closeSupport()}
        sending={sending}
        readOnly={false}
        failure={failure}
      />
    </div>
  )
}
