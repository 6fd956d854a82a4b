import { lockHolds } from '../../account/entry/plan-lock.ts'
import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { api } from '../../core/api/api.ts'
import { isAbortError } from '../../core/errors/abort.ts'
import { startFailure, startTicket } from '../../work/start/start-ticket.ts'
import { TASK_TITLE_MAX } from '../assistant-constants.ts'
import type { ItemOf, MadeTask } from '../skills/conversation-items.ts'
import { focusAssistant } from './conversation-store.ts'
import { changeItem } from './saved-conversations.ts'

/** Starts a chat from the operator's message to the assistant. */
export const makeTask = (item: ItemOf<'user'>) =>
  making.run(String(item.id), async () => {
    if (!lockHolds('ad', 'assistant_task')) await startFrom(item)
  })

const making = createOneAtATime()

async function startFrom({ id, text, mediaAssetId }: ItemOf<'user'>) {
  focusAssistant()
  void setTask(id, { status: 'creating' })
  try {
    // Reads the render again, because the URL that the dock loaded may have expired.
    const render = mediaAssetId && (await api.library.asset(mediaAssetId))
    const reference =
      render &&
      (await api.uploads.link({ url: render.url, ...(render.name && { name: render.name }) }))
    const card = await startTicket(
      {
        // Cuts between whole characters, so that no emoji is split.
        title: Array.from(text).slice(0, TASK_TITLE_MAX).join(''),
        request: text,
        ...(reference && {
          attachmentIds: [reference.id],
          attachmentRoles: { [reference.id]: 'reference' },
        }),
      },
      {
        origin: 'assistant',
        kind: 'unspecified',
        auto_execute: false,
        has_project: false,
        attachment_count: reference ? 1 : 0,
      },
      // A retry uploads the reference again, but must count as the same order.
      { order: JSON.stringify([text, mediaAssetId]) },
    )
    if (card) await setTask(id, { status: 'created', id: card.id, number: card.number })
  } catch (error) {
    if (!isAbortError(error)) await setTask(id, { status: 'error', message: startFailure(error) })
  }
}

const setTask = (id: number, task: MadeTask) =>
  changeItem(id, (item) => (item.kind === 'user' ? [{ ...item, task }] : [item]))
