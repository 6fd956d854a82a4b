import { MemoryRouter } from 'react-router'
import { beforeEach, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { userEvent } from 'vitest/browser'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { TooltipProvider } from '../../kit/layers/tooltip.tsx'
import { sessionOf } from '../../testing/records.ts'
import { installMeta, refusedByMeta } from '../../testing/stand-in-meta.ts'
import { useConversation } from '../conversation/conversation-store.ts'
import type { ReplyCard } from '../skills/reply-card.ts'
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

test('typing narrows the commands, and the keyboard takes one', async () => {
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

test('a change that waits for an approval says who must approve, and can be tried again', async () => {
  const meta = installMeta()
  const details = { rule: 'budget', changeHash: 'c1', approverRole: 'owner' }
  meta.trick = (request) =>
    request === 'POST /api/meta/budget' ? refusedByMeta('Held', details) : undefined
  const card: ReplyCard = {
    head: { ico: 'dollar', title: 'Budget of Teapots' },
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
    items: [{ kind: 'card', id: 1, applied: false, card }],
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
})
