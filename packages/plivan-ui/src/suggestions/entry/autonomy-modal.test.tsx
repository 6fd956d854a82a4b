import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { AUTONOMY_LEVELS, autonomyFamilies, parseLevels } from '../engine/levels.ts'
import { AutonomyModal } from './autonomy-modal.tsx'

test('only what was chosen is saved, and what a colleague changes meanwhile shows', async () => {
  const onSave = vi.fn<() => Promise<void>>(async () => {})
  const modalWith = (levels: object) => (
    <AutonomyModal
      autonomy={{
        levels: parseLevels(levels),
        families: autonomyFamilies(),
        levelOptions: AUTONOMY_LEVELS,
      }}
      onSave={onSave}
      onClose={() => {}}
    />
  )
  const { rerender } = await render(modalWith({ creatives: 'auto' }))
  const ads = page.getByTestId('home-autonomy-campaigns')
  await ads.getByRole('radio', { name: 'Act with limits' }).click()

  await rerender(modalWith({ creatives: 'suggest', campaigns: 'auto' }))
  const creatives = page.getByTestId('home-autonomy-creatives')
  await expect.element(creatives.getByRole('radio', { name: 'Suggest only' })).toBeChecked()
  await expect.element(ads.getByRole('radio', { name: 'Act with limits' })).toBeChecked()
  await page.getByRole('button', { name: 'Save' }).click()
  expect(onSave).toHaveBeenCalledExactlyOnceWith({ campaigns: 'act' })
})
