import { type KeyboardEvent, type RefObject, useEffect, useEffectEvent, useRef } from 'react'
import { useUiStore } from '../../../frame/ui-store.ts'
import { cn } from '../../../lib/cn.ts'
import type { TaskSource } from '../../../work/start/task-source.ts'
import { composeFiles, useComposeStore } from '../compose-store.ts'
import { useDraftsOf } from '../drafts/use-attachment-drafts.ts'
import { useFileDrop } from '../file-drop.ts'
import { FileInput } from '../file-input.tsx'
import { MessageField } from '../message-field.tsx'
import { SendButton } from '../send-button.tsx'
import { sendsMessage } from '../send-keys.ts'
import { canSend } from '../start/start-chat.ts'
import { useStartChat } from '../start/use-start-chat.ts'
import { AttachmentTiles } from './attachment-tiles.tsx'
import { COMPOSE_COPY as COPY } from './compose-copy.ts'
import { ComposeEditStrip } from './compose-edit-strip.tsx'
import { ComposeIdeas } from './compose-ideas.tsx'
import { ComposeTools } from './compose-tools.tsx'
import { ProductSlot } from './product-slot.tsx'
import { takeFiles } from './take-files.ts'
import { TemplateChip } from './template-chip.tsx'

interface ComposeBoxProps {
  /** The page, as product events name it. */
  surface: string
  source?: TaskSource
  /** Files may be dropped anywhere on it. */
  dropArea: RefObject<HTMLElement | null>
}

/** Where a new chat is written. */
export function ComposeBox({ surface, source, dropArea }: ComposeBoxProps) {
  const field = useRef<HTMLTextAreaElement>(null)
  const chooser = useRef<HTMLInputElement>(null)
  const compose = useComposeStore()
  const attachments = useDraftsOf(composeFiles)
  const { send, sending } = useStartChat({ surface, source })
  const over = useFileDrop(dropArea, takeFiles)
  const isReady = !sending && canSend({ ...compose, drafts: attachments.drafts })
  const focusField = () => field.current?.focus()
  const chooseFiles = () => chooser.current?.click()
  useFocusRequests(focusField)

  function onKeyDown(event: KeyboardEvent<HTMLTextAreaElement>) {
    if (event.key === 'Escape') {
      if (compose.edit) compose.stopEditing()
      else event.currentTarget.blur()
    } else if (sendsMessage(event)) {
      event.preventDefault()
      if (isReady && !useUiStore.getState().tourActive) void send()
    }
  }

  return (
    <div className="flex flex-col gap-4">
      <div
        data-slot="compose-box"
        data-over={over ?? undefined}
        className={cn(
          'group flex flex-col gap-3 rounded-xl bg-bg-4 p-4 shadow-pop transition-shadow duration-micro [--surface:var(--color-bg-4)]',
          'has-[textarea:focus]:ring-4 has-[textarea:focus]:inset-shadow-field-focus has-[textarea:focus]:ring-blue-tint',
          'data-[over=area]:ring-4 data-[over=area]:inset-shadow-field-focus data-[over=area]:ring-blue-tint',
        )}
      >
        <ComposeEditStrip disabled={sending} onCancelled={focusField} />
        <TemplateChip disabled={sending} onRemoved={focusField} />
        <AttachmentTiles
          attachments={attachments}
          disabled={sending}
          fieldRef={field}
          slot={
            <ProductSlot
              disabled={sending}
              onPhoto={chooseFiles}
              onProduct={(product) => {
                attachments.addProduct(product)
                focusField()
              }}
            />
          }
        />
        <MessageField
          ref={field}
          value={compose.words}
          aria-label={COPY.label}
          placeholder={COPY.placeholder}
          onWords={compose.write}
          onFiles={takeFiles}
          onKeyDown={onKeyDown}
          className="max-h-48 min-h-18 w-full px-1 text-16"
        />
        <div className="flex items-center gap-1">
          <ComposeTools disabled={sending} onChooseFiles={chooseFiles} onAdded={focusField} />
          <span className="ml-auto truncate pr-3 pl-2 text-12 text-ink-3 max-[760px]:invisible">
            {COPY.promise}
          </span>
          <SendButton
            label={COPY.send}
            ready={isReady}
            sending={sending}
            onClick={() => void send()}
          />
        </div>
        <FileInput ref={chooser} onFiles={takeFiles} />
      </div>
      <ComposeIdeas
        disabled={sending}
        onPick={(text) => {
          compose.takeIdea(text)
          focusField()
        }}
      />
    </div>
  )
}

/** Other parts of the page may ask the operator to write. */
function useFocusRequests(onRequest: () => void) {
  const focusField = useEffectEvent(onRequest)
  useEffect(
    () =>
      useComposeStore.subscribe((now, before) => {
        if (now.focusRequest !== before.focusRequest) focusField()
      }),
    [],
  )
}
