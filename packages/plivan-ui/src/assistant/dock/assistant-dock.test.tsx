import { MemoryRouter } from 'react-router'
import { beforeEach, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { userEvent } from 'vitest/browser'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { TooltipProvider } from '../../kit/layers/tooltip.tsx'
import { deferred } from '../../testing/deferred.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import { sessionOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { installMeta, refusedByMeta } from '../../testing/stand-in-meta.ts'
import { resetConversation, useConversation } from '../conversation/conversation-store.ts'
import { loadAssistantRenders } from '../conversation/renders.ts'
import { handoverCard, type ReplyCard } from '../skills/reply-card.ts'
import { AssistantDock } from './assistant-dock.tsx'

beforeEach(() => {
  usePlivan.setState({ session: sessionOf('ada'), sessionStatus: 'signed-in' })
})

const openDock = () =>
  render(
    <MemoryRouter initialEntries={['/campaigns']}>
      <TooltipProvider>
        <div className="h-[700px] w-assistant">
          <AssistantDock />
        </div>
      </TooltipProvider>
    </MemoryRouter>,
  )

test('typing narrows the commands, and Enter picks one', async () => {
  installMeta()
  const screen = await openDock()
  const field = screen.getByRole('textbox')
  await expect.element(field).toHaveFocus()
  await userEvent.keyboard('/m')
  const commands = screen.getByRole('list', { name: 'Commands' })
  await expect.element(commands.getByRole('listitem').nth(1)).toBeVisible()
  await userEvent.keyboard('{ArrowDown}{Enter}')
  await expect.element(field).toHaveValue('/make-image ')
  await expect.element(commands).not.toBeInTheDocument()
})

test('typing continues in the assistant after a pressed button has disappeared', async () => {
  installMeta()
  const screen = await openDock()
  await screen.getByRole('button', { name: /credits/ }).click()
  await expect.element(screen.getByRole('textbox', { name: /^Ask/ })).toHaveFocus()
  const card = handoverCard('I was charged twice', 'offer')
  useConversation.setState({ items: [{ kind: 'card', id: 1, applied: false, card }] })
  await screen.getByRole('button', { name: 'Write to them' }).click()
  await expect.element(screen.getByRole('textbox', { name: 'Your message' })).toHaveFocus()
  await screen.getByRole('button', { name: 'No, thanks' }).click()
  await expect.element(screen.getByRole('textbox')).toHaveFocus()
})

test('a half-written question keeps its text, with the cursor at the end', async () => {
  installMeta()
  const { getByRole, unmount } = await openDock()
  await getByRole('textbox').fill('Which ads ')
  await unmount()
  const field = (await openDock()).getByRole('textbox')
  await expect.element(field).toHaveFocus()
  await userEvent.keyboard('sell best?')
  await expect.element(field).toHaveValue('Which ads sell best?')
})

test('a second Enter on a suggestion does not send a half-written question', async () => {
  installMeta()
  const screen = await openDock()
  const field = screen.getByRole('textbox')
  await field.fill('Which ads ')
  const suggestion = screen.getByRole('button', { name: /credits/ })
  suggestion.element().focus()
  await userEvent.keyboard('{Enter}{Enter}')
  await expect.element(field).toHaveFocus()
  await userEvent.keyboard('sell best?{Enter}')
  await expect.element(screen.getByText('Which ads sell best?')).toBeVisible()
})

test('an unsent message to our team is kept while another conversation is open', async () => {
  installMeta()
  const card = handoverCard('I was charged twice', 'open')
  const items = [{ kind: 'card', id: 1, applied: false, card }] as const
  const screen = await openDock()
  useConversation.setState({ items })
  const message = screen.getByRole('textbox', { name: 'Your message' })
  await message.fill('I was charged twice in March')
  resetConversation()
  await expect.element(message).not.toBeInTheDocument()
  useConversation.setState({ items })
  await expect.element(message).toHaveValue('I was charged twice in March')
  await screen.getByRole('button', { name: 'No, thanks' }).click()
  useConversation.setState({ items })
  await expect.element(message).toHaveValue('I was charged twice')
})

test('the list of videos to attach stays closed after a second press on the plus', async () => {
  const videos = deferred<void>()
  installServer(async (request) => {
    if (!request.startsWith('GET /api/library')) return refusal(404, 'NOT_FOUND')
    await videos.promise
    return answer({ items: [libraryItemOf('sip')], total: 1 })
  })
  const screen = await openDock()
  const plus = screen.getByRole('button', { name: 'Add a video or picture' })
  await plus.click()
  await plus.click()
  videos.resolve()
  await loadAssistantRenders()
  // This press opens the picker, and would close it if it were already open.
  await plus.click()
  await expect.element(plus).toHaveAttribute('aria-expanded', 'true')
})

test('a change that waits for an approval says who must approve, and can be tried again', async () => {
  const meta = installMeta()
  const details = { rule: 'budget', changeHash: 'c1', approverRole: 'owner' }
  meta.trick = (request) =>
    request === 'POST /api/meta/budget' ? refusedByMeta('Held', details) : undefined
  const card: ReplyCard = {
    head: { ico: 'dollar', title: 'Budget of Teapots' },
    diff: { now: '$40 a day', after: '$50 a day' },
    buttons: [
      {
        label: 'Apply',
        style: 'primary',
        action: { type: 'budget', campaignId: 'teapots', to: 50 },
      },
    ],
    applied: { done: ['Changed'], say: ['Done'] },
  }
  useConversation.setState({
    startedAt: '2026-03-03',
    items: [
      // This card's change is a different one and is not held.
      {
        kind: 'card',
        id: 0,
        applied: false,
        card: { ...card, diff: { now: '$40 a day', after: '$60 a day' }, buttons: [] },
      },
      { kind: 'card', id: 1, applied: false, card },
    ],
  })
  const screen = await openDock()
  const apply = screen.getByRole('button', { name: 'Apply' })
  await apply.dblClick()
  await expect.element(screen.getByText(/needs an approval from one of .* owners/)).toBeVisible()
  expect(meta.asked.filter((one) => one.startsWith('POST /api/meta/budget'))).toHaveLength(1)

  meta.trick = () => undefined
  await apply.click()
  await expect.element(screen.getByText('Done')).toBeVisible()
  await expect.element(apply).not.toBeInTheDocument()
  await expect.element(screen.getByRole('textbox')).toHaveFocus()
})
