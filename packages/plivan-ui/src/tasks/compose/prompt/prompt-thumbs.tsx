import { useComposeStore } from '../../entry/compose-store.ts'
import { stopRecreating } from '../../entry/recreate-template.ts'
import { COMPOSER_COPY } from '../composer-copy.ts'
import { isProductDraft } from '../drafts/draft-source.ts'
import type { DraftsHandle } from '../drafts/use-drafts-of.ts'
import { ExamplePicture } from './example-picture.tsx'
import { FileThumb } from './file-thumb.tsx'

interface PromptThumbsProps {
  attachments: DraftsHandle
  disabled: boolean
  /** Something was removed that may have had the focus. */
  onRemoved: () => void
}

/** The product, the example to follow and the files of a new chat. */
export function PromptThumbs({ attachments, disabled, onRemoved }: PromptThumbsProps) {
  const template = useComposeStore((state) => state.template)
  const { drafts, remove, setAnswer, setAnswerText } = attachments
  const product = drafts.find(isProductDraft)
  const files = drafts.filter((draft) => draft !== product)
  if (drafts.length === 0 && !template) return null
  return (
    <ul
      aria-label={COMPOSER_COPY.attachments}
      // Two thumbnails always fit; more of them scroll, so that the words keep half of the row.
      className="-m-1 flex max-w-[max(50%,144px)] shrink-0 [scrollbar-width:none] gap-2 overflow-x-auto p-1"
    >
      {template && (
        <li>
          <ExamplePicture
            title={template.name}
            poster={template.poster}
            disabled={disabled}
            onRemove={() => {
              stopRecreating()
              onRemoved()
            }}
          />
        </li>
      )}
      {[...(product ? [product] : []), ...files].map((draft) => (
        <FileThumb
          key={draft.key}
          draft={draft}
          isProduct={draft === product}
          disabled={disabled}
          onRemove={() => {
            remove(draft.key)
            onRemoved()
          }}
          onRole={(role) => setAnswer(draft.key, role)}
          onRoleText={(text) => setAnswerText(draft.key, text)}
        />
      ))}
    </ul>
  )
}
