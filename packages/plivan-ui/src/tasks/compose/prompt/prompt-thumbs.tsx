import { NEW_TASK_COPY } from '../../../kit/copy/new-task-copy.ts'
import { useComposeStore } from '../../entry/compose-store.ts'
import { stopRecreating } from '../../entry/recreate-template.ts'
import { COMPOSE_COPY } from '../box/compose-copy.ts'
import { hasTile, isProductDraft } from '../drafts/draft-source.ts'
import type { DraftsHandle } from '../drafts/use-drafts-of.ts'
import { FileThumb } from './file-thumb.tsx'
import { Thumb } from './thumb.tsx'

const COPY = COMPOSE_COPY.template

interface PromptThumbsProps {
  attachments: DraftsHandle
  disabled: boolean
  /** Called when a removed item may have had the focus. */
  onRemoved: () => void
}

/** The product, the example to follow and the files of a new chat. */
export function PromptThumbs({ attachments, disabled, onRemoved }: PromptThumbsProps) {
  const template = useComposeStore((state) => state.template)
  const { drafts, remove, setAnswer, setAnswerText } = attachments
  const product = drafts.find(isProductDraft)
  const files = drafts.filter((draft) => draft !== product && hasTile(draft))
  if (drafts.length === 0 && !template) return null
  return (
    <ul
      aria-label={NEW_TASK_COPY.attachments}
      // Two thumbnails always fit; more of them scroll, so that the text keeps half of the row.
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

interface ExamplePictureProps {
  title: string
  poster: string | null | undefined
  disabled: boolean
  onRemove: () => void
}

/** The ad that the new chat remakes. */
const ExamplePicture = ({ title, poster, disabled, onRemove }: ExamplePictureProps) => (
  <Thumb
    title={title}
    removeLabel={COPY.removeExample}
    disabled={disabled}
    onRemove={onRemove}
    className="[&>[data-remove]]:opacity-100"
  >
    {poster && <img src={poster} alt="" className="size-full rounded-md object-cover" />}
    <span className="absolute inset-x-0 bottom-0 rounded-b-md bg-linear-to-t from-black/75 to-transparent pt-3 pb-1 text-center text-11 font-medium text-white">
      {COPY.example}
    </span>
  </Thumb>
)
