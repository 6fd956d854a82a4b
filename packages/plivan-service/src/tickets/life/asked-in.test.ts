import { expect, test, vi } from 'vitest'
import { DEMO_SHOP } from '../../testing/demo-shop.ts'
import { readRequests } from './asked-in.ts'
import { asksForFigures } from './asks-for-figures.ts'

const shop = { ...DEMO_SHOP, house: { name: 'Fern & Ember', logo: null } }

type Chat = Omit<Parameters<typeof readRequests>[0], 'requests'>

/** Reads the texts of a chat. The last `open` ones change a plan that was never run. */
const askedBy = ({ texts, open, ...chat }: Chat & { texts: string[]; open: number }) =>
  readRequests({
    ...chat,
    requests: texts.map((text, at) => ({
      text,
      isOpen: at > texts.length - open,
      isForFigures: asksForFigures(text),
    })),
  })

const [DARK, WIDE] = [{ tone: 'dark' }, { shape: '16:9' }]

const jobsOf = (texts: string[], open = 1) =>
  askedBy({ texts, ...shop, open }).jobs.map(
    ({ count, media, product }) => `${count} ${media} ${product ?? 'of something'}`,
  )

const ONE_REDUCED = 'A video of the mug with 20% off and one of the lamp'
const BOTH_REDUCED = 'Videos of the mug and the lamp, 20% off'
const [MUG, LAMP] = ['speckle-mug', 'dusk-lamp']

test.each([
  [[ONE_REDUCED], '20% off', [MUG]],
  [['A video of the mug, 20% off, and one of the lamp'], '20% off', [MUG]],
  [['A video of the mug with 20% off and one of this'], '20% off', [MUG]],
  [['A video of the mug and one of the lamp. The mug is 20% off'], '20% off', [MUG]],
  [['A video of the mug and one of the lamp, the mug is 20% off'], '20% off', [MUG]],
  [['A video of the lamp and a picture of the mug, 20% off for the mug'], '20% off', [MUG]],
  [['A video of the mug, one of the lamp with 20% off, the mug one slower'], '20% off', undefined],
  [['20% off on the mug. A video of it and one of the lamp'], '20% off', [MUG]],
  [['A video of the mug with 20% off and the same for the lamp'], '20% off', undefined],
  [['Two videos of the mug, one with 20% off'], '20% off', undefined],
  [['A video of the mug, only 5 left, and one of the lamp'], undefined, [MUG]],
  [['A video of the mug and one of the lamp. Everything is 20% off'], '20% off', undefined],
  [['A video of the mug, 20% off', 'And one of the lamp'], '20% off', [MUG]],
  [['A video of the mug, 20% off', 'The same for the lamp'], '20% off', undefined],
  [['A video of the mug, 20% off', 'The same for the lamp at full price'], '20% off', [MUG]],
  [['A video of the mug, 20% off', 'Make it one of the lamp'], '20% off', undefined],
  [[ONE_REDUCED, '20% off both'], '20% off', undefined],
  [[ONE_REDUCED, '20% off'], '20% off', undefined],
  [[ONE_REDUCED, 'The lamp is 20% off too'], '20% off', [MUG, LAMP]],
  [[ONE_REDUCED, 'Make it 30% off'], '30% off', [MUG]],
  [[ONE_REDUCED, 'The mug 30% off and the lamp 30% off'], '30% off', undefined],
  [[ONE_REDUCED, 'Only the lamp'], '20% off', [MUG]],
  [[ONE_REDUCED, 'Only the lamp', 'Make it 30% off'], '30% off', undefined],
  [[ONE_REDUCED, 'No discount on the mug'], undefined, undefined],
  [[BOTH_REDUCED, 'No discount on the lamp'], '20% off', [MUG]],
  [[BOTH_REDUCED, 'Only the mug is 20% off'], '20% off', [MUG]],
  [[BOTH_REDUCED, 'The lamp is 10% off'], '10% off', [LAMP]],
  [[ONE_REDUCED, 'The lamp: 2 for $40'], undefined, [LAMP]],
])('%j means the discount “%s” for %j', (texts, saved, reduced) => {
  const { offer } = askedBy({ texts, ...shop, open: texts.length })
  expect([offer.saved, offer.reduced]).toEqual([saved, reduced])
})

test.each<[string, string[]]>([
  ['Three 15-second videos for the Hearth candle', ['3 video hearth-candle']],
  ['Two pictures of the Hand Wash. Guests look at the soap.', ['2 image rosemary-hand-wash']],
  ['Two pictures of the Hand Wash, and the soap in it', ['2 image rosemary-hand-wash']],
  [
    'Three videos: the candle, the soap and the mug',
    ['1 video hearth-candle', '1 video soap-trio', '1 video speckle-mug'],
  ],
  ['A 30 second reel of a mug and a vase', ['1 video speckle-mug', '1 video fluted-vase']],
  ['2 square pictures and one video', ['2 image of something', '1 video of something']],
  [
    'A video of the lamp and two pictures of the teapot',
    ['1 video dusk-lamp', '2 image stone-teapot'],
  ],
  [
    'Two videos: one of the mug and one of the vase',
    ['1 video speckle-mug', '1 video fluted-vase'],
  ],
  ['Pictures: 2 of the mug, 1 of the lamp', ['2 image speckle-mug', '1 image dusk-lamp']],
  ['A two minute video of the lamp for my 3 best customers', ['1 video dusk-lamp']],
  ['No pictures. A video of the mug, not the lamp!', ['1 video speckle-mug']],
  ['A video of the lamp with three different openings', ['3 video dusk-lamp']],
  ['One video for the mug, one for the vase', ['1 video speckle-mug', '1 video fluted-vase']],
  ['mug pics, 3', ['3 image speckle-mug']],
  ['Two ads for the lamp: a video and a picture', ['1 video dusk-lamp', '1 image dusk-lamp']],
  ['Two versions of a video and a picture of the lamp', ['2 video dusk-lamp', '2 image dusk-lamp']],
  [
    'Two versions of each: a video and a picture of the lamp',
    ['2 video dusk-lamp', '2 image dusk-lamp'],
  ],
  ['A carousel with three pictures of the mug', ['3 image speckle-mug']],
  ['A reel and a Facebook post for the mug', ['1 video speckle-mug', '1 image speckle-mug']],
  ['Two posts and a story for the mug', ['2 image speckle-mug', '1 video speckle-mug']],
  ['3 posts for the mug, 2 reels for the lamp', ['3 image speckle-mug', '2 video dusk-lamp']],
  ['Two pictures of the mug - a post and a story', ['2 image speckle-mug']],
  ['Two ads for the mug, one for the lamp', ['2 video speckle-mug', '1 video dusk-lamp']],
  ['A video of the mug, 2 mugs for $30', ['1 video speckle-mug']],
  [
    'A video with calm music for the mug and the lamp',
    ['1 video speckle-mug', '1 video dusk-lamp'],
  ],
  ['A video of the mug. Don’t forget the lamp!', ['1 video speckle-mug', '1 video dusk-lamp']],
  ['Two ads: the mug and the lamp', ['1 video speckle-mug', '1 video dusk-lamp']],
  [
    'The mug is now $20 and the lamp is now $99. One video each.',
    ['1 video speckle-mug', '1 video dusk-lamp'],
  ],
  ['A video of the mug for our story and a post', ['1 video speckle-mug']],
  ['A video of the mug and a short story about rain', ['1 video speckle-mug']],
  ['Two pictures of the mug: one post, one story', ['2 image speckle-mug']],
  ['An Instagram post, a picture of the mug', ['1 image speckle-mug']],
  ['Just a quick Instagram post of the mug', ['1 image speckle-mug']],
  ['Do you do pictures too? I need one of the mug', ['1 image speckle-mug']],
  ['4 posts for the lamp, 2 videos, 2 pictures', ['2 video dusk-lamp', '2 image dusk-lamp']],
  ['4 ads for the lamp', ['4 video dusk-lamp']],
  ['A video like this one for the lamp', ['1 video dusk-lamp']],
  ['The lamp video did great, 2 more like that one but shorter', ['2 video dusk-lamp']],
  ['4 ads for the lamp, 2 videos, 2 pictures', ['2 video dusk-lamp', '2 image dusk-lamp']],
  ['We sell mugs and lamps. A video of the Dusk lamp', ['1 video dusk-lamp']],
  ['2 videos, one for each: the mug and the lamp', ['1 video speckle-mug', '1 video dusk-lamp']],
  ['A video of the lamp with footage of the sea', ['1 video dusk-lamp']],
  ['Forget the mug, do the vase', ['1 video fluted-vase']],
  ["Don't make a video, make it a picture", ['1 image of something']],
  ['A video, no wait, two videos of the mug', ['2 video speckle-mug']],
  ['I would rather have pictures than videos. The mug, please.', ['1 image speckle-mug']],
  ['A video of the mug, no, sorry, of the vase', ['1 video fluted-vase']],
  ['Replace the mug with the lamp', ['1 video dusk-lamp']],
  ['a couple of pics of the lamp', ['2 image dusk-lamp']],
  ['two vidoes of the Dusk lamp pls', ['2 video dusk-lamp']],
  ['No, a picture of the mug. Two, actually.', ['2 image speckle-mug']],
  ['A video of the mug, between 10 and 15 seconds', ['1 video speckle-mug']],
  ['A video of the mug for 12/05', ['1 video speckle-mug']],
  ['A video of the mug for an Instagram reel', ['1 video speckle-mug']],
  ['For my reels, a picture of the mug', ['1 image speckle-mug']],
  ['A picture of the mug for people who give gifts', ['1 image speckle-mug']],
  ['A picture of the mug for people who love candles', ['1 image speckle-mug']],
  ['Show the mug in our gift box in a video', ['1 video speckle-mug']],
  [
    'A video of the mug in English and the vase in German',
    ['1 video speckle-mug', '1 video fluted-vase'],
  ],
  ['A picture of the mug, and one for a reel', ['1 image speckle-mug', '1 video speckle-mug']],
  ['A square picture of the mug and a wide one', ['2 image speckle-mug']],
  ['2 tall videos of the mug and 1 wide', ['3 video speckle-mug']],
  ['A video of the mug for men and one for women', ['2 video speckle-mug']],
  ['A video of the mug and one more thing: no music', ['1 video speckle-mug']],
  ['2 videos of the lamp, same for the mug', ['2 video dusk-lamp', '2 video speckle-mug']],
  [
    '3 vids mug, lamp and vase, 10 sec each',
    ['1 video speckle-mug', '1 video dusk-lamp', '1 video fluted-vase'],
  ],
  ['Mug: 2 videos, vase: 1 picture', ['2 video speckle-mug', '1 image fluted-vase']],
  ['A square video of the mug for Facebook and a tall one for TikTok', ['2 video speckle-mug']],
  ['A video of the mug like the one for the lamp', ['1 video speckle-mug']],
  ['a reel 4 the lamp', ['1 video dusk-lamp']],
  [
    'A mug video, a lamp video and a picture of each',
    ['1 video speckle-mug', '1 video dusk-lamp', '1 image speckle-mug', '1 image dusk-lamp'],
  ],
  ['picture mug 2x and video mug 1x', ['2 image speckle-mug', '1 video speckle-mug']],
  ['mug vid 20 sec, lamp vid 10 sec', ['1 video speckle-mug', '1 video dusk-lamp']],
  ['A video of the mug with 2 lines “A” and “B”', ['1 video speckle-mug']],
  ['A video of the mug. We open at 9', ['1 video speckle-mug']],
  ['video mug and also picture', ['1 video speckle-mug', '1 image speckle-mug']],
  ['2 videos of the mug and one should be wide', ['2 video speckle-mug']],
  ['a 15 sec video of the mug and a 30 sec one', ['1 video speckle-mug', '1 video speckle-mug']],
  ['80 clips of the Pebble diffuser', ['8 video pebble-diffuser']],
  ['A video of mug number 3', ['1 video speckle-mug']],
  ['A video of the mug, 2 for 1', ['1 video speckle-mug']],
  ['2 mug videos, one long one short', ['1 video speckle-mug', '1 video speckle-mug']],
  ['A video of the mug, a 30s and a 15s cut', ['1 video speckle-mug', '1 video speckle-mug']],
  ['A video of the mug, $65 for all three', ['1 video speckle-mug']],
  ['Two mug videos', ['2 video speckle-mug']],
  ['Two mug videos and a lamp picture', ['2 video speckle-mug', '1 image dusk-lamp']],
  ['Two mug videos and one lamp video', ['2 video speckle-mug', '1 video dusk-lamp']],
  ['A video of the Fluted vase lamp', ['1 video fluted-vase']],
  ['A video of our lovely Fluted vase lamp', ['1 video fluted-vase']],
  ['2 videos Fluted vase lamp', ['2 video fluted-vase']],
  ['One video each\nFluted vase\nlamp', ['1 video fluted-vase', '1 video dusk-lamp']],
  ['2 videos:\nFluted vase\nlamp', ['1 video fluted-vase', '1 video dusk-lamp']],
  ['2 mug videos 1 lamp video', ['2 video speckle-mug', '1 video dusk-lamp']],
  ['A video of the mug. Dusk lamp picture', ['1 video speckle-mug', '1 image dusk-lamp']],
  ['A video of the mug, two of the vase', ['1 video speckle-mug', '2 video fluted-vase']],
  ['A video of the mug. There are four', ['1 video speckle-mug']],
  ['A picture of the mug, it is 10 cm x 12 cm', ['1 image speckle-mug']],
  ['A video of the mug, at Vestergade 12, Aarhus', ['1 video speckle-mug']],
  [
    'Two videos, one of the mug and another of the vase',
    ['1 video speckle-mug', '1 video fluted-vase'],
  ],
  [
    'Two pictures of the mug, the Dusk lamp in two videos',
    ['2 image speckle-mug', '2 video dusk-lamp'],
  ],
  ['Videos of the mug, not Dusk lamp', ['1 video speckle-mug']],
  ['A video of the mug in the style of a horror movie', ['1 video speckle-mug']],
  ['Use the photo from our website for the mug video', ['1 video speckle-mug']],
  [
    'I would like a video of the mug. I’d also like a picture.',
    ['1 video speckle-mug', '1 image speckle-mug'],
  ],
  ['A 10 second cut of the mug video', ['1 video speckle-mug']],
  [
    '1. Video of the Dusk lamp\n2. Picture of the mug\n\nKind regards,\nMette',
    ['1 video dusk-lamp', '1 image speckle-mug'],
  ],
  // The operator is asked which product is meant.
  ['A video for each of my candles', ['1 video of something']],
  ['14 videos, one for each product', ['1 video of something']],
  ['Two videos of the mug, then one for each product', ['2 video speckle-mug']],
  ['Two videos of the mug, one as a gift and one for summer', ['2 video speckle-mug']],
  [
    'Two short funny Instagram videos of the mug, 1 as a gift and 1 for work',
    ['2 video speckle-mug'],
  ],
  [
    'Two videos of the mug from my photo, one as a gift and one for summer',
    ['2 video speckle-mug'],
  ],
  ['Videos of the mug, one as a gift and one for summer', ['2 video speckle-mug']],
  ['8 second videos of the mug, one as a gift and one for summer', ['2 video speckle-mug']],
  ['One video with both the mug and the vase', ['1 video of something']],
  // The video is made from these pictures, so none are ordered.
  ['Make a video from these photos', ['1 video of something']],
  ['A video of the mug. Here is a photo', ['1 video speckle-mug']],
  ['Photo and logo attached. A video of the mug', ['1 video speckle-mug']],
  ['Here is our logo and a photo. A video of the mug', ['1 video speckle-mug']],
  ['New photo of the mug, can you make a video?', ['1 video speckle-mug']],
  [
    'New photo of the mug, can you also make a video?',
    ['1 image speckle-mug', '1 video speckle-mug'],
  ],
  [
    'New picture of the mug. Can you make a video of the lamp?',
    ['1 image speckle-mug', '1 video dusk-lamp'],
  ],
  ['This is our new photo of the mug. A video, please', ['1 video speckle-mug']],
  ['A 15 second video of the mug from these two clips', ['1 video speckle-mug']],
  ['A video of the mug out of 3 clips', ['1 video speckle-mug']],
  ['Cut a video of the mug with my two videos', ['1 video speckle-mug']],
  ['Use my two clips for a video of the mug', ['1 video speckle-mug']],
  ['Two videos of the mug from my three photos', ['2 video speckle-mug']],
  ['I have some nice pictures, can you make a video?', ['1 video of something']],
  ['Haven’t got a photo yet. Can you make a video anyway?', ['1 video of something']],
  ['As you can see in the picture, it is red. A video', ['1 video of something']],
  ['Wedding photos from €900. Can you make a video?', ['1 video of something']],
  ['A picture frame that everyone picks up. A video', ['1 video of something']],
  ['Pictures for my shop. A video too', ['1 image of something', '1 video of something']],
  ['Some nice pics of the mug', ['2 image speckle-mug']],
  ['I took about 10 photos of this chair. Could I get an ad?', ['1 video of something']],
  ['A 3 piece sofa video', ['1 video of something']],
  ['From the lamp two videos and a picture', ['2 video dusk-lamp', '1 image dusk-lamp']],
  ['Speckle mug: video. Dusk lamp: picture', ['1 video speckle-mug', '1 image dusk-lamp']],
  ['A video of the Speckle mug: film it outside', ['1 video speckle-mug']],
  ['A 12.5 second video of the mug', ['1 video speckle-mug']],
  ['Something nice for Fern & Ember', ['1 video of something']],
  ['Which ads had the best results?', []],
])('“%s” orders %j', (text, jobs) => {
  expect(jobsOf([text])).toEqual(jobs)
})

test.each<[string, string, string[]]>([
  ['4 pictures of the lamp', 'a bit shorter', ['4 image dusk-lamp']],
  ['4 pictures of the lamp', 'show me the numbers', []],
  ['Two videos of the lamp', 'make it three', ['3 video dusk-lamp']],
  ['Two videos of the lamp', 'Make that three', ['3 video dusk-lamp']],
  ['Two videos of the lamp', 'Drop one', ['1 video dusk-lamp']],
  ['Two videos of the lamp', 'one more video, please', ['3 video dusk-lamp']],
  ['Two videos of the lamp', 'Pictures instead of videos', ['2 image dusk-lamp']],
  [
    'Two videos of the lamp',
    'the second one with the mug',
    ['1 video dusk-lamp', '1 video speckle-mug'],
  ],
  [
    'Two videos of the lamp',
    'The second: with the mug',
    ['1 video dusk-lamp', '1 video speckle-mug'],
  ],
  ['A video of the lamp', 'And a picture of it too', ['1 video dusk-lamp', '1 image dusk-lamp']],
  [
    'Two videos of the lamp',
    'The same for the mug too',
    ['2 video dusk-lamp', '2 video speckle-mug'],
  ],
  ['A video of the lamp', 'The mug picture, darker', ['1 image speckle-mug']],
  ['Two videos of the lamp', 'A mug video', ['1 video speckle-mug']],
  ['Two videos of the lamp', 'Mug video, vase pic', ['1 video speckle-mug', '1 image fluted-vase']],
  ['A video of the lamp', 'Add 2 mug pictures', ['1 video dusk-lamp', '2 image speckle-mug']],
  ['A video of the lamp and the mug', 'Only the Dusk lamp video', ['1 video dusk-lamp']],
  [
    'A picture of the lamp and the mug',
    'The Dusk lamp video slower',
    ['1 image dusk-lamp', '1 image speckle-mug'],
  ],
  [
    'A picture of the lamp',
    'Add the Dusk lamp video, slower',
    ['1 image dusk-lamp', '1 video dusk-lamp'],
  ],
  ['A video of the lamp', 'Same for the mug', ['1 video dusk-lamp', '1 video speckle-mug']],
  [
    'A video of the lamp and 3 pictures of the mug',
    'Pictures of the vase instead',
    ['1 video dusk-lamp', '3 image fluted-vase'],
  ],
  ['A video of the lamp', 'Show two lamps', ['1 video dusk-lamp']],
  ['Two videos of the mug', 'Remove the lamp', ['2 video speckle-mug']],
  ['A video of the lamp', 'a 30 sec version too', ['1 video dusk-lamp', '1 video dusk-lamp']],
  ['A video of the lamp', 'yes and one for the mug', ['1 video dusk-lamp', '1 video speckle-mug']],
  ['A video of the lamp', 'one more but wide', ['2 video dusk-lamp']],
  ['A video of the lamp', 'then 2 more for the feed', ['3 video dusk-lamp']],
  ['A video of the lamp', 'add only 10 spots left', ['1 video dusk-lamp']],
  ['A video of the lamp', 'cut it down to 10', ['1 video dusk-lamp']],
  ['3 pictures of the lamp', '4 would be grand', ['4 image dusk-lamp']],
  ['3 pictures of the lamp', 'just the one please', ['1 image dusk-lamp']],
  ['4 pictures of the lamp', 'only 2 and a video', ['2 image dusk-lamp', '1 video dusk-lamp']],
  ['A video of the lamp', 'brighter too', ['1 video dusk-lamp']],
  [
    'A video of the lamp',
    'Two pictures too, then I can print them',
    ['1 video dusk-lamp', '2 image dusk-lamp'],
  ],
  ['A video of the lamp', 'add one more line “Only today”', ['1 video dusk-lamp']],
  ['A video of the lamp', 'one thing: make it slower too', ['1 video dusk-lamp']],
  ['A video of the lamp', 'two of the mug', ['2 video speckle-mug']],
  ['A video of the lamp', 'Not the lamp, the mug', ['1 video speckle-mug']],
  [
    '2 pictures of the mug',
    'Make them for the lamp too',
    ['2 image speckle-mug', '2 image dusk-lamp'],
  ],
  ['A video of the lamp', 'Sorry, I meant the mug', ['1 video speckle-mug']],
  ['A video of the lamp', 'Add a picture with “Hi”', ['1 video dusk-lamp', '1 image dusk-lamp']],
  ['A video of the lamp', 'Add “Hi” and a picture', ['1 video dusk-lamp', '1 image dusk-lamp']],
  ['A video of the lamp', 'The video should be 30 seconds long', ['1 video dusk-lamp']],
])('“%s”, changed by “%s” before it is made, orders %j', (request, change, jobs) => {
  expect(jobsOf([request, change], 2)).toEqual(jobs)
})

test('a plan for a video and a picture of the same product loses only the one that is refused', () => {
  const texts = ['A video of the lamp and the mug', 'Also a picture of each']
  const left = ['1 video dusk-lamp', '1 video speckle-mug', '1 image dusk-lamp']
  for (const change of ['Leave out the picture of the mug', 'Without the mug picture']) {
    expect(jobsOf([...texts, change], 3)).toEqual(left)
  }
})

test.each([
  ['A picture instead of the video of the lamp', ['1 image dusk-lamp', '1 image speckle-mug']],
  ['A picture instead of the lamp video', ['1 image dusk-lamp', '1 image speckle-mug']],
  ['A video instead of the picture', ['1 video dusk-lamp', '1 video speckle-mug']],
  ['Pictures instead', ['1 image dusk-lamp', '1 image speckle-mug']],
  ['A video of the mug instead of the lamp', ['1 video speckle-mug', '1 image speckle-mug']],
  [
    'Replace the mug picture with a video of the vase',
    ['1 video dusk-lamp', '1 video fluted-vase'],
  ],
  ['Only a picture of the mug', ['1 image speckle-mug']],
  // The mug has no video, only a picture.
  ['Leave out the mug video', ['1 video dusk-lamp']],
  // This photo may be the one that the video shows.
  ['Leave out the photo of the lamp', ['1 video dusk-lamp', '1 image speckle-mug']],
  ['Just a video, no picture', ['1 video dusk-lamp']],
  ['No picture, two videos', ['2 video dusk-lamp']],
  ['A video of the lamp, only 10 seconds', ['1 video dusk-lamp', '1 image speckle-mug']],
  ['Replace the picture with a darker one', ['1 video dusk-lamp', '1 image speckle-mug']],
  ['Replace the video with a shorter video', ['1 video dusk-lamp', '1 image speckle-mug']],
  ['Also a picture for all my customers', ['1 video dusk-lamp', '2 image speckle-mug']],
])('of a video of the lamp and a picture of the mug, “%s” leaves %j', (change, jobs) => {
  expect(jobsOf(['A video of the lamp and a picture of the mug', change], 2)).toEqual(jobs)
})

test('correcting the product keeps the number of videos', () => {
  for (const change of ['I meant the vase, not the mug', 'The vase instead of the mug'])
    expect(jobsOf(['Two videos of the mug', change])).toEqual(['2 video fluted-vase'])
})

test('a change to a plan of several jobs keeps the jobs that it does not mention', () => {
  const request = 'A video of the lamp and a picture of the mug'
  expect(jobsOf([request, 'two pictures of the mug'], 2)).toEqual([
    '1 video dusk-lamp',
    '2 image speckle-mug',
  ])
  expect(jobsOf([request, 'without the picture'], 2)).toEqual(['1 video dusk-lamp'])
  expect(jobsOf([request, 'drop the picture'], 2)).toEqual(['1 video dusk-lamp'])
  expect(jobsOf([request, 'remove the picture'], 2)).toEqual(['1 video dusk-lamp'])
  expect(jobsOf([request, 'remove the mug'], 2)).toEqual(['1 video dusk-lamp'])
  expect(jobsOf([request, 'only the picture'], 2)).toEqual(['1 image speckle-mug'])
  expect(jobsOf([request, 'two of each'], 2)).toEqual(['2 video dusk-lamp', '2 image speckle-mug'])
  expect(jobsOf([request, '3 pictures'], 2)).toEqual(['1 video dusk-lamp', '3 image speckle-mug'])
  expect(jobsOf([request, 'two of the mug'], 2)).toEqual([
    '1 video dusk-lamp',
    '2 image speckle-mug',
  ])
  for (const change of [
    'The vase instead of the mug',
    'Replace the mug with the vase',
    'Make the mug one for the vase instead',
    'The second one should be the vase',
  ]) {
    expect(jobsOf([request, change], 2)).toEqual(['1 video dusk-lamp', '1 image fluted-vase'])
  }
  for (const changes of [
    ['The lamp one square', 'The last one wide'],
    ['The lamp square, the mug wide'],
    ['The first one square, the other one wide'],
    ['The Dusk lamp video square', 'The Speckle mug picture wide'],
  ]) {
    const texts = [request, ...changes]
    const { jobs } = askedBy({ texts, ...shop, open: texts.length })
    expect(jobs.map(({ each }) => each)).toEqual([[{ shape: '1:1' }], [{ shape: '16:9' }]])
  }
  for (const change of [
    'the video of the lamp in square',
    'Make the lamp square',
    'video square',
  ]) {
    const { jobs, wishes } = askedBy({ texts: [request, change], ...shop, open: 2 })
    expect(jobs.map(({ each }) => each)).toEqual([[{ shape: '1:1' }], undefined])
    expect(wishes).toEqual({})
  }
  expect(jobsOf([request, 'make the first 5 seconds faster'], 2)).toHaveLength(2)
  const texts = [request, 'Plus a square picture of the vase']
  const { jobs, wishes } = askedBy({ texts, ...shop, open: 2 })
  expect(jobs.map(({ each }) => each)).toEqual([undefined, undefined, [{ shape: '1:1' }]])
  expect(wishes).toEqual({})
  const all = askedBy({
    texts: [request, 'Plus a picture of the vase, all square'],
    ...shop,
    open: 2,
  })
  expect(all.wishes).toEqual({ shape: '1:1' })
})

test.each<[string, string[]]>([
  ['Without the second one', ['1 video dusk-lamp', '1 video fluted-vase']],
  ['Without the lamp and the mug', ['1 video fluted-vase']],
  ['Leave the second one out', ['1 video dusk-lamp', '1 video fluted-vase']],
  ['Only the teapot, not the lamp', ['1 video stone-teapot']],
  ['The mug as a picture', ['1 video dusk-lamp', '1 image speckle-mug', '1 video fluted-vase']],
  ['Pictures instead', ['1 image dusk-lamp', '1 image speckle-mug', '1 image fluted-vase']],
  [
    'Two of the mug, one of them dark',
    ['1 video dusk-lamp', '2 video speckle-mug', '1 video fluted-vase'],
  ],
  ['One more of the last one', ['1 video dusk-lamp', '1 video speckle-mug', '2 video fluted-vase']],
  ['Another one for each', ['2 video dusk-lamp', '2 video speckle-mug', '2 video fluted-vase']],
  ['Leave out the video of the mug', ['1 video dusk-lamp', '1 video fluted-vase']],
  ['Leave out the lamp video and the mug video', ['1 video fluted-vase']],
  [
    'Pictures instead of the lamp and the mug',
    ['1 image dusk-lamp', '1 image speckle-mug', '1 video fluted-vase'],
  ],
  ...['A picture instead of the second video', 'Pictures instead of the videos of the mug'].map(
    (change): [string, string[]] => [
      change,
      ['1 video dusk-lamp', '1 image speckle-mug', '1 video fluted-vase'],
    ],
  ),
  ...['Also a picture of each', 'Also a picture of all three', 'Pictures too, please'].map(
    (change): [string, string[]] => [
      change,
      ['video', 'image'].flatMap((media) =>
        ['dusk-lamp', 'speckle-mug', 'fluted-vase'].map((product) => `1 ${media} ${product}`),
      ),
    ],
  ),
])('of a plan for three products, “%s” leaves %j', (change, jobs) => {
  expect(jobsOf(['A video of the lamp, the mug and the vase', change], 2)).toEqual(jobs)
})

test.each([
  ['The lamp and the mug darker, the vase slower', [DARK, DARK, { pace: 'slow' }], {}],
  ['The lamp is fine, the last video darker', [{}, {}, DARK], {}],
  ['The mug wide, the lamp darker, with calm music', [DARK, WIDE, {}], { music: 'calm' }],
  ['The lamp darker but the mug wide', [DARK, WIDE, {}], {}],
  ['The lamp darker but keep the mug as it is', [DARK, {}, {}], {}],
  ['The mug picture darker', [{}, DARK, {}], {}],
  ['The mug darker than the lamp', [{}, DARK, {}], {}],
  ['Write “Hello” on the second one', [{}, { lines: ['Hello'] }, {}], {}],
  ['The first one with the text “Hi”, the last one wide', [{ lines: ['Hi'] }, {}, WIDE], {}],
  ['Make all three wide', [{}, {}, {}], WIDE],
  ['The mug 20 seconds long. / The mug 5 seconds longer', [{}, { seconds: 25 }, {}], {}],
  ['The mug one second longer', [{}, { seconds: 16 }, {}], {}],
])('“%s” changes only those results of a plan that it names', (changes, each, all) => {
  const texts = ['A video of the lamp, the mug and the vase', ...changes.split(' / ')]
  const { jobs, wishes } = askedBy({ texts, ...shop, open: texts.length })
  expect(jobs.map((job) => job.each?.[0] ?? {})).toEqual(each)
  expect(wishes).toEqual(all)
})

test.each([
  'No music pls, I add my own sound',
  'No music pls I add my own sound',
  'Take the music off, the radio’s on in here',
  'I’d rather have it brighter, it looks like rain',
  'Put “Hi” on it somewhere',
])('a plan leaves out nothing of “%s”', (text) => {
  const texts = ['A video of the lamp', text]
  expect(askedBy({ texts, ...shop, open: 2 })).toMatchObject({
    isUnderstood: true,
    unread: [],
  })
})

test('a very long change of a plan is read in time', () => {
  const texts = ['A video of the lamp and the mug', 'the mug '.repeat(1250)]
  expect(jobsOf(texts, 2)).toEqual(['1 video dusk-lamp', '1 video speckle-mug'])
})

test.each([
  ['A video', 'Make it two, one square', [{ shape: '1:1' }, {}]],
  ['A video', 'Two videos, one square', [{ shape: '1:1' }, {}]],
  ['Two videos, one square', 'Only the Dusk lamp videos', [{ shape: '1:1' }, {}]],
  ['Two videos', 'Second one square', [{}, { shape: '1:1' }]],
  ['Two videos', 'Put “Hi” on the second one', [{}, { lines: ['Hi'] }]],
  ['Two videos', 'Number 2 square', [{}, { shape: '1:1' }]],
  [
    'Three videos, one square, one wide, one tall',
    'Drop the first one',
    [{ shape: '16:9' }, { shape: '9:16' }],
  ],
  [
    'Three videos, one square, one wide, one tall',
    'The square one can go',
    [{ shape: '16:9' }, { shape: '9:16' }],
  ],
  ['A video', 'Could we have a square one as well?', [{}, { shape: '1:1' }]],
  ['Two videos, one square', 'Make the tall one wide', [{ shape: '1:1' }, { shape: '16:9' }]],
  ['Two videos', 'Calm music for the second one', [{}, { music: 'calm' }]],
  ['Two videos', 'Add “Hi” to the last one', [{}, { lines: ['Hi'] }]],
  ['Two videos', 'Only the second one, brighter', [{}, { tone: 'light' }]],
])('%s: “%s” leaves the others as they were', (start, text, each) => {
  const { jobs } = askedBy({ texts: [`The lamp. ${start}`, text], ...shop, open: 2 })
  expect(jobs).toMatchObject([{ count: 2, each }])
})

test.each([
  ['And a picture of the mug', ['1 image speckle-mug']],
  ['Now the same for the mug', ['1 video speckle-mug']],
  ['Two more videos like it', ['2 video dusk-lamp']],
  ['Two more of the mug', ['2 video speckle-mug']],
  ['30 sec version too', ['1 video dusk-lamp']],
  ['a new one', ['1 video dusk-lamp']],
  ['I need a new ad for Christmas', ['1 video dusk-lamp']],
  ['Now one with 20% off', ['1 video dusk-lamp']],
  ['Make me a beautiful ad', ['1 video dusk-lamp']],
  ['in square too', ['1 video dusk-lamp']],
  ['can i have this also in square', ['1 video dusk-lamp']],
  ['Make it wide. Also for the mug', ['1 video dusk-lamp', '1 video speckle-mug']],
  ['Make it wide and one for the mug', ['1 video dusk-lamp', '1 video speckle-mug']],
])('a finished video is followed by new work after “%s”', (text, jobs) => {
  const texts = ['A video of the lamp', text]
  expect(jobsOf(texts)).toEqual(jobs)
  expect(askedBy({ texts, ...shop, open: 1 }).isNew).toBe(true)
})

test.each([
  ['Four 30 second videos of the mug', 'An ad for the lamp', ['1 video dusk-lamp'], 15],
  ['A 30 second video of the mug', 'The same for the lamp', ['1 video dusk-lamp'], 30],
  ['Two 30 second videos of the mug', 'Same two videos for the lamp', ['2 video dusk-lamp'], 30],
  ['A 30 second video of the mug', 'One more', ['1 video speckle-mug'], 30],
  ['Two 30 second videos of the mug', 'The same again', ['2 video speckle-mug'], 30],
  ['Two videos of the mug', 'The same again but square', ['2 video speckle-mug'], 15],
  ['Two videos of the mug and the lamp', 'A new version of the lamp', ['1 video dusk-lamp'], 15],
])('after “%s”, “%s” orders %j of %i seconds', (request, text, jobs, seconds) => {
  expect(jobsOf([request, text])).toEqual(jobs)
  expect(askedBy({ texts: [request, text], ...shop, open: 1 }).seconds).toBe(seconds)
})

test('two finished videos are each made again in the shape that is asked for', () => {
  const made = ['1 video dusk-lamp', '1 video speckle-mug']
  expect(jobsOf(['A video of the lamp and the mug', 'One square and one tall'])).toEqual(made)
})

test.each(['That’s a good ad', 'A really great ad, thanks!', 'It should tell a story'])(
  '“%s” orders no other video',
  (text) => {
    expect(askedBy({ texts: ['A video of the lamp', text], ...shop, open: 1 }).isNew).toBe(false)
  },
)

test.each(['Make this one brighter too', 'And brighter', 'to dark', 'Not here\n2. Brighter'])(
  '“%s” changes the finished video',
  (text) => {
    const texts = ['A video of the lamp', text]
    expect(askedBy({ texts, ...shop, open: 1 })).toMatchObject({
      isNew: false,
      wishes: { tone: 'light' },
    })
  },
)

test.each([
  ['One square and one wide picture of the mug', [{ shape: '1:1' }, { shape: '16:9' }]],
  ['A square and a wide picture of the mug', [{ shape: '1:1' }, { shape: '16:9' }]],
  ['Two pictures of the mug, one bright, one dark', [{ tone: 'light' }, { tone: 'dark' }]],
  ['Two videos of the mug, one with music and one without', [{}, { music: null }]],
  ['A video of the mug with and without music', [{}, { music: null }]],
  [
    'Three pictures of the mug, the first square, the others upright',
    [{ shape: '1:1' }, { shape: '9:16' }, { shape: '9:16' }],
  ],
  ['1 vid for insta, 1 for youtube of the mug', [{}, { shape: '16:9' }]],
  ['3 pics of the mug 1 square 2 tall', [{ shape: '1:1' }, { shape: '9:16' }, { shape: '9:16' }]],
  ['2 pics of the mug, one with “Hot” one without', [{ lines: ['Hot'] }, { lines: [] }]],
  ['Three videos of the mug, two of them square', [{ shape: '1:1' }, { shape: '1:1' }, {}]],
  [
    'Two pictures of the mug: one says “Hot”, the other “Cold”',
    [{ lines: ['Hot'] }, { lines: ['Cold'] }],
  ],
])('“%s” gives each result its own wishes: %j', (text, each) => {
  const { jobs, wishes } = askedBy({ texts: [text], ...shop, open: 1 })
  expect(jobs).toMatchObject([{ count: each.length, each }])
  expect(wishes).toEqual({})
})

test.each([
  ['Three videos of the lamp, but only if they cost less than 500 credits'],
  ['A video or a picture of the lamp'],
  ['Delete my last video'],
  ['A video of the lamp for under 200 credits'],
])('“%s” is not understood, and does not affect the next plan', (text) => {
  expect(askedBy({ texts: [text], ...shop, open: 1 }).unclear).not.toEqual([])
  expect(jobsOf([text, 'A picture of the mug'], 2)).toEqual(['1 image speckle-mug'])
})

test.each([
  ['A video of the mug, post it on Monday', ['monday']],
  ['A 20% off everything picture of the mug today', []],
  ['A picture of the mug with 20% off, I need it this weekend', []],
  ['A picture of the mug with 20% off, by tomorrow please', []],
  ['I want to order a video of the mug by Friday', []],
  ['A video of the mug for our New Year’s sale, 20% off', []],
  ['A video of the mug for our New Year sale', ['sale']],
  ['A video of the mug for Easter, not Christmas', ['not christmas']],
  ['A video of the mug for Easter, because Christmas was quiet', []],
  ['A video of the mug, as a gift', []],
  ['One more video, same idea, but as a gift', ['as a gift']],
  ['A video of the mug, 15 and 30 seconds', ['15 and 30 seconds']],
  ['I need a video of the mug by Friday', []],
  ['A video of the mug, needed next week', []],
  ['A video of the mug by 24.12.', []],
  ['A video of the mug, because my sister loves it', []],
  ['We are open from 9. A video of the mug', []],
  ['Four videos of the mug for people who sleep in tents', []],
  ['For people who sleep in tents a video of the mug on a rock', ['rock']],
  ['A video of the mug in soft light. It is a perfect gift idea', []],
  ['A picture of the mug for a wall, 2:3', ['2:3']],
  [
    'A video of the mug like https://a.example/1 and b.example/2',
    ['https://a.example/1', 'b.example/2'],
  ],
  ['Hi, we sell toys. A video of the mug\n\nThanks!\nAnna Miller\n12 High Street, N1 9GU', []],
])('the plan for “%s” leaves out %j', (text, unread) => {
  expect(askedBy({ texts: [text], ...shop, open: 1 }).unread).toEqual(unread)
})

test.each([
  'A picture of the mug, price 18',
  "A picture of the mug. The price is wrong, it's 18",
  'A picture of the mug. the price is wrong, its 18',
  'A picture of the mug, the price is 18 now',
])('a price without a sign is in the shop’s money: %s', (text) => {
  const { offer } = askedBy({ texts: [text], ...shop, open: 1 })
  expect(offer).toEqual({ price: '$18' })
})

test.each([
  [
    'A warm video of the lamp and a square picture of the mug, both saying “Home”',
    [{ tone: 'warm' }, { shape: '1:1' }],
    { lines: ['Home'] },
  ],
  ['mug video 20 sec, lamp video 10 sec', [{ seconds: 20 }, { seconds: 10 }], {}],
  ['Two videos: the lamp wide, the mug square', [{ shape: '16:9' }, { shape: '1:1' }], {}],
  ['- lamp: 1 video, 10 sec\n- mug: 1 video, square', [{ seconds: 10 }, { shape: '1:1' }], {}],
])('each job in “%s” gets the wishes that are meant for it alone', (text, each, all) => {
  const { jobs, wishes } = askedBy({ texts: [text], ...shop, open: 1 })
  expect(jobs.flatMap((job) => job.each)).toEqual(each)
  expect(wishes).toEqual(all)
})

test.each(['Lantern (blue)', 'Lantern (blue', 'C++ lantern', '* Star', 'Dark video nights'])(
  'a product may be called “%s”',
  (name) => {
    const products = shop.products.map((product, at) => (at === 0 ? { ...product, name } : product))
    const { jobs, wishes } = askedBy({
      texts: [`Two videos of the ${name}, please`],
      ...shop,
      products,
      open: 1,
    })
    expect(jobs).toEqual([{ media: 'video', count: 2, product: products[0]?.slug }])
    expect(wishes).toEqual({})
  },
)

test('quoted words for a picture keep the name of the photographed product', () => {
  const texts = ['A picture of my candle that says “Light a candle tonight”']
  const called = [{ name: 'Candle', words: 'candle' }]
  const { wishes } = askedBy({ texts, ...shop, called, open: 1 })
  expect(wishes).toEqual({ lines: ['Light a candle tonight'] })
})

test.each([
  ['Pebble', 'A video of the Pebble diffuser, saying “New at Pebble”', 'pebble-diffuser'],
  ['Speck', 'A picture of Speck’s Speckle mug. It should say New at Speck', 'speckle-mug'],
])('the shop “%s” keeps its name in “%s”', (name, text, product) => {
  const house = { name, logo: null }
  const { jobs, wishes, unread } = askedBy({ ...shop, house, texts: [text], open: 1 })
  expect(jobs).toMatchObject([{ product }])
  expect({ wishes, unread }).toEqual({ wishes: { lines: [`New at ${name}`] }, unread: [] })
})

test.each([
  ['Speck', 'A video of the Speckle mug. End with Speck’s logo', ['logo']],
  ['Pebble diffuser', 'A video of the Speckle mug for Pebble diffuser', []],
])('the shop’s name “%s” is read neither as words nor as a product in “%s”', (name, text, left) => {
  const house = { name, logo: null }
  const { jobs, wishes, unread } = askedBy({ ...shop, house, texts: [text], open: 1 })
  expect(jobs).toMatchObject([{ product: 'speckle-mug' }])
  expect({ wishes, unread }).toEqual({ wishes: {}, unread: left })
})

test.each([
  ['How did Gift boxes do?', true, 1],
  ['Which ad of Gift boxes sells best?', true, 1],
  ['What does Gift boxes cost?', false, 1],
  ['How did you do the Gift boxes?', false, 0],
  ['Are my ads worth it?', true, 0],
  ['What did my ads cost this month?', true, 0],
  ['I need the numbers of this month for my boss', true, 0],
  ['What did this cost?', false, 0],
  ['How long does it take?', false, 0],
  ['Will the price be on these?', false, 0],
  ['Will you tell me what we spent last week?', true, 0],
  ['A video of the Gift boxes', false, 0],
])('“%s” asks for figures: %s, and reads the campaigns %i times', (text, isAboutAds, looks) => {
  const campaigns = vi.fn<() => { name: string }[]>(() => [{ name: 'Gift boxes' }])
  expect(asksForFigures(text, campaigns)).toBe(isAboutAds)
  expect(campaigns).toHaveBeenCalledTimes(looks)
})

test.each([
  ['2026-01-01', 'dusk-lamp'],
  ['2026-03-01', 'speckle-mug'],
])(
  '“the lamp” in a message written on %s means the product that had the name then',
  (time, product) => {
    const names: Record<string, [string, string]> = {
      'dusk-lamp': ['Dusk lamp', 'Moon light'],
      'speckle-mug': ['Speckle mug', 'Dusk lamp'],
    }
    const products = shop.products.map((each) => {
      const [former = each.name, name = each.name] = names[each.slug] ?? []
      return { ...each, name, formerNames: [{ name: former, until: '2026-02-01' }] }
    })
    const request = {
      text: 'A video of the lamp',
      createdAt: time,
      isOpen: false,
      isForFigures: false,
    }
    const { jobs } = readRequests({ ...shop, products, requests: [request] })
    expect(jobs).toMatchObject([{ product }])
  },
)
