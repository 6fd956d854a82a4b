import type { QuestionItem } from '@plivan/contract/records/message.ts'
import { UploadZone } from '../../kit/fields/upload-zone.tsx'
import { FileRow, type FileRowState } from '../../kit/layout/file-row.tsx'
import { formatBytes } from '../../lib/format-size.ts'
import {
  type AttachmentDraft,
  isUnderWay,
  mediaAddress,
} from '../compose/drafts/attachment-draft.ts'
import { acceptOf } from '../model/questions/step-files.ts'
import { STEP_FILE_COPY as COPY, zoneCopy } from './attach-copy.ts'
import type { Stepper } from './stepper.ts'

interface AttachStepProps {
  item: QuestionItem
  stepper: Stepper
  locked: boolean
}

/** Lets the operator choose the one file that a step asks for. */
export function AttachStep({ item, stepper, locked }: AttachStepProps) {
  const { files, draft, badFile, addFiles, removeFile } = stepper
  const [file] = files
  if (file || draft.uploadIds.length > 0) {
    return <StepFileRow file={file} locked={locked} onRemove={removeFile} />
  }
  const accept = acceptOf(item)
  const { title, hint, refusal } = zoneCopy(accept)
  return (
    <UploadZone
      data-drop="step"
      title={title}
      hint={hint}
      refusal={badFile && refusal}
      accept={accept === 'any' ? undefined : `${accept}/*`}
      disabled={locked}
      onFiles={addFiles}
    />
  )
}

interface StepFileRowProps {
  /** Absent for a file that was added before the chat was closed. */
  file: AttachmentDraft | undefined
  locked: boolean
  onRemove: () => void
}

function StepFileRow({ file, locked, onRemove }: StepFileRowProps) {
  const kind = file?.kind
  return (
    <ul className="rounded-md bg-glass-1 px-3">
      <FileRow
        name={file?.name ?? COPY.added}
        media={kind === 'image' || kind === 'video' ? kind : 'file'}
        picture={file && kind === 'image' ? mediaAddress(file) : null}
        state={stateOf(file)}
        line={lineOf(file)}
        onRemove={locked ? undefined : onRemove}
      />
    </ul>
  )
}

function stateOf(file: AttachmentDraft | undefined): FileRowState {
  if (file?.status === 'error') return { phase: 'failed' }
  return { phase: file && isUnderWay(file) ? 'saving' : 'done' }
}

function lineOf(file: AttachmentDraft | undefined) {
  if (!file) return null
  const status = isUnderWay(file) ? COPY.uploading(file.progress) : file.error
  return [formatBytes(file.file?.size), status].filter(Boolean).join(' · ')
}
