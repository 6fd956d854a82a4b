import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useId, useRef, useState } from 'react'
import { track } from '../../core/analytics/track.ts'
import { useEnterpriseModules } from '../../frame/use-face.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Checkbox } from '../../kit/fields/checkbox.tsx'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '../../kit/layers/dialog.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { libraryTextOffer } from '../editing/text-offer.ts'
import { UPLOAD_COPY } from './upload-copy.ts'

const COPY = UPLOAD_COPY.question

type Choice = 'with_text_version' | 'without' | 'add_text'

interface LibraryUploadQuestionProps {
  item: LibraryItem
  /** The item's existing text versions. */
  versions: readonly LibraryItem[]
  onAnswer: (choice: Choice, target: LibraryItem, dontAsk: boolean) => void
  onClose: () => void
}

/** Asks whether a video should get text before it becomes an ad. */
export function LibraryUploadQuestion({
  item,
  versions,
  onAnswer,
  onClose,
}: LibraryUploadQuestionProps) {
  const [ticked, setTicked] = useState(false)
  const company = useEnterpriseModules()
  const takesText = libraryTextOffer(item) !== null
  const main = useRef<HTMLButtonElement>(null)
  const tickId = useId()

  const report = (choice: Choice | 'dismissed') =>
    track('library_upload_question_answered', { choice, dont_ask_again: ticked })
  function answer(choice: Choice, target = item) {
    report(choice)
    onAnswer(choice, target, ticked)
  }
  function dismiss() {
    report('dismissed')
    onClose()
  }

  return (
    <Dialog open onOpenChange={dismiss}>
      <DialogContent
        size="sm"
        onOpenAutoFocus={(event) => {
          event.preventDefault()
          main.current?.focus()
        }}
      >
        <DialogHeader>
          <DialogTitle>{COPY.title}</DialogTitle>
          <DialogDescription>{COPY.sub(item.name)}</DialogDescription>
        </DialogHeader>
        {versions.length > 0 && (
          <section aria-label={COPY.made}>
            <h3 className="mb-1 text-12 font-medium text-ink-3">{COPY.made}</h3>
            <ul>
              {versions.map((version) => (
                <li key={version.id} className="flex h-11 items-center gap-2.5 text-14">
                  <Icon name="type" size={16} className="text-ink-3" />
                  <span className="min-w-0 flex-1 truncate">{version.name}</span>
                  <Button
                    size="sm"
                    aria-label={COPY.uploadVersion(version.name)}
                    onClick={() => answer('with_text_version', version)}
                  >
                    {COPY.upload}
                  </Button>
                </li>
              ))}
            </ul>
          </section>
        )}
        <div className="flex gap-2.5 text-13">
          <Checkbox id={tickId} checked={ticked} onCheckedChange={setTicked} />
          <label htmlFor={tickId}>
            {COPY.dontAsk}
            {company && <span className="block text-12 text-ink-3">{COPY.dontAskHint}</span>}
          </label>
        </div>
        <DialogFooter>
          <Button ref={takesText ? undefined : main} onClick={() => answer('without')}>
            {COPY.without}
          </Button>
          {takesText && (
            <Button ref={main} variant="primary" onClick={() => answer('add_text')}>
              <Icon name="scissors" />
              {COPY.addText}
            </Button>
          )}
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}
