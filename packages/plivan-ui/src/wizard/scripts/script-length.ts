import { type CreativeDraft, type DraftScript } from '../plan/draft.ts'
import { lengthSeconds, spokenSeconds } from '../plan/options.ts'

type Lines = Pick<DraftScript, 'hook' | 'body' | 'cta'>

/** A script needs an opening and a middle. The last line may be missing. */
export const hasLines = ({ hook, body }: Lines) => Boolean(hook.trim() && body.trim())

export const fitsLength = ({ hook, body, cta }: Lines, { length }: Pick<CreativeDraft, 'length'>) =>
  spokenSeconds([hook, body, cta].join(' ')) <= lengthSeconds(length)
