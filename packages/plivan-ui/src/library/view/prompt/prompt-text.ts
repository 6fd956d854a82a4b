import { VIEW_COPY } from '../view-copy.ts'
import type { VideoPrompt } from './video-prompt-of.ts'

const COPY = VIEW_COPY.prompt

/** A prompt as plain text, for the clipboard. */
export const promptText = ({ words, change, plan, script, person }: VideoPrompt) =>
  [
    words,
    change && `${COPY.change}:\n${change}`,
    plan && `${COPY.plan}:\n${plan}`,
    script && `${COPY.says(person)}:\n${COPY.quoted(script)}`,
  ]
    .filter(Boolean)
    .join('\n\n')
