import { expect, test } from 'vitest'
import { readRequest } from '../orders/read-request.ts'

const products = ['Mug', 'Lamp'].map((name) => ({ slug: name, name }))

test.each([
  ['A video of it and one of the lamp', ['1 photo', '1 Lamp']],
  ['A video of the lamp and one of it', ['1 Lamp', '1 photo']],
  ['A video of the thing on the photo and one of the lamp', ['1 photo', '1 Lamp']],
  ['A video of the lamp, and a second one of the new arrival', ['1 Lamp', '1 photo']],
  ['A video with this photo and one of the lamp', ['1 photo', '1 Lamp']],
  ['A video of the photo', ['1 photo']],
  ['A video of the lamp and a picture of it', ['1 Lamp', '1 Lamp']],
  ['Here is a photo of the lamp. A video of it and one of the mug', ['1 Lamp', '1 Mug']],
  ['A video of it: the lamp', ['1 Lamp']],
  ['A video of the mug and one of the tall lamp', ['1 Mug', '1 Lamp']],
  ['Two videos of the lamp, one of it on a table', ['2 Lamp']],
  ['Two videos of the lamp, one of them square', ['2 Lamp']],
  ['A video of the lamp and one of it for my website', ['2 Lamp']],
  ['A video for the lamp and one for my website', ['2 Lamp']],
  ['Two videos of the lamp, one of which is square', ['2 Lamp']],
  ['A video with calm music and one of the lamp', ['2 Lamp']],
  ['Four videos of the lamp, two with people', ['4 Lamp']],
  ['A video of the lamp (see photo)', ['1 Lamp']],
])('sent with a photo, “%s” orders %j', (text, ordered) => {
  const { jobs } = readRequest(text, { products, isBesidePhoto: true })
  expect(jobs.map(({ count, product }) => `${count} ${product ?? 'photo'}`)).toEqual(ordered)
})
