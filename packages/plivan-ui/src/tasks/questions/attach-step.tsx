import type { QuestionItem } from '@plivan/contract/records/message.ts'
import { UploadZone } from '../../kit/fields/upload-zone.tsx'
import { acceptOf } from '../model/questions/step-files.ts'
import { zoneCopy } from './attach-copy.ts'
import { StepFileRow } from './step-file-row.tsx'
import type { Stepper } from './stepper.ts'

interface AttachStepProps {
  item: QuestionItem
  stepper: Stepper
  locked: boolean
}

/** Takes the one file that a step asks for. */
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
      title={title}
      hint={hint}
      refusal={badFile && refusal}
      accept={accept === 'any' ? undefined : `${accept}/*`}
      disabled={locked}
      onFiles={addFiles}
    />
  )
}
