import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { AUTONOMY_LEVELS, autonomyFamilies, parseLevels } from '../engine/levels.ts'
import { AutonomyModal } from './autonomy-modal.tsx'

test('only the levels that were chosen are saved, so that an old page turns nothing on again', async () => {
  const onSave = vi.fn<() => Promise<void>>(async () => {})
  const autonomy = {
    levels: parseLevels({ levels: { creatives: 'auto' } }),
    families: autonomyFamilies(),
    levelOptions: AUTONOMY_LEVELS,
  }
  await render(<AutonomyModal autonomy={autonomy} onSave={onSave} onClose={() => {}} />)
  const ads = page.getByTestId('home-autonomy-campaigns')
  await ads.getByRole('radio', { name: 'Act with limits' }).click()
  await page.getByRole('button', { name: 'Save' }).click()
  expect(onSave).toHaveBeenCalledWith({ campaigns: 'act' })
})
