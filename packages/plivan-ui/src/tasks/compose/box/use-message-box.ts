import type { Project } from '@plivan/contract/records/project.ts'
import { type KeyboardEvent, type RefObject, useEffect, useEffectEvent } from 'react'
import { useUiStore } from '../../../frame/ui-store.ts'
import { focusArea } from '../../../kit/layers/focus-area.ts'
import { guardKeys } from '../../../kit/layers/press-guard.tsx'
import type { TaskSource } from '../../../work/start/task-source.ts'
import { composeFiles, useComposeStore } from '../../entry/compose-store.ts'
import { useStartChat } from '../../entry/use-start-chat.ts'
import { isComposing } from '../../questions/key-rules.ts'
import { isUnderWay } from '../drafts/attachment-draft.ts'
import { hasTile } from '../drafts/draft-source.ts'
import { useDraftsOf } from '../drafts/use-drafts-of.ts'
import { useFileDrop } from '../file-drop.ts'
import { sendsMessage } from '../send-keys.ts'
import { canSend } from '../start/start-chat.ts'
import { attachFiles } from './attach-files.ts'

export interface MessageBoxProps {
  /** The name of the page in product events. */
  surface: string
  source?: TaskSource | undefined
  /** The project in which every chat that begins here is filed. */
  project?: Project
  /** The area on which files can be dropped. */
  dropArea: RefObject<HTMLElement | null>
}

/** The shared behaviour of all message boxes for a new chat. */
export function useMessageBox(
  { surface, source, project, dropArea }: MessageBoxProps,
  field: RefObject<HTMLTextAreaElement | null>,
) {
  const compose = useComposeStore()
  const attachments = useDraftsOf(composeFiles)
  const { send, sending } = useStartChat({
    surface,
    projectId: project?.id,
    ...(source && { source }),
  })
  const over = useFileDrop(dropArea, attachFiles)
  /** Whether files without a tile are still being loaded. */
  const isFilling =
    compose.filling || attachments.drafts.some((draft) => isUnderWay(draft) && !hasTile(draft))
  const isReady = !sending && canSend({ ...compose, drafts: attachments.drafts })

  function focusField() {
    field.current?.focus()
    // Puts the cursor after the existing text.
    const end = field.current?.value.length ?? 0
    field.current?.setSelectionRange(end, end)
    // A second Enter, meant for the button pressed before, must not send the message.
    guardKeys()
  }
  useFocusRequests(focusField)

  function onKeyDown(event: KeyboardEvent<HTMLTextAreaElement>) {
    if (isComposing(event.nativeEvent)) return
    if (event.key === 'Escape') {
      if (compose.edit) compose.stopEditing()
      else leaveField(event.currentTarget)
    } else if (sendsMessage(event)) {
      event.preventDefault()
      if (!sending && !useUiStore.getState().tourActive) void send()
    }
  }

  return { compose, attachments, send, sending, isFilling, isReady, over, focusField, onKeyDown }
}

/** Moves the focus to the box around the field, so that Tab continues from there. */
function leaveField(field: HTMLElement) {
  const box = field.closest<HTMLElement>('[data-slot=compose-box], [data-slot=prompt-box]')
  if (box) focusArea(box)
}

/** Focuses the field when another part of the page asks for it. */
function useFocusRequests(onRequest: () => void) {
  const focusField = useEffectEvent(onRequest)
  useEffect(
    () =>
      useComposeStore.subscribe((now, before) => {
        if (now.focusRequest !== before.focusRequest) focusField()
      }),
    [],
  )
}
