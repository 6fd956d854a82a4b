import { expect } from '@playwright/test'
import { PAYING, signIn } from './support/accounts.ts'
import { test } from './support/application.ts'
import { offerMission, PICK } from './support/mission-pick.ts'

const VIDEO = 'New season, the whole shop'

test('each campaign is made once, whatever an impatient operator presses', async ({
  page,
  application,
}) => {
  await application.control('standing', { email: PAYING.email, platform: 'enterprise' })
  await signIn(page)
  await offerMission(page)
  const pick = page.getByRole('article', { name: PICK })
  const mission = page.getByRole('dialog', { name: 'Run an ad' })
  const press = (name: string) => mission.getByRole('button', { name, exact: true }).dblclick()
  const heading = (name: string) => mission.getByRole('heading', { name })

  // If the mission is closed while it is working, the page reports the campaign instead.
  await pick.getByRole('button', { name: 'Run it' }).dblclick()
  await press('Choose the people')
  await expect(heading('Who should see it?')).toBeVisible()
  await mission.getByRole('radio', { name: 'Watched a video to the end' }).click()
  await expect(mission.getByText('Meta cannot say yet')).toBeVisible()
  await press('Choose the budget')
  const make = 'POST /api/meta/campaigns'
  await application.control('fault', { route: make, kind: 'slow', ms: 3000, times: 1 })
  await press('Make the campaign')
  await expect(heading('Making your campaign')).toBeVisible()
  await page.keyboard.press('Escape')
  await pick.getByRole('button', { name: 'Run it' }).click()
  await expect(page.getByText(`Campaign “${VIDEO}” created`)).toBeVisible()
  await expect(heading('Which one should run?')).toBeVisible()

  // The next campaign has the same name, and the server's answer gets lost.
  await press('Choose the people')
  await press('Choose the budget')
  await mission.getByLabel('Budget').fill('35')
  await expect(mission.getByText(/people a day for \$35/)).toBeVisible()
  await application.control('fault', { route: make, kind: 'cut', times: 1 })
  await application.control('fault', { route: 'GET /api/meta/campaigns', kind: 'refuse' })
  await press('Make the campaign')
  await expect(mission.getByText('Meta did not say whether')).toBeVisible()
  await application.control('fault/clear')
  await press('Make the campaign')
  await expect(mission.getByText(`${VIDEO} · $35 a day`)).toBeVisible()
  await expect(mission.getByRole('button', { name: 'Back' })).toBeHidden()

  await press('Check and publish')
  await expect(mission).toBeHidden()
  const list = page.getByRole('region', { name: /publish/i })
  await expect(list.getByRole('textbox', { name: 'Headline' })).toHaveValue(VIDEO)
  await page.getByTestId('nav-campaigns').click()
  await expect(page.getByRole('row', { name: VIDEO })).toHaveCount(2)
})
