import { expect, onTestFinished, test, vi } from 'vitest'
import { dialogEnvironment } from './system-program.ts'

test.skipIf(process.platform !== 'linux').each([
  ['none', { LC_ALL: 'C' }, 'C.UTF-8'],
  ['one that is missing', { LC_ALL: 'xx_XX.UTF-8' }, 'C.UTF-8'],
  [
    'one that is missing for dates',
    { LC_ALL: '', LANG: 'C.UTF-8', LC_TIME: 'xx_XX.UTF-8' },
    'C.UTF-8',
  ],
  ['one that knows all letters', { LC_ALL: 'C.utf8' }, 'C.utf8'],
])(
  'on a computer whose language is %s, dialogs get one that supports every letter',
  (_, set, given) => {
    onTestFinished(() => void vi.unstubAllEnvs())
    for (const [name, value] of Object.entries(set)) vi.stubEnv(name, value)
    expect(dialogEnvironment()).toMatchObject({ LC_ALL: given })
  },
)
