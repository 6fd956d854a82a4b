import { expect } from '@playwright/test'
import { signIn } from './support/accounts.ts'
import { test } from './support/application.ts'

test('work that began although its answer was lost is neither made nor paid for twice', async ({
  page,
  application,
}) => {
  await signIn(page)
  await page.getByTestId('nav-library').click()
  await page.getByPlaceholder('Search', { exact: true }).fill('The sun clocks off')
  await page.locator('[data-slot=media-tile]').filter({ hasText: 'The sun clocks off' }).hover()
  await page.getByRole('button', { name: 'More for The sun clocks off' }).click()
  await page.getByRole('menuitem', { name: 'Recreate' }).click()
  const again = page.getByRole('dialog', { name: 'For another product' })
  await again.getByRole('button', { name: 'Stone teapot' }).click()

  // The server accepts the order, but the page gets neither the answer nor any event.
  const stream = '/api/events/stream'
  await application.control('fault', { route: stream, kind: 'refuse' })
  await application.control('drop', { route: stream })
  await application.control('fault', { route: 'POST /api/tickets', kind: 'cut', times: 1 })
  await application.control('fault', { route: 'GET /api/tickets', kind: 'refuse' })
  const make = again.getByRole('button', { name: '165 credits Make 1 video' })
  await make.click()
  await expect(again.getByText(/^No answer came/)).toBeVisible()

  await application.control('fault/clear')
  await make.click()
  await expect(again).toBeHidden()
  await expect(page.getByTestId('credits-button')).toHaveText(/4,295/)
  await page.getByTestId('nav-tasks').click()
  const chats = page.getByRole('complementary', { name: 'Chats' })
  await expect(chats.getByRole('link', { name: /^Stone teapot, like/ })).toHaveCount(1)
})

test('an order is paid once, also when the window is loaded again while it is under way', async ({
  page,
  application,
}) => {
  const plan = page.getByRole('region', { name: 'Your plan' })
  const make = plan.getByRole('button', { name: 'Make 4 videos' })
  await signIn(page)
  await page.getByTestId('nav-plivan').click()
  await plan.getByRole('button', { name: 'Write the scripts first' }).click()
  await expect(page.getByRole('region', { name: 'Scripts' })).toContainText('4 written')
  const isSaved = `plivan.request('/api/state?scope=user&keys=plivan-plan', { method: 'GET' })
    .then(({ body }) => JSON.stringify(body).includes('hook'))`
  await expect.poll(() => page.evaluate(isSaved)).toBe(true)

  await application.control('fault', {
    route: 'POST /api/tickets',
    kind: 'slow',
    ms: 4000,
    times: 1,
  })
  await make.click()
  await expect(make).toBeHidden()
  await page.reload()
  await make.click()
  await expect(page).toHaveURL(/#\/library/)
  await page.getByTestId('nav-tasks').click()
  const chats = page.getByRole('complementary', { name: 'Chats' })
  await expect(chats.getByRole('link', { name: /^4 videos of/ })).toHaveCount(1)
  await expect(page.getByTestId('credits-button')).toHaveText(/3,560/)
})
