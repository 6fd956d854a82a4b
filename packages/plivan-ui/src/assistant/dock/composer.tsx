import { type KeyboardEvent, useEffect, useRef, useState } from 'react'
import { useUiStore } from '../../frame/ui-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { focusFieldEnd } from '../../kit/fields/focus-field-end.ts'
import { guardKeys } from '../../kit/layers/press-guard.tsx'
import { takeEscape } from '../../kit/layers/take-escape.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { ASSISTANT_COPY as COPY } from '../assistant-copy.ts'
import { focusAfterClick, useConversation } from '../conversation/conversation-store.ts'
import { loadAssistantRenders } from '../conversation/renders.ts'
import { commandsFor } from '../skills/slash-commands.ts'
import { CommandMenu } from './command-menu.tsx'
import { AttachedRender, RenderPicker } from './render-picker.tsx'
import { useTypedQuestion } from './typed-question.ts'

/** The field in which the operator asks, with its commands and the attached render. */
export function Composer({ onSend }: { onSend: (text: string) => void }) {
  const { text } = useTypedQuestion()
  const attached = useConversation((state) => state.attached)
  const field = useFocus()
  const [marked, setMarked] = useState(0)
  const [hidden, setHidden] = useState(false)
  const [picker, setPicker] = useState<'closed' | 'opening' | 'open'>('closed')
  const commands = hidden ? [] : commandsFor(text)
  const isEmpty = text.trim() === ''

  function write(next: string) {
    useTypedQuestion.setState({ text: next })
    setMarked(0)
    setHidden(false)
  }

  function take(command: string) {
    write(`${command} `)
    field.current?.focus()
  }

  function send() {
    if (isEmpty) return
    onSend(text)
    write('')
    setPicker('closed')
  }

  /** Enter sends a command that was typed in full, instead of completing it. */
  const isWhole = ({ command }: (typeof commands)[number]) => command === text.toLowerCase()

  function onKeyDown(event: KeyboardEvent) {
    if (event.nativeEvent.isComposing) return
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key]
    const command = commands[marked]
    if (command && step) {
      event.preventDefault()
      setMarked((marked + step + commands.length) % commands.length)
    } else if (command && (event.key === 'Tab' || (event.key === 'Enter' && !isWhole(command)))) {
      event.preventDefault()
      take(command.command)
    } else if (event.key === 'Enter' && !event.shiftKey) {
      event.preventDefault()
      if (!event.repeat) send()
    }
  }

  async function toggleAttach() {
    if (picker !== 'closed') return setPicker('closed')
    setPicker('opening')
    const { status, error, items } = await loadAssistantRenders()
    const isThere = items.length > 0
    if (!isThere && status === 'error') toast.error(COPY.attach.failed(error ?? ''))
    else if (!isThere) toast(COPY.attach.none)
    // The picker may have been closed while the renders were loading.
    return setPicker((now) => (now !== 'opening' ? now : isThere ? 'open' : 'closed'))
  }

  const isCommanding = commands.length > 0
  useEffect(() => {
    if (isCommanding) return takeEscape(() => setHidden(true))
    return picker === 'open' ? takeEscape(() => setPicker('closed')) : undefined
  }, [isCommanding, picker])

  return (
    <div className="relative shrink-0 px-4 pb-3">
      {isCommanding && <CommandMenu commands={commands} marked={marked} onPick={take} />}
      {picker === 'open' && !isCommanding && (
        <RenderPicker
          onPick={(item) => {
            useConversation.setState({ attached: item })
            setPicker('closed')
            field.current?.focus()
          }}
        />
      )}
      <div className="rounded-lg bg-bg-4 shadow-edge-strong transition-shadow duration-micro has-[textarea:focus]:ring-4 has-[textarea:focus]:inset-shadow-field-focus has-[textarea:focus]:ring-blue-tint">
        {attached && <AttachedRender item={attached} />}
        <textarea
          ref={field}
          dir="auto"
          rows={1}
          value={text}
          aria-label={COPY.placeholder}
          placeholder={COPY.placeholder}
          onChange={(event) => write(event.target.value)}
          onKeyDown={onKeyDown}
          className="block field-sizing-content max-h-40 w-full resize-none bg-transparent px-4 pt-3 text-14 text-ink-1 outline-none placeholder:text-ink-4"
        />
        <div className="flex items-center justify-between px-2 pt-1.5 pb-2">
          <Button
            variant="ghost"
            size="icon-sm"
            title={COPY.titles.attach}
            aria-label={COPY.titles.attach}
            aria-expanded={picker === 'open'}
            onClick={(event) => {
              focusAfterClick(event)
              void toggleAttach()
            }}
          >
            {picker === 'opening' ? <Spinner size="sm" /> : <Icon name="plus" />}
          </Button>
          <Button
            variant={isEmpty ? 'secondary' : 'primary'}
            size="icon-sm"
            title={COPY.titles.send}
            aria-label={COPY.titles.send}
            disabled={isEmpty}
            onClick={send}
            className="rounded-pill"
          >
            <Icon name="arrow-up" />
          </Button>
        </div>
      </div>
      <p className="pt-2 text-center text-12 text-balance text-ink-3">{COPY.hint}</p>
    </div>
  )
}

/** Focuses the field whenever something opens the assistant, even if it is open already. */
function useFocus() {
  const field = useRef<HTMLTextAreaElement>(null)
  const request = useUiStore((ui) => ui.assistantFocusRequest)
  useEffect(() => {
    focusFieldEnd(field.current)
    // A second Enter on the pressed button must not send a half-written message.
    if (useTypedQuestion.getState().text) guardKeys()
  }, [request])
  return field
}
