import type { SupportPage } from '@plivan/contract/records/support.ts'
import { SUPPORT_TEXT_MAX } from '@plivan/contract/records/support.ts'
import { useEffect, useRef, useState } from 'react'
import { track } from '../../core/analytics/track.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { focusFieldEnd } from '../../kit/fields/focus-field-end.ts'
import { Textarea } from '../../kit/fields/textarea.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { formatBytes } from '../../lib/format-size.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { screenshotFault, useNewMessage } from './new-message.ts'
import { openSupportConversation } from './open-conversation.ts'
import { PanelHead } from './panel-head.tsx'
import { SUPPORT_COPY } from './support-copy.ts'
import { sendToSupport } from './support-store.ts'

const COPY = SUPPORT_COPY.compose

/** The form for a new message to our team. Text and screenshot are kept when the popover closes. */
export function SupportNew({ page }: { page: SupportPage }) {
  const { text: draft, screenshot, sending } = useNewMessage()
  const email = usePlivan(({ session }) => session?.user.email) || SUPPORT_COPY.yourEmail
  const [isMissing, setMissing] = useState(false)
  const field = useRef<HTMLTextAreaElement>(null)
  useEffect(() => focusFieldEnd(field.current), [])

  function pick(files: FileList | null) {
    const file = files?.[0]
    if (!file) return
    const fault = screenshotFault(file)
    if (fault) toast.error(COPY[fault], { source: 'support_screenshot' })
    else useNewMessage.setState({ screenshot: file })
  }

  async function send() {
    if (useNewMessage.getState().sending) return
    const text = draft.trim()
    if (!text) {
      setMissing(true)
      field.current?.focus()
      return
    }
    useNewMessage.setState({ sending: true })
    try {
      const { id } = await sendToSupport({ text, page, from: 'help', screenshot })
      track('support_message_sent', {
        from: 'help',
        has_screenshot: screenshot !== null,
        text_length: text.length,
      })
      useNewMessage.setState({ text: '', screenshot: null })
      toast.success(COPY.sent)
      if (useUiStore.getState().support?.view === 'new') openSupportConversation(id, 'sent')
    } catch (error) {
      showFailure(error, 'support_send')
    } finally {
      useNewMessage.setState({ sending: false })
    }
  }

  return (
    <>
      <PanelHead title={SUPPORT_COPY.contact} sub={COPY.sub(page.title)} leadsBack />
      <div className="flex min-h-0 flex-1 flex-col gap-3 overflow-y-auto p-4">
        <Textarea
          ref={field}
          rows={7}
          value={draft}
          maxLength={SUPPORT_TEXT_MAX}
          readOnly={sending}
          aria-label={COPY.field}
          aria-invalid={isMissing && !draft.trim()}
          placeholder={COPY.placeholder}
          onChange={(event) => useNewMessage.setState({ text: event.target.value })}
          className="max-h-80 w-full shrink-0 resize-none"
        />
        {screenshot && <Screenshot file={screenshot} />}
        <div className="flex items-center justify-between gap-2">
          <Button variant="ghost" size="sm" asChild className="-ml-3">
            <label className="has-focus-visible:shadow-focus">
              <Icon name="image" />
              {screenshot ? COPY.otherScreenshot : COPY.addScreenshot}
              <input
                type="file"
                accept="image/png,image/jpeg,image/webp"
                className="sr-only"
                disabled={sending}
                onChange={(event) => {
                  pick(event.target.files)
                  // Lets the operator choose the same file again.
                  event.target.value = ''
                }}
              />
            </label>
          </Button>
          <Button variant="primary" aria-disabled={sending} onClick={() => void send()}>
            <LoadingButton isLoading={sending} loadingText={COPY.sending}>
              <Icon name="send" />
              {COPY.send}
            </LoadingButton>
          </Button>
        </div>
      </div>
      <p className="shrink-0 truncate px-4 py-3 text-12 text-ink-3 shadow-hairline-t">
        {COPY.answerComes(email)}
      </p>
    </>
  )
}

function Screenshot({ file }: { file: File }) {
  const picture = useRef<HTMLImageElement>(null)
  useEffect(() => {
    const url = URL.createObjectURL(file)
    if (picture.current) picture.current.src = url
    return () => URL.revokeObjectURL(url)
  }, [file])
  return (
    <div className="flex items-center gap-3 rounded-10 bg-glass-1 p-2">
      <img
        ref={picture}
        alt=""
        // The file has the name of a picture but is not one.
        onError={() => {
          useNewMessage.setState({ screenshot: null })
          toast.error(COPY.screenshotType, { source: 'support_screenshot' })
        }}
        className="h-9 w-14 rounded-4 object-cover"
      />
      <div className="min-w-0 flex-1">
        <p className="truncate text-13 font-medium">{file.name}</p>
        <p className="text-12 text-ink-3">{COPY.screenshot(formatBytes(file.size))}</p>
      </div>
      <Button
        variant="ghost"
        size="icon-sm"
        aria-label={COPY.takeOff}
        onClick={() => useNewMessage.setState({ screenshot: null })}
      >
        <Icon name="x" />
      </Button>
    </div>
  )
}
