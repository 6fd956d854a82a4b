import { expect, test } from 'vitest'
import { limitsNamed } from './limits.ts'

test.each([
  ['Two pictures of my wallet in a hand', 'hand'],
  ['My wallet in hand, please', 'hand'],
  ['The wallet in the palm of a hand', 'hand'],
  ['Two pictures of our bag on a model', 'model'],
  ['A picture of the satchel worn by a smiling young woman', 'woman'],
  ['The scarf around her neck', 'person'],
  ['A happy customer holding the mug', 'customer'],
  ['Put a hand in it', 'hand'],
  ['Can you add people?', 'people'],
  ['Can I get a dog next to the fern in the picture?', 'dog'],
  ['The dog collar on a dog', 'dog'],
  ['A picture of the lamp with my cat next to it', 'cat'],
  ['Someone opening the box', 'person'],
  ['Something with my kids reading', 'kids'],
  ['A video as if I were wearing it', 'person'],
  ['Kids playing with the racer', 'kids'],
  ['My bag on the beach at sunset', 'beach'],
  ['My bag next to a coffee cup, please', 'coffee cup'],
  ['A video with people in it', 'people'],
  ['A picture of my dog', 'dog'],
  ['Can we have a family around the table with the teapot', 'family'],
  ['A picture of our hat on a child\n\n', 'child'],
  ['Can you make a video where a woman talks about it?', 'woman'],
  ['A video of the hat, a mother tells why she loves it', 'mother'],
])('“%s” wants to see a %s', (request, living) => {
  expect(limitsNamed(request).seen).toBe(living)
})

test.each([
  'Two pictures of my handmade leather bag',
  'A picture of our hand cream, with a hand-painted label',
  'A second-hand coat, made by hand',
  'A picture with a personal touch',
  'Three pictures of a dog collar on a plain ground',
  'A picture of the cat bed and the dog biscuits in a room',
  'A picture for women who like to hold their phone in the train',
  'A wallet for men, as a gift for my father',
  'For people looking for a gift',
  'On the other hand, make it square',
  'It should say “Put it in her hand”',
  'Show people what it is made of',
  'To share with friends',
  'Pictures of our new model, in warm light',
  'Baby blankets on a shelf, with baby blue behind them',
  'A picture of the wall clock with its hands at ten past ten',
  'In my mother’s favourite colour',
  'A model railway on a table',
  'A garden chair for the office, with free shipping',
  'Two pictures of a kids sleeping bag, with a dog walking jacket',
  'I am looking for a picture of my bag',
  'Show me, please',
  'It looks a bit dark to me',
  'Perfect for families with small kids',
  'A friend tells me that it should be brighter',
  'For a mother who talks to her baby',
])('“%s” wants to see nobody', (request) => {
  expect(limitsNamed(request).seen).toBeUndefined()
})
