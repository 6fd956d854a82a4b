import type { Message } from '@plivan/contract/records/message.ts'
import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { type KeyboardEvent, type MouseEvent, type ReactNode, useRef, useState } from 'react'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { charactersLeft } from '../../../kit/fields/characters-left.ts'
import { guardKeys } from '../../../kit/layers/press-guard.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { cn } from '../../../lib/cn.ts'
import { typedSince } from '../../../lib/typed-since.ts'
import { NOTE_MAX } from '../../model/constants.ts'
import { latestSaid } from '../../model/messages/message-kinds.ts'
import { unclearAnswer } from '../../model/questions/unclear-answer.ts'
import type { LockReason } from '../../model/status/lock-reason.ts'
import type { WordsSubject } from '../../parts/thread-parts.ts'
import { isComposing, isControl } from '../../questions/key-rules.ts'
import { COMPOSER_COPY } from '../composer-copy.ts'
import { messageFiles } from '../drafts/kept-drafts.ts'
import { useDraftsOf } from '../drafts/use-drafts-of.ts'
import { warnOfMissingFile } from '../drafts/warn-of-missing-file.ts'
import { EditStrip } from '../edit-strip.tsx'
import { useFileDrop } from '../file-drop.ts'
import { FileInput } from '../file-input.tsx'
import { MessageField } from '../message-field.tsx'
import { SendButton } from '../send-button.tsx'
import { sendsMessage } from '../send-keys.ts'
import { FOLLOWUP_COPY as COPY } from './followup-copy.ts'
import { FollowupFiles } from './followup-files.tsx'
import {
  followupWordsNow,
  messageUnderWay,
  useFollowupWords,
  writeFollowup,
} from './followup-words.ts'
import { QuickReplies } from './quick-replies.tsx'
import { useToastLift } from './toast-lift.ts'
import { useTypeAnywhere, focusFieldIn } from './type-anywhere.ts'

interface FollowupComposerProps {
  ticket: Pick<Ticket, 'id'>
  /** Whether the text answers the agent's question. */
  mode: 'answer' | 'message'
  lock: LockReason | null
  question: Message | null
  /** How many options are chosen on the question's card. */
  selectedCount: number
  /** Called when a digit that picked an option turns out to begin a typed answer. */
  onNumber?: (() => void) | undefined
  sending: boolean
  placeholder?: string | undefined
  /** Shown above the field in the same box, such as the approval of a plan. */
  head?: ReactNode
  /** The result that the message asks to change. */
  edit?: Omit<WordsSubject, 'placeholder'> | undefined
  /** Receives files for what is asked above the field. Without it, files go with the message. */
  onFiles?: ((files: File[]) => void) | undefined
  /** Resolves to whether the message was accepted. */
  onSubmit: (written: { text: string; attachmentIds: string[] }) => Promise<boolean>
}

/** Pressing the box outside its controls focuses the field. */
function writeHere(event: MouseEvent<HTMLElement>) {
  if (isControl(event.target)) return
  event.preventDefault()
  focusFieldIn(event.currentTarget)
}

/** The message box at the bottom of a chat. */
export function FollowupComposer({
  ticket,
  mode,
  lock,
  question,
  selectedCount,
  onNumber,
  sending,
  placeholder,
  head,
  edit,
  onFiles,
  onSubmit,
}: FollowupComposerProps) {
  const box = useRef<HTMLDivElement>(null)
  const chooser = useRef<HTMLInputElement>(null)
  const words = useFollowupWords(ticket.id)
  const files = useDraftsOf(messageFiles(ticket.id))
  /** The text that was held back once because it hardly looks like an answer. */
  const [hinted, setHinted] = useState<string | null>(null)
  /**
   * The question that was open when the operator began to write. Undefined for text that existed on
   * mount.
   */
  const [begunFor, setBegunFor] = useState(words.trim() ? undefined : question?.id)
  const text = words.trim()
  const isLocked = lock !== null
  const isUploading = files.uploading || files.attaching
  const choices = edit?.choices
  const hasContent =
    text !== '' ||
    choices?.picked !== undefined ||
    (mode === 'answer' && files.uploadIds().length > 0)
  const canSend = !isLocked && !sending && !isUploading && hasContent
  const needsWords = mode === 'message' && !edit && files.drafts.length > 0
  const hint = needsWords ? COPY.withFiles : (placeholder ?? COPY[mode])

  const takeFiles = (taken: File[]) => {
    if (isLocked) return
    if (onFiles) onFiles(taken)
    else files.enqueue(taken)
  }
  const over = useFileDrop(box, takeFiles, ({ url, name }) => {
    if (!isLocked) void files.attachReference(url, { name, role: 'reference' })
  })
  useToastLift(box)
  useTypeAnywhere(box, mode, (number) => {
    if (isLocked || !onNumber) return
    onNumber()
    write(words + number)
  })

  function write(typed: string) {
    if (text === '') setBegunFor(question?.id)
    writeFollowup(ticket.id, typed)
  }

  async function send() {
    if (isLocked || sending) return
    if (warnOfMissingFile(edit?.keepsFiles ? [] : files.drafts) || !canSend) return
    const isAnswer = mode === 'answer' && selectedCount === 0 && !edit
    const isForOther = text !== '' && question?.id !== begunFor
    const isUnclear = isForOther || unclearAnswer(text, question?.question ?? null)
    if (isAnswer && text !== hinted && isUnclear) {
      setHinted(text)
      setBegunFor(question?.id)
      return
    }
    const sent = files.drafts.map(({ key }) => key)
    const { messages = [] } = usePlivan.getState().snapshots[ticket.id] ?? {}
    messageUnderWay.write({ ticketId: ticket.id, text, after: latestSaid(messages)?.id })
    const isSent = await onSubmit({ text, attachmentIds: files.uploadIds() })
    messageUnderWay.write(null)
    if (!isSent) return
    // Keeps text and files that were added while the message was being sent.
    writeFollowup(ticket.id, typedSince(words, followupWordsNow(ticket.id)))
    if (!edit?.keepsFiles) files.remove(...sent)
    setHinted(null)
  }

  /**
   * Focuses the field, so that the next Enter sends the choice. On the button, Enter would undo it.
   */
  function pick(id: string | undefined) {
    choices?.onPick(id)
    if (box.current) focusFieldIn(box.current)
    guardKeys()
  }

  function onKeyDown(event: KeyboardEvent) {
    if (isComposing(event.nativeEvent)) return
    if (event.key === 'Escape' && edit) {
      event.stopPropagation()
      edit.onCancel()
    } else if (sendsMessage(event)) {
      event.preventDefault()
      void send()
    }
  }

  return (
    <div
      ref={box}
      data-slot="followup-composer"
      className={cn(
        'group/composer rounded-lg bg-bg-4 shadow-pop transition-shadow duration-micro [--surface:var(--color-bg-4)]',
        'has-[textarea:focus]:inset-shadow-field-focus',
        over && !isLocked && 'ring-4 inset-shadow-field-focus ring-blue-tint',
      )}
    >
      {head}
      {/* The head may render nothing, and then there must be no line below it. */}
      <div
        role="presentation"
        className="flex cursor-text flex-col gap-2 p-2 pl-4 not-first:shadow-hairline-t"
        onMouseDown={writeHere}
      >
        {edit && <EditStrip quoted={edit.quoted} disabled={sending} onCancel={edit.onCancel} />}
        {choices && <QuickReplies {...choices} onPick={pick} disabled={sending} />}
        <FollowupFiles drafts={files.drafts} disabled={sending} onRemove={files.remove} />
        <div className="flex items-end gap-1">
          <MessageField
            rows={1}
            value={words}
            // The operator may be in the middle of a word when the box is locked.
            readOnly={isLocked && words === ''}
            aria-label={COPY.label}
            placeholder={lock ? COPY.locked[lock] : hint}
            onWords={write}
            onFiles={takeFiles}
            onKeyDown={onKeyDown}
            className="max-h-40 flex-1 py-2 text-14"
          />
          <Button
            type="button"
            variant="ghost"
            size="icon-round"
            aria-label={COMPOSER_COPY.addFiles}
            title={COMPOSER_COPY.addFiles}
            disabled={isLocked || sending}
            onClick={() => chooser.current?.click()}
          >
            <Icon name="plus" />
          </Button>
          <SendButton
            label={COPY.send}
            ready={canSend}
            sending={sending}
            onClick={() => void send()}
          />
        </div>
        {edit && charactersLeft(words, NOTE_MAX) && (
          <output className="pb-1 text-12 text-ink-3">{charactersLeft(words, NOTE_MAX)}</output>
        )}
        {/* Says why the box is locked when typed text hides the placeholder. */}
        {lock && words && <output className="pb-1 text-12 text-ink-3">{COPY.locked[lock]}</output>}
        {hinted !== null && hinted === text && (
          <output className="pb-1 text-12 text-amber-text">{COPY.unclear}</output>
        )}
      </div>
      <FileInput ref={chooser} onFiles={takeFiles} />
    </div>
  )
}
