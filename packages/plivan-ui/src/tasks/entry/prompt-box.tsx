import { useRef } from 'react'
import type { CreativeProduct } from '../../brands/entry/creative-product.ts'
import { cn } from '../../lib/cn.ts'
import { attachFiles } from '../compose/box/attach-files.ts'
import { COMPOSE_COPY as COPY } from '../compose/box/compose-copy.ts'
import { ComposeEditStrip } from '../compose/box/compose-edit-strip.tsx'
import { ComposeIdeas } from '../compose/box/compose-ideas.tsx'
import { LinkButton } from '../compose/box/link-button.tsx'
import { PricePromise } from '../compose/box/price-promise.tsx'
import { type MessageBoxProps, useMessageBox } from '../compose/box/use-message-box.ts'
import { DraftProblems } from '../compose/drafts/draft-problems.tsx'
import {
  isProductDraft,
  productSlugOf,
  productUploadSource,
} from '../compose/drafts/draft-source.ts'
import { MessageField } from '../compose/message-field.tsx'
import { AddMenu } from '../compose/prompt/add-menu.tsx'
import { PromptThumbs } from '../compose/prompt/prompt-thumbs.tsx'
import { SendButton } from '../compose/send-button.tsx'
import { ProjectChip } from '../projects/project-chip.tsx'
import { fillRequest } from './recreate-template.ts'

interface PromptBoxProps extends MessageBoxProps {
  /** Whether to suggest texts to start with. */
  ideas?: boolean
  className?: string
}

/** The compact message box for a new chat on Home, with everything in one row. */
export function PromptBox({ ideas = false, className, ...props }: PromptBoxProps) {
  const field = useRef<HTMLTextAreaElement>(null)
  const box = useMessageBox(props, field)
  const { compose, attachments, send, sending, isFilling, isReady, over, focusField, onKeyDown } =
    box

  function chooseProduct(product: CreativeProduct) {
    // A photo that the operator attached stays, as a photo of this product. A photo from an earlier
    // ready-made request is replaced, because it shows another product.
    const before = attachments.drafts.find(
      (draft) =>
        isProductDraft(draft) &&
        (draft.source !== productUploadSource() || draft.status === 'error'),
    )
    if (before) attachments.remove(before.key)
    attachments.addProduct(product)
    focusField()
  }

  return (
    <div className={cn('flex flex-col gap-4', className)}>
      <div
        data-slot="prompt-box"
        data-over={over ?? undefined}
        className={cn(
          'group flex flex-col gap-2 rounded-xl bg-bg-4/85 p-3 shadow-pop transition-shadow duration-micro [--surface:var(--color-bg-4)]',
          'has-[textarea:focus]:ring-4 has-[textarea:focus]:inset-shadow-field-focus has-[textarea:focus]:ring-blue-tint',
          'data-over:ring-4 data-over:inset-shadow-field-focus data-over:ring-blue-tint',
        )}
      >
        <ComposeEditStrip disabled={sending} onCancelled={focusField} />
        <div className="flex items-start gap-2">
          <AddMenu
            disabled={sending}
            attached={attachments.drafts.flatMap((draft) => productSlugOf(draft) ?? [])}
            onProduct={chooseProduct}
          />
          <PromptThumbs attachments={attachments} disabled={sending} onRemoved={focusField} />
          <MessageField
            ref={field}
            value={compose.words}
            aria-label={COPY.label}
            placeholder={COPY.placeholder}
            onWords={compose.write}
            onFiles={attachFiles}
            onKeyDown={onKeyDown}
            className="max-h-43 min-h-16 flex-1 px-2 py-1.5 text-14"
          />
        </div>
        <DraftProblems drafts={attachments.drafts} />
        <div className="-ml-2 flex items-center">
          <LinkButton
            disabled={sending}
            onLink={(url) => {
              void attachments.attachReference(url)
              focusField()
            }}
          />
          <ProjectChip disabled={sending} onChosen={focusField} />
          <PricePromise />
          <SendButton
            label={COPY.send}
            ready={isReady}
            sending={sending || isFilling}
            onClick={() => void send()}
          />
        </div>
      </div>
      {ideas && (
        <ComposeIdeas
          disabled={sending}
          onPick={(text) => {
            fillRequest(text)
            focusField()
          }}
        />
      )}
    </div>
  )
}
