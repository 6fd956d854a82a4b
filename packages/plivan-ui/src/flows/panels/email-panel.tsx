import { ASSISTANT_REQUESTS } from '@plivan/contract/questions.ts'
import { useRef, useState } from 'react'
import { api } from '../../core/api/api.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { Segmented } from '../../kit/fields/segmented.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { Panel } from '../canvas/parts.tsx'
import { notifyResult } from '../notify.tsx'
import { draftOfAnswer } from '../records/messages.ts'
import type { PageFlow, StepOf } from '../records/page-flow.ts'
import { delayOf } from '../records/wait-words.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { EmailEditor, type EmailWords, typedOf } from './email-editor.tsx'
import { LetterPaper } from './letter-paper.tsx'
import { useOpenWords } from './open-words.ts'
import { useTestSend } from './use-test-send.ts'

const COPY = RETARGETING_COPY.side.email

interface EmailPanelProps {
  flow: PageFlow
  step: StepOf<'email'>
  index: number
}

/** The email as recipients see it, with the controls for editing it. */
export function EmailPanel({ flow, step, index }: EmailPanelProps) {
  const { sendTest } = useTestSend(flow)
  const { draft, writing, rewrite, forget } = useRewrite(step)
  const [shown, setShown] = useState<'yours' | 'rewritten'>('rewritten')
  const { typed, type, close: closeEditor, save } = useOpenWords(flow, index, step)
  const edit = (words: EmailWords) => type(typedOf(words))
  const letter = draft && shown === 'rewritten' ? draft : step

  async function saveWords() {
    const result = await save()
    notifyResult(result, 'flow_email')
    if (result.ok || result.why === 'nothing') forget()
  }

  if (typed) {
    return (
      <Panel title={COPY.title} badge={timingOf(flow, index)} kind="email">
        <EmailEditor typed={typed} onChange={type} onSave={saveWords} onCancel={closeEditor} />
      </Panel>
    )
  }
  const takes = draft && shown === 'rewritten'
  return (
    <Panel
      title={COPY.title}
      badge={timingOf(flow, index)}
      kind="email"
      footer={
        takes ? (
          <>
            <Button variant="primary" size="lg" onClick={() => edit(draft)}>
              {COPY.take}
            </Button>
            <p className="text-center text-12 text-ink-3">{COPY.takeNote}</p>
          </>
        ) : (
          <div className="flex gap-2 *:flex-1 *:px-2">
            <Button onClick={() => edit(step)}>
              <Icon name="edit" />
              {COPY.edit}
            </Button>
            {!draft && (
              <Button variant="ai" disabled={writing} onClick={() => void rewrite()}>
                <LoadingButton isLoading={writing} loadingText={COPY.rewriting}>
                  <Icon name="sparkle" />
                  {COPY.rewrite}
                </LoadingButton>
              </Button>
            )}
            <Button onClick={() => sendTest(index)}>
              <Icon name="send" />
              {COPY.sendTest}
            </Button>
          </div>
        )
      }
    >
      {draft && (
        <div className="flex shrink-0 items-center gap-1.5">
          <Segmented
            value={shown}
            onValueChange={(value) => setShown(value === 'yours' ? value : 'rewritten')}
            aria-label={COPY.title}
            className="flex-1 *:flex-1"
            options={[
              { value: 'yours', label: COPY.yours },
              { value: 'rewritten', label: COPY.rewritten, icon: <Icon name="sparkle" /> },
            ]}
          />
          <Button
            variant="ghost"
            size="icon-sm"
            title={COPY.again}
            aria-label={COPY.again}
            disabled={writing}
            onClick={() => {
              setShown('rewritten')
              void rewrite()
            }}
          >
            <Icon name="refresh" className={cn(writing && 'animate-spin')} />
          </Button>
        </div>
      )}
      <LetterPaper {...letter} art={step.art} />
    </Panel>
  )
}

/** Lets the assistant rewrite the email. The stored email does not change. */
function useRewrite({ title, body, cta }: StepOf<'email'>) {
  const isRunning = useRef(false)
  const [writing, setWriting] = useState(false)
  const [draft, setDraft] = useState<EmailWords>()

  async function rewrite() {
    if (isRunning.current) return
    isRunning.current = true
    setWriting(true)
    try {
      const message = ASSISTANT_REQUESTS.otherEmail(title, body.join('\n\n'), cta)
      const { text } = await api.assistant.ask({ message })
      const written = draftOfAnswer(text)
      if (written.body.length === 0) toast.error(COPY.rewriteFailed, { source: 'flow_rewrite' })
      else setDraft({ title: written.title ?? title, body: written.body, cta })
    } catch (error) {
      toast.error(errorMessage(error, COPY.rewriteFailed), { source: 'flow_rewrite', error })
    } finally {
      isRunning.current = false
      setWriting(false)
    }
  }

  return { draft, writing, rewrite, forget: () => setDraft(undefined) }
}

/** "After 1 hour" if the previous step is a wait, or else undefined. */
function timingOf({ steps }: PageFlow, index: number) {
  const before = steps[index - 1]
  return before?.t === 'wait' ? `After ${delayOf(before)}` : undefined
}
