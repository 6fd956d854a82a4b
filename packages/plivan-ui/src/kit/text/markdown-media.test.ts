import { expect, test } from 'vitest'
import { splitMarkdownMedia } from './markdown-media.ts'

const front = 'https://files.example/front.png'
const clip = 'plivan-media://server/api/clips/one.mp4'
const page = 'https://shop.example/candles'

test.each([
  ['a picture alone', `![](${front})`, '', [[front, '']], []],
  ['a linked picture', `[![Front](${front})](${page})`, `[Front](${page})`, [[front, 'Front']], []],
  ['a linked picture without a name', `See [![](${front})](${page})`, 'See', [[front, '']], []],
  [
    'a still linked to its clip',
    `[![Flame](${front})](${clip})`,
    `[Flame](${clip})`,
    [[front, 'Flame']],
    [[clip, 'Flame']],
  ],
  [
    'a link to a clip',
    `[**Watch** it](${clip})`,
    `[**Watch** it](${clip})`,
    [],
    [[clip, 'Watch it']],
  ],
  [
    'a second mention with the name',
    `![](${front})\n\n![Front](${front})`,
    '',
    [[front, 'Front']],
    [],
  ],
  [
    'a picture between paragraphs',
    `One\n\n![Front](${front} "Title")\n  \nTwo`,
    'One\n\nTwo',
    [[front, 'Front']],
    [],
  ],
  [
    'an address with brackets',
    `![A](https://files.example/a_(1).png)`,
    '',
    [['https://files.example/a_(1).png', 'A']],
    [],
  ],
  ['an unsafe picture', '![x](javascript:alert.png)', '![x](javascript:alert.png)', [], []],
  [
    'a linked picture that cannot be told',
    `[![x](${page})](${clip})`,
    `[![x](${page})](${clip})`,
    [],
    [[clip, 'x']],
  ],
])('the text and the media of %s', (_case, markdown, text, images, videos) => {
  const split = splitMarkdownMedia(markdown)
  const pairs = (media: typeof split.images) => media.map(({ url, name }) => [url, name])
  expect(split.text).toBe(text)
  expect(pairs(split.images)).toEqual(images)
  expect(pairs(split.videos)).toEqual(videos)
})
