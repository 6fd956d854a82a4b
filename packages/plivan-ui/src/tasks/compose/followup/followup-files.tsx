import { NEW_TASK_COPY } from '../../../kit/copy/new-task-copy.ts'
import { Chip, Chips } from '../../../kit/fields/chip.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { Spinner } from '../../../kit/progress/spinner.tsx'
import { attachmentIcon } from '../../model/messages/attachments.ts'
import { COMPOSER_COPY as COPY } from '../composer-copy.ts'
import { type AttachmentDraft, isUnderWay } from '../drafts/attachment-draft.ts'
import { DraftProblems } from '../drafts/draft-problems.tsx'

interface FollowupFilesProps {
  drafts: readonly AttachmentDraft[]
  disabled: boolean
  onRemove: (key: string) => void
}

/** The files that go with a message. */
export function FollowupFiles({ drafts, disabled, onRemove }: FollowupFilesProps) {
  if (drafts.length === 0) return null
  return (
    <>
      <Chips role="list" aria-label={NEW_TASK_COPY.attachments} className="pt-1">
        {drafts.map((draft) => (
          <Chip
            key={draft.key}
            role="listitem"
            title={draft.error ?? draft.name}
            icon={<DraftIcon draft={draft} />}
            disabled={disabled}
            removeLabel={COPY.remove(draft.name)}
            onRemove={() => onRemove(draft.key)}
            className="max-w-64"
          >
            {draft.name}
          </Chip>
        ))}
      </Chips>
      <DraftProblems drafts={drafts} />
    </>
  )
}

function DraftIcon({ draft }: { draft: AttachmentDraft }) {
  if (isUnderWay(draft)) return <Spinner size="sm" />
  return draft.status === 'error' ? (
    <Icon name="alert" className="text-red-text" />
  ) : (
    <Icon name={attachmentIcon(draft.kind, draft.upload?.url)} />
  )
}
