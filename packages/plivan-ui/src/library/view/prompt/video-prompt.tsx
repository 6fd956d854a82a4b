import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useNavigate } from 'react-router'
import { Button } from '../../../kit/buttons/button.tsx'
import { Disclosure } from '../../../kit/layout/disclosure.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { LoadingSpinner } from '../../../kit/progress/spinner.tsx'
import { ClampedText } from '../../../kit/text/clamped-text.tsx'
import { useCopy } from '../../../kit/watch/use-copy.ts'
import { showFailure } from '../../../work/answers/show-result.ts'
import { openGenerateWith } from '../../../work/start/chat-arrival.ts'
import { useLibraryView } from '../../entry/library-view.ts'
import { libraryIsUpload } from '../../items/item-kind.ts'
import { VIEW_COPY } from '../view-copy.ts'
import { promptStartFiles } from './given-files.ts'
import { PromptFiles } from './prompt-files.tsx'
import { promptText } from './prompt-text.ts'
import { ownPromptOf, useVideoPrompt } from './use-video-prompt.ts'
import type { VideoPrompt } from './video-prompt-of.ts'

const COPY = VIEW_COPY.prompt

/** The request that led to a video. The chat is only loaded once the section is opened. */
export const LibraryVideoPrompt = ({ item }: { item: LibraryItem }) =>
  wasAskedFor(item) && (
    <Disclosure icon="message" title={COPY.title}>
      <Prompt item={item} />
    </Disclosure>
  )

/** Whether the item was requested in a chat, unlike uploads and their text versions. */
const wasAskedFor = (item: LibraryItem) =>
  !libraryIsUpload(item) &&
  item.source !== 'upload' &&
  (item.ticketId !== null || promptText(ownPromptOf(item)) !== '')

function Prompt({ item }: { item: LibraryItem }) {
  const { read, retry } = useVideoPrompt(item)
  if (read.state === 'loading') return <LoadingSpinner size="sm" label={COPY.loading} />
  if (read.state === 'failed') {
    return (
      <p role="alert" className="text-ink-3">
        {COPY.failed}{' '}
        <Button variant="link" onClick={retry}>
          {VIEW_COPY.retry}
        </Button>
      </p>
    )
  }
  const { prompt } = read
  const { words, change, plan, script, person, files } = prompt
  return (
    <div className="flex flex-col gap-3">
      {read.state === 'away' && <p className="text-ink-3">{COPY.away[read.why]}</p>}
      {words && <PromptPart label={COPY.words} text={words} />}
      {change && <PromptPart label={COPY.change} text={change} />}
      {plan && <PromptPart label={COPY.plan} text={plan} />}
      {script && <PromptPart label={COPY.says(person)} text={COPY.quoted(script)} />}
      {files.length > 0 && <PromptFiles files={files} />}
      <div className="flex flex-wrap gap-2">
        <CopyPrompt prompt={prompt} />
        {read.state === 'ready' && <AskAgain prompt={prompt} chatId={read.chatId} />}
      </div>
    </div>
  )
}

const PromptPart = ({ label, text }: { label: string; text: string }) => (
  <section>
    <h4 className="text-12 text-ink-3">{label}</h4>
    <ClampedText text={text} className="text-13 wrap-anywhere whitespace-pre-line text-ink-1" />
  </section>
)

function CopyPrompt({ prompt }: { prompt: VideoPrompt }) {
  const { copied, copy } = useCopy()

  async function copyPrompt() {
    if (!(await copy(promptText(prompt)))) showFailure(COPY.copyFailed, 'library_prompt_copy')
  }

  return (
    <Button size="sm" onClick={() => void copyPrompt()}>
      <Icon name={copied ? 'check' : 'copy'} />
      {copied ? COPY.copied : COPY.copy}
    </Button>
  )
}

/** Adds the same request to the new chat, keeping what the operator has already written there. */
function AskAgain({ prompt, chatId }: { prompt: VideoPrompt; chatId: string }) {
  const navigate = useNavigate()

  function ask() {
    // The item view may still be open and would cover the next page.
    useLibraryView.getState().close()
    void openGenerateWith(navigate, prompt.words, promptStartFiles(prompt.files, chatId))
  }

  return (
    <Button size="sm" onClick={ask}>
      <Icon name="message" />
      {COPY.askAgain}
    </Button>
  )
}
