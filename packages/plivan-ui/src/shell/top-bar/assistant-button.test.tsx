import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { userEvent } from 'vitest/browser'
import { Popover, PopoverContent, PopoverTrigger } from '../../kit/layers/popover.tsx'
import { TooltipProvider } from '../../kit/layers/tooltip.tsx'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { AssistantButton } from './assistant-button.tsx'

test('Escape closes the open popover while the tip of the first visit shows', async () => {
  let answerNow = () => {}
  const asked = new Promise<void>((resolve) => {
    answerNow = resolve
  })
  installServer(async (request) => {
    await asked
    return answer(
      request.startsWith('PUT') ? { key: 'seen', value: {}, version: 1 } : { entries: [] },
    )
  })
  const screen = await render(
    <TooltipProvider>
      <Popover>
        <PopoverTrigger>Bell</PopoverTrigger>
        <PopoverContent aria-label="News">Nothing new</PopoverContent>
      </Popover>
      <AssistantButton />
    </TooltipProvider>,
  )
  const news = screen.getByRole('dialog', { name: 'News' })
  await screen.getByText('Bell').click()
  await expect.element(news).toBeVisible()
  answerNow()
  await expect.element(screen.getByTestId('assistant-tip')).toBeVisible()
  await userEvent.keyboard('{Escape}')
  await expect.element(news).not.toBeInTheDocument()
})
