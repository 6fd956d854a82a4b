import { expect, test } from 'vitest'
import { corrected } from './window-size.ts'

const size = { width: 1360, height: 860, minWidth: 960, minHeight: 640 }

test.each([
  ['opens too large for its screen', [1360, 860], [1280, 680], true, [1260, 660]],
  ['opens where it fits', [1100, 660], [1280, 680], true, null],
  ['is spread over two screens', [2400, 660], [1280, 680], false, null],
  ['becomes too small', [500, 300], [1280, 680], false, [960, 640]],
  ['becomes too small for a small screen', [900, 400], [1093, 574], false, [960, 554]],
])('a window that %s', (_, [width, height], [roomWidth = 0, roomHeight = 0], isNew, wanted) => {
  const room = { width: roomWidth, height: roomHeight }
  expect(corrected({ width, height }, size, room, isNew)).toEqual(
    wanted && { width: wanted[0], height: wanted[1] },
  )
})
