import { expect, test } from 'vitest'
import type { Job } from '../../orders/job.ts'
import { readRequest } from '../../orders/read-request.ts'

const products = ['Mug', 'Lamp', 'Vase'].map((name) => ({ slug: name, name }))
const shown = (jobs: readonly Job[]) =>
  jobs.map(({ count, media, product, each }) =>
    [count, media, product, ...(each ?? []).flatMap((own) => Object.values(own))].join(' '),
  )
const MUG: Job = { media: 'video', count: 1, product: 'Mug' }
const LAMP: Job = { media: 'image', count: 1, product: 'Lamp' }

test.each([
  ['The lamp in a second video', ['1 video Mug', '1 video Lamp']],
  ['And a third picture, please', ['1 video Mug', '1 image Mug']],
  ['The mug should be the vase', ['1 video Vase']],
  ['A video of the mug, a 30s and a 15s cut', ['1 video Mug 30', '1 video Mug 15']],
  ['And the lamp. A picture', ['1 video Mug', '1 image Lamp']],
  ['The lamp too, please. A picture of it', ['1 video Mug', '1 image Lamp']],
  ['I don’t like this idea, another one please', ['1 video Mug']],
  ['We have too many mugs, take the lamp', ['1 video Lamp']],
  [
    'Add two pictures of the mug and one of the lamp',
    ['1 video Mug', '2 image Mug', '1 image Lamp'],
  ],
  ['Two pictures of the mug and one of the lamp instead', ['2 image Mug', '1 image Lamp']],
  ['Add a video and a picture of the lamp', ['1 video Mug', '1 video Lamp', '1 image Lamp']],
  ['A picture too please, a square one', ['1 video Mug', '1 image Mug 1:1']],
  ['Make it shorter. The lamp video was too long.', ['1 video Mug']],
  ['Make it three: mug, lamp, vase', ['1 video Mug', '1 video Lamp', '1 video Vase']],
  ['Two ads for the mug, one for the lamp', ['2 video Mug', '1 video Lamp']],
  ['A square and a wide picture of the mug', ['2 image Mug 1:1 16:9']],
  ['Add a square and a wide video of the lamp', ['1 video Mug', '2 video Lamp 1:1 16:9']],
  ['And the lamp for next week', ['1 video Mug', '1 video Lamp']],
  ['Add a lamp video with relaxed music', ['1 video Mug', '1 video Lamp calm']],
  ['I thought the lamp video was too dark', ['1 video Mug']],
  ['The lamp video looked too dark in the feed', ['1 video Mug']],
  ['I want a lamp video that is relaxed and slow', ['1 video Lamp']],
  ['It should be of the lamp, not of the mug', ['1 video Lamp']],
])('of a plan for a video of the mug, “%s” leaves %j', (text, planned) => {
  const { jobs } = readRequest(text, { products, earlier: { jobs: [MUG], isOpen: true } })
  expect(shown(jobs)).toEqual(planned)
})

test.each([
  ['The lamp should be the vase', ['1 video Mug', '1 image Vase']],
  ['1: darker 2: brighter', ['1 video Mug dark', '1 image Lamp light']],
  ['1: darker\n2: brighter', ['1 video Mug dark', '1 image Lamp light']],
  ['Brighter on the first, darker on the second', ['1 video Mug light', '1 image Lamp dark']],
  ['The mug darker. The rest is great', ['1 video Mug dark', '1 image Lamp']],
  ['Only the lamp. The rest is great', ['1 image Lamp']],
  ['Pictures: 2 of the lamp, 1 of the mug', ['1 video Mug', '2 image Lamp', '1 image Mug']],
  ['The same for the vase', ['1 video Mug', '1 image Lamp', '2 image Vase']],
  ['Yes to the mug, no to the lamp', ['1 video Mug']],
  ['Just do the mug for now and the lamp another time', ['1 video Mug']],
  ['The lamp first, the mug later', ['1 image Lamp']],
  ['The lamp for next week’s market', ['1 video Mug', '1 image Lamp']],
  ['The price on the picture, not on the video', ['1 video Mug', '1 image Lamp']],
  ['The video slower, and a wide shape on the picture', ['1 video Mug slow', '1 image Lamp 16:9']],
  ['Leave the video as it is, the picture should be wide', ['1 video Mug', '1 image Lamp 16:9']],
  ['And a second picture, same thing but wide', ['1 video Mug', '2 image Lamp 16:9']],
  ['2 pictures, not 1', ['1 video Mug', '2 image Lamp']],
  ['The lamp slower', ['1 video Mug', '1 image Lamp slow']],
  ['The first one wide. Actually, the second one is perfect', ['1 video Mug 16:9', '1 image Lamp']],
  ['Three of each', ['3 video Mug', '3 image Lamp']],
  ['Make the pictures three and leave the video', ['1 video Mug', '3 image Lamp']],
  ['Just one picture and the video', ['1 video Mug', '1 image Lamp']],
  ['One more of each', ['2 video Mug', '2 image Lamp']],
  ['Change both to pictures', ['1 image Mug', '1 image Lamp']],
  ['Change one video to the lamp', ['1 video Lamp', '1 image Lamp']],
  ['Replace both with a video of the vase', ['1 video Vase']],
  ['Instead of the video I’d like a picture', ['1 image Mug', '1 image Lamp']],
  ['The mug now, the lamp for later', ['1 video Mug']],
  ['Swap them: video for the lamp, picture for the mug', ['1 video Lamp', '1 image Mug']],
  ['Other way round: a picture of the mug, a video of the lamp', ['1 image Mug', '1 video Lamp']],
])('of a plan for two products, “%s” leaves %j', (text, planned) => {
  const { jobs } = readRequest(text, { products, earlier: { jobs: [MUG, LAMP], isOpen: true } })
  expect(shown(jobs)).toEqual(planned)
})

test.each([
  ['Swap one for a picture', ['1 image Mug', '2 video Mug']],
  [
    'Change one video to a picture and add another picture of the vase',
    ['2 video Mug', '1 image Mug', '1 image Vase'],
  ],
  ['Replace one video with a picture of the lamp', ['1 image Lamp', '2 video Mug']],
  ['Change one video to square', ['3 video Mug 1:1']],
  ['Replace two of them with a video of the vase', ['1 video Vase', '1 video Mug']],
  ['I like the second one, make that one wide', ['3 video Mug 16:9']],
  ['All good except the last, that one wide', ['3 video Mug 16:9']],
  ['Drop the last one, that one is ugly', ['2 video Mug']],
  ['Sorry, wrong one, the lamp', ['3 video Lamp']],
  ['Same thing for the lamp', ['3 video Mug', '3 video Lamp']],
  ['Put the lamp next to it', ['3 video Mug']],
  ['One close up and one from further away', ['3 video Mug true false']],
  ['Yes to all, but one needs “Sale” on it', ['3 video Mug Sale']],
  ['Four, two square and two wide', ['4 video Mug 1:1 1:1 16:9 16:9']],
  ['Let’s say two, and one of them wide', ['2 video Mug 16:9']],
  ['Make it two, one 10 seconds and the other 20', ['1 video Mug 10', '1 video Mug 20']],
  ['The first, the second and the last one slower', ['3 video Mug']],
  ['One wide, one square. The rest is good', ['3 video Mug 16:9 1:1']],
  ['The mug is too dark in the second one', ['3 video Mug light']],
  ['The middle one brighter', ['3 video Mug light']],
  ['Only the third should be outdoors', ['3 video Mug']],
  ['The lamp in the second one instead of the mug', ['2 video Mug', '1 video Lamp']],
  ['One says “Hi”, and the other “Bye”', ['3 video Mug Hi Bye Bye']],
  ['Music only on the first', ['3 video Mug']],
  ['Two are enough for February', ['2 video Mug']],
  ['I need one of them by Friday', ['3 video Mug']],
  ['The last one I don’t need', ['2 video Mug']],
  ['I need two by Monday, the third can wait', ['2 video Mug']],
  ['Two of them are enough, our budget for this week is small', ['2 video Mug']],
  ['Two are too dark', ['3 video Mug light light']],
  ['Warmer, more like winter', ['3 video Mug']],
  ['More like the second one', ['4 video Mug']],
  ['For the first one a sofa, for the second just a window', ['3 video Mug']],
  ['The lamps are nearly gone, do the vase', ['3 video Vase']],
  ['Yes, and then we’ll talk about the lamp', ['3 video Mug']],
  ['Closed January 6 and 7', ['3 video Mug']],
  ['One square, one tall, one wide, that’s what I need', ['3 video Mug 1:1 9:16 16:9']],
  ['1 darker, 2 slower, 3 brighter', ['3 video Mug dark slow light']],
  ['The first two are ok, the third one not needed', ['2 video Mug']],
  ['Three is a lot for one mug. Two', ['2 video Mug']],
  ['3 is crazy. 2 will do', ['2 video Mug']],
  ['3 is a bit much. 2 will do', ['2 video Mug']],
  ['Instead of three videos, one video and one picture', ['1 video Mug', '1 image Mug']],
  ['Make it two, my helper wants one for the notice board', ['2 video Mug']],
  ['Let one of them be for the lamp', ['1 video Lamp', '2 video Mug']],
  ['My mistake, it’s pictures I need', ['3 image Mug']],
  ['Sorry, cancel all this, I don’t need them any more', ['3 video Mug']],
  ['Drop the last two', ['1 video Mug']],
  ['Keep the first and the third, drop the others', ['2 video Mug']],
  ['Leave the first, change the second to square', ['3 video Mug 1:1']],
  ['Two of the videos square and one wide', ['3 video Mug 1:1 1:1 16:9']],
])('of a plan for three videos, “%s” leaves %j', (text, planned) => {
  const jobs = [{ ...MUG, count: 3 }]
  expect(shown(readRequest(text, { products, earlier: { jobs, isOpen: true } }).jobs)).toEqual(
    planned,
  )
})

test.each([
  ['1) a video of the mug 2) a picture of the lamp', ['1 video Mug', '1 image Lamp'], []],
  ['1: two videos of the mug 2: a picture of the lamp', ['2 video Mug', '1 image Lamp'], []],
  ['video mug wide picture lamp square', ['1 video Mug 16:9', '1 image Lamp 1:1'], []],
  ['A picture of the mug with the lamp', ['1 image Mug'], ['lamp']],
  ['Replace the mug picture with a video of the vase', ['1 video Vase'], []],
  ['A little film about our lamp, the lamp one', ['1 video Lamp'], []],
  ['A picture of the lamp and a video of the same', ['1 image Lamp', '1 video Lamp'], []],
  ['Mug, lamp: a picture of each', ['1 image Mug', '1 image Lamp'], []],
  ['4 pictures, two each of the mug and the lamp', ['2 image Mug', '2 image Lamp'], []],
  ['An ad for the lamp. A picture, please', ['1 image Lamp'], []],
  ['A video of the lamp for tonight’s post', ['1 video Lamp'], []],
  ['I should spend less, so only one picture of the lamp this month', ['1 image Lamp'], []],
  ['A video of the lamp in tall and in wide', ['1 video Lamp'], ['tall and in wide']],
  ['An ad for the lamp, a short one', ['1 video Lamp'], []],
  ['Make the lamp look good. The light from above, picture only', ['1 image Lamp'], ['above']],
  ['A picture of the lamp. It’s for a poster in the window', ['1 image Lamp'], ['window']],
  ['A video of the lamp to post before Friday', ['1 video Lamp'], []],
  ['The lamps came in, can I have a photo of one?', ['1 image Lamp'], ['came']],
  ['Let’s try one picture first. Take the lamp', ['1 image Lamp'], []],
  ['A picture of the lamp for a little flyer', ['1 image Lamp'], []],
  ['A video of the lamp. It’s for our Sunday post', ['1 video Lamp'], ['sunday']],
  ['The lamp as a video and the mug as a picture', ['1 video Lamp', '1 image Mug'], []],
  ['Same as last month: two videos of the lamp', ['2 video Lamp'], []],
  [
    'Mug and lamp, one picture each, all in the same warm light',
    ['1 image Mug', '1 image Lamp'],
    [],
  ],
  ['My son wants a video of the lamp. So, a video of the lamp, please', ['1 video Lamp'], []],
  ['Two pictures: the lamp and the mug. Same look for both', ['1 image Lamp', '1 image Mug'], []],
  ['Two lamp videos, one calm and one a bit livelier', ['2 video Lamp slow fast'], []],
  ['The lamp is back in stock. A picture saying “Back in stock”', ['1 image Lamp'], []],
  ['The last ads were for the mug, so this time the lamp. One video', ['1 video Lamp'], []],
  ['We turn five on Friday! A picture of the lamp', ['1 image Lamp'], []],
  ['A lamp video, 2 versions, one with music and one silent', ['2 video Lamp '], []],
  ['Do a fast one for the lamp. A video, of course', ['1 video Lamp'], []],
  ['Let’s get some ads done. Start with a video of the lamp', ['1 video Lamp'], []],
  ['No photos from me. Two pictures of the lamp', ['2 image Lamp'], []],
  ['We sell 5 a week. A video of the lamp with the price', ['1 video Lamp'], ['5 a week']],
  ['A picture of the lamp with steam coming out', ['1 image Lamp'], ['steam']],
  ['The last agency took 400 for one clip. One clip of the lamp', ['1 video Lamp'], []],
  ['For the lamp a video, for the mug two pictures', ['1 video Lamp', '2 image Mug'], []],
  ['A video of the mug. And the lamp. A picture', ['1 video Mug', '1 image Lamp'], []],
  ['A picture of the lamp. The picture should be wide', ['1 image Lamp'], []],
  [
    '1 video and 1 picture of the lamp, the picture must be square',
    ['1 video Lamp', '1 image Lamp 1:1'],
    [],
  ],
  ['Video of the lamp picture of the mug', ['1 video Lamp', '1 image Mug'], []],
  [
    'Three pictures of the mug and the same number for the lamp',
    ['3 image Mug', '3 image Lamp'],
    [],
  ],
  ['One picture lamp one video lamp', ['1 image Lamp', '1 video Lamp'], []],
  ['Lamp pictures, one, no, sorry, two', ['2 image Lamp'], []],
  ['No video, I only need pictures. Two of the lamp', ['2 image Lamp'], []],
  ['A video of “Lamp”', ['1 video Lamp'], []],
  ['A promo picture of the lamp', ['1 image Lamp'], []],
  ['A video of our #1 mug', ['1 video Mug'], []],
  [
    'A video and a pic, please. Video of the lamp, pic of the mug',
    ['1 video Lamp', '1 image Mug'],
    [],
  ],
  ['A video and a carousel of 4 pictures of the lamp', ['1 video Lamp', '4 image Lamp'], []],
  ['A carousel, 3 pics, of the lamp', ['3 image Lamp'], []],
  [
    '1 pic + 1 vid of the lamp, pic for the feed, vid wide',
    ['1 image Lamp', '1 video Lamp 16:9'],
    [],
  ],
  [
    'I need a mug video, lamp video and vase picture',
    ['1 video Mug', '1 video Lamp', '1 image Vase'],
    [],
  ],
  [
    'A picture and a video of the mug. Picture square and video wide',
    ['1 image Mug 1:1', '1 video Mug 16:9'],
    [],
  ],
  ['20% off the mug and the lamp until next month', ['1 video Mug', '1 video Lamp'], []],
  ['A video of the mug, not of the lamp', ['1 video Mug'], []],
  ['I need a video and a picture. Mug video, lamp picture', ['1 video Mug', '1 image Lamp'], []],
  [
    'A video and a picture of the mug, a square shape on the picture',
    ['1 video Mug', '1 image Mug 1:1'],
    [],
  ],
  ['A video of the mug. Put “Hello” on the picture', ['1 video Mug'], []],
  ['A video of the mug, and also the picture', ['1 video Mug', '1 image Mug'], []],
  ['A video of the mug, for later posts', ['1 video Mug'], ['later']],
  ['A video of the mug. Mug video square, please', ['1 video Mug'], []],
  [
    'A video of the mug and one of the lamp. Mug video wide, lamp video square',
    ['1 video Mug 16:9', '1 video Lamp 1:1'],
    [],
  ],
  [
    'A video of the mug and one of the lamp with 20% off on everything',
    ['1 video Mug', '1 video Lamp'],
    [],
  ],
])('“%s” orders %j', (text, ordered, left) => {
  const { jobs, unread } = readRequest(text, { products })
  expect([shown(jobs), unread]).toEqual([ordered, left])
})

test.each([
  ['Great. Next: the lamp. One picture', ['1 image Lamp']],
  ['Now do the lamp the same way, a video and a picture', ['1 video Lamp', '1 image Lamp']],
  ['The picture is brilliant. Two more like it', ['2 image Vase']],
  ['Good one. Now the lamp', ['1 video Lamp']],
  ['One last picture, the lamp', ['1 image Lamp']],
  ['Three other pictures of the lamp', ['3 image Lamp']],
  ['I need two more pictures by five: the lamp and the mug', ['1 image Lamp', '1 image Mug']],
  ['Nothing more, bye', []],
  ['Last wish for today: a picture of the lamp', ['1 image Lamp']],
  ['Next: the lamp, dark, one video', ['1 video Lamp']],
  ['One more like the second one', ['1 video Mug']],
  ['Two pictures of the lamp and one of the mug', ['2 image Lamp', '1 image Mug']],
  ['Three pictures of the lamp and the same number of the mug', ['3 image Lamp', '3 image Mug']],
  ['One more of each', ['1 video Mug', '1 image Vase']],
  ['One of each in square', ['1 video Mug', '1 image Vase']],
  ['The same again, but one square', ['1 video Mug', '1 image Vase 1:1']],
  ['The same again, but the first one square', ['1 image Vase', '1 video Mug 1:1']],
  ['A video of the lamp and another one', ['2 video Lamp']],
  ['A picture of the mug and another one', ['2 image Mug']],
  ['A video of the lamp, and one for Stories', ['2 video Lamp 9:16']],
])(
  'after a round with a video of the mug and a picture of the vase, “%s” orders %j',
  (text, ordered) => {
    const jobs: Job[] = [MUG, { ...LAMP, product: 'Vase' }]
    const read = readRequest(text, { products, earlier: { jobs, isOpen: false } })
    expect(read.isSaid ? shown(read.jobs) : []).toEqual(ordered)
  },
)

test('a wish that no picture can have applies to the videos beside it', () => {
  const earlier = { jobs: [MUG], isOpen: true }
  const { wishes } = readRequest('Add a picture too and no music', { products, earlier })
  expect(wishes).toEqual({ music: null })
})

test('the price on one of several pictures is not on the others, unless it is there already', () => {
  const jobs: Job[] = [{ ...LAMP, count: 2 }]
  const read = (text: string, isPriceShown: boolean) =>
    readRequest(text, { products, earlier: { jobs, isOpen: true, isPriceShown } }).jobs
  const text = 'Put the price on the first one'
  expect(read(text, false)).toEqual([{ ...LAMP, count: 2, each: [{}, { price: '' }] }])
  expect(read(text, true)).toEqual(jobs)
})

const compare = (one = '', other = '') => one.localeCompare(other)
/** Phrases around the words that change a plan */
const BESIDE = [
  '%',
  'Ok, % please',
  'Too expensive, %',
  'My husband says %',
  '%, brighter',
  '%. Brighter',
  'Brighter, %',
]
test.each([
  [['2 video Mug'], ['3 video Mug'], ['make it three', 'one more', 'three please']],
  [
    ['2 video Mug'],
    ['1 video Mug'],
    ['only one', 'leave one out', 'one is enough', 'without the second one'],
  ],
  [['2 video Mug'], ['2 image Mug'], ['pictures instead', 'no videos, pictures']],
  [
    ['2 video Mug'],
    ['1 video Mug', '1 image Mug'],
    ['make one a picture', 'a video and a picture instead'],
  ],
  [
    ['2 video Mug'],
    ['1 video Mug', '1 video Lamp'],
    ['one mug one lamp', 'the second one for the lamp'],
  ],
  [
    ['1 video Mug', '1 image Mug'],
    ['1 video Mug'],
    ['no picture', 'the picture I don’t need', 'video only', 'the video is enough'],
  ],
  [
    ['1 video Mug', '1 video Lamp'],
    ['1 video Mug'],
    ['drop the lamp', 'just the mug', 'leave the lamp out'],
  ],
  [
    ['1 video Mug', '1 video Lamp'],
    ['1 video Mug', '1 video Vase'],
    ['the vase instead of the lamp', 'make the lamp one the vase'],
  ],
  [
    ['1 video Mug', '1 video Lamp'],
    ['1 video Mug', '1 image Lamp'],
    ['a picture of the lamp instead of the video'],
  ],
])('a plan for %j becomes %j, whatever else is said beside %j', (planned, left, ways) => {
  const jobs = planned.map((job): Job => {
    const [count, media, product = ''] = job.split(' ')
    return { media: media === 'image' ? 'image' : 'video', product, count: Number(count) }
  })
  const told = ways.flatMap((way) => BESIDE.map((beside) => beside.replace('%', way)))
  const read = told.map((text) => {
    const asked = readRequest(text, { products, earlier: { jobs, isOpen: true } })
    return [text, asked.jobs.map((job) => shown([{ ...job, each: [] }])[0]).toSorted(compare)]
  })
  expect(read).toEqual(told.map((text) => [text, left.toSorted(compare)]))
})
