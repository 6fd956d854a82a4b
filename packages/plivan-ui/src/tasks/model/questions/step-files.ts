import type { QuestionItem } from '@plivan/contract/records/message.ts'
import type { Upload } from '@plivan/contract/records/upload.ts'

/** The fields of an attachment draft that a question reads. */
export interface StepFile {
  key: string
  status: 'queued' | 'uploading' | 'done' | 'error'
  /** In percent; 0 while it is not known. */
  progress: number
  upload?: Upload | null | undefined
  source?: string | null | undefined
}

type Step = Pick<QuestionItem, 'id' | 'accept'>

/** The files that an "attach" step accepts: the first part of a media type, or "any". */
export const acceptOf = ({ accept }: Pick<Step, 'accept'>) => accept || 'any'

/** The `source` of the files that were chosen for one step. */
export const fileSource = (messageId: string, { id }: Step) => `question:${messageId}:${id}`

export const zoneFiles = <File extends StepFile>(
  files: readonly File[],
  messageId: string,
  step: Step,
) => files.filter(({ source }) => source === fileSource(messageId, step))

/** Whether the file belongs to the answer as a whole, not to one of its steps. */
export const isExtraFile = ({ source }: Pick<StepFile, 'source'>) => !source

export const doneFileIds = (files: readonly StepFile[]) =>
  files.flatMap(({ status, upload }) => (status === 'done' && upload ? upload.id : []))

export function fileFits(step: Step, { type }: Pick<File, 'type'>) {
  const accept = acceptOf(step)
  return accept === 'any' || type.startsWith(`${accept}/`)
}
