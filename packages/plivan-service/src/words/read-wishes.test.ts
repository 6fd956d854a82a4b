import { expect, test } from 'vitest'
import { AFTER_ANY_ROUND } from '../orders/job.ts'
import type { Before } from '../orders/order.ts'
import { readRequest } from '../orders/read-request.ts'
import { secondsIn } from './seconds-in.ts'

const readWishes = (text: string, before: Before) =>
  readRequest(text, { products: [], earlier: AFTER_ANY_ROUND, before }).wishes

test.each([
  ['Put the words ‘Room for the whole day’ on it', { lines: ['Room for the whole day'] }],
  ['It should say "Don’t hurry"', { lines: ['Don’t hurry'] }],
  ["Add the text 'Don't hurry' at the bottom", { lines: ["Don't hurry"], place: 'bottom' }],
  ['Take the words off, please', { lines: [] }],
  // Here the quotes name a video to go by.
  ['Make it like the example ad “Lights off”', {}],
  ['20 seconds, square, without music', { seconds: 20, shape: '1:1', music: null }],
  ['A one-minute video', { seconds: 60 }],
  ['A picture for my Instagram story', { shape: '9:16' }],
  ['A picture for insta stories', { shape: '9:16' }],
  ['A picture in story format', { shape: '9:16' }],
  ['Love it, perfect for my stories!', {}],
  ['30 instead of 15 seconds', { seconds: 30 }],
  ['A short video, half a minute long', { seconds: 30 }],
  ['A bit shorter, with dreamy music', { seconds: 10, music: 'calm' }],
  ['Brighter and faster', { tone: 'light', pace: 'fast' }],
  ['It is too dark', { tone: 'light' }],
  ['It’s a bit dark', { tone: 'light' }],
  ['It would be nicer if it’s a bit darker', { tone: 'dark' }],
  ['It is not bright enough', { tone: 'light' }],
  ['It looks a bit dark to me, could it be brighter?', { tone: 'light' }],
  ['bit slow, speed it up', { pace: 'fast' }],
  ['Make it a bit dark', { tone: 'dark' }],
  ['Make sure it looks dark', { tone: 'dark' }],
  ['It’s not very bright', { tone: 'light' }],
  ['It looks warm, could it be cooler?', { tone: 'cool' }],
  ['It’s nice and slow', {}],
  ['The video has no sound, can you fix it?', {}],
  ['Make sure there is no sound', { music: null }],
  ['The mug is too close', { isNear: false }],
  ['The music is a bit slow', { music: 'bright' }],
  ['A bit slower music', { music: 'calm' }],
  ['Turn the music down or put something calmer on', { music: 'calm' }],
  ['Could the text be at the top instead of the bottom?', { place: 'top' }],
  ['Not long enough', { seconds: 23 }],
  ['The music is a bit too slow', { music: 'bright' }],
  ['Shorter, and the music is too dramatic', { seconds: 10, music: 'calm' }],
  ['Change the music to something calm', { music: 'calm' }],
  ['The text is too long', {}],
  ['Brighter with shorter text', { tone: 'light' }],
  ['The text is hard to read, can you make it bigger?', {}],
  ['The text is fine, but the video is too long', { seconds: 10 }],
  ['less dark, with dramatic music', { tone: 'light', music: 'dramatic' }],
  ['not so fast', { pace: 'slow' }],
  ['too short for me', { seconds: 23 }],
  ['Other music please, something happy', { music: 'bright' }],
  ['Don’t change the length, but make it wide', { shape: '16:9' }],
  ['not square, and no people', {}],
  ['Don’t make it brighter', {}],
  ['Not at the top', {}],
  ['Not longer than 8 seconds', { seconds: 8 }],
  ['Please do not write “Sale” on it', {}],
  ['Make the music quieter', { music: 'calm' }],
  ['Slower, with piano', { pace: 'slow', music: 'warm' }],
  ['At the top of a mountain', {}],
  ['5 seconds shorter', { seconds: 10 }],
  ['add 5 seconds', { seconds: 20 }],
  ['It is 5 sec too short', { seconds: 20 }],
  ['Shorter by 3 seconds', { seconds: 12 }],
  ['it needs one more second', { seconds: 16 }],
  ['cut it to 10 seconds', { seconds: 10 }],
  ['to long', { seconds: 10 }],
  ['music no good, other happy music', { music: 'bright' }],
  ['Darker in the first 3 seconds', { tone: 'dark' }],
  ['I don’t want any music in it', { music: null }],
  ['Cool!', {}],
  ['I love the warm light', {}],
  ['So dark! Can you brighten it up?', { tone: 'light' }],
  ['Please write nothing on it', { lines: [] }],
  ['A picture of the pot with “Hot”', { lines: ['Hot'] }],
  ['Half as long', { seconds: 8 }],
  ['twice the length', { seconds: 30 }],
  ['20% shorter', { seconds: 12 }],
  ['15 seconds is too long, 8 is enough', { seconds: 8 }],
  ['The warm light is wrong', {}],
  ['Without music and words', { lines: [], music: null }],
  ['No music, and the text at the top', { music: null, place: 'top' }],
  ['Don’t put the text at the top', {}],
  ['It says “Hot”, sorry, “Cold”', { lines: ['Cold'] }],
  ['End with the words “Order by Friday”', { ending: 'Order by Friday' }],
  ['With “Hot” instead of “Cold”', { lines: ['Hot'] }],
  ['A video of the pot, no “Sale”', {}],
  ['A video without people that says “Hot”', { lines: ['Hot'] }],
  ['Remove “Hot” and “Find it in the shop”', { ending: '' }],
  ['“Book now” instead of “Find it in the shop”', { ending: 'Book now' }],
  ['Instead of “Find it in the shop” write “Book now”', { ending: 'Book now' }],
  ['“Find it in the shop” sounds odd, write “Book now”', { ending: 'Book now' }],
  ['Remove “Find it in the shop” and write “Book now”', { ending: 'Book now' }],
  ['Change the ending to “Book now”', { ending: 'Book now' }],
  ['“Find it in the shop” is good, add “Book now”', { lines: ['Find it in the shop', 'Book now'] }],
  ['A video of the pot, not “Cold” but “Hot”', { lines: ['Hot'] }],
  ['It says “Hot” and ends with “Still hot”', { lines: ['Hot'], ending: 'Still hot' }],
])('“%s” is read as it was meant', (text, wishes) => {
  expect(readWishes(text, { seconds: 15 })).toEqual(wishes)
})

test('3 seconds less is no length of 3 seconds', () => {
  expect([secondsIn('3 seconds shorter'), secondsIn('Only 3 seconds')]).toEqual([undefined, 3])
})

test.each([
  ['The first line should say “Phones off”', ['Phones off', 'Wick lit']],
  ['Change “Wick lit” to “Candle lit”', ['Lights off', 'Candle lit']],
  ['There is a typo: it should be “Lights out”', ['Lights out', 'Wick lit']],
  ['Remove “Wick lit”', ['Lights off']],
  ['“Wick” sounds odd, write “Flame”', ['Lights off', 'Flame lit']],
  ['“Wick lit” sounds odd, write “Flame on”', ['Lights off', 'Flame on']],
  ['Only keep “Lights off”', ['Lights off']],
  ['Replace “lit” with “burning”', ['Lights off', 'Wick burning']],
  ['“Wick lit” → “Flame on”', ['Lights off', 'Flame on']],
  ['“Flame on” instead of “Wick lit”', ['Lights off', 'Flame on']],
  ['Write instead of “Wick lit” rather “Flame on”', ['Lights off', 'Flame on']],
  ['Remove the last line', ['Lights off']],
  ['Remove “Lights off” and “Wick lit”', []],
  ['Remove “Wick lit”, “Lights off” and “Find it in the shop”', []],
  ['Remove “Wick lit”, “Lights off” is enough', ['Lights off']],
  ['Remove “Wick lit” and “Lights off” should stay', ['Lights off']],
  ['Change “Lights off” to “Lamp off” and “Wick lit” to “Flame on”', ['Lamp off', 'Flame on']],
  ['Remove “Wick lit”, make it bright and add “Order today”', ['Lights off', 'Order today']],
  ['It says “Wick lit”, it should be “Candle lit”', ['Lights off', 'Candle lit']],
  ['It should not say “Wick lit” but “Candle lit”', ['Lights off', 'Candle lit']],
  ['I don’t like “Wick lit”, use “Flame on”', ['Lights off', 'Flame on']],
  ['Add “Order today” and “Only here”', ['Lights off', 'Wick lit', 'Order today', 'Only here']],
  ['It should say “Wick lit” then “Order today”', ['Wick lit', 'Order today']],
  ['Without music but with “Only today”', ['Only today']],
  ['Add “Order today”', ['Lights off', 'Wick lit', 'Order today']],
  ['One more scene that says “Order today”', ['Lights off', 'Wick lit', 'Order today']],
  ['One more at the end: “Order today”', ['Lights off', 'Wick lit', 'Order today']],
  ['More of the product, and it should say “Good night”', ['Good night']],
  ['A third line saying “Order today”', ['Lights off', 'Wick lit', 'Order today']],
  // A picture is meant.
  ['Delete the second one', undefined],
  ['Change the words to “Good night”', ['Good night']],
  ['Make the text say “Good night”', ['Good night', 'Wick lit']],
  ['Make the text say “Wick out”', ['Lights off', 'Wick out']],
  ['Change the text to “Good night”', ['Good night', 'Wick lit']],
  ['Change the headline to “The wick”', ['The wick', 'Wick lit']],
  ['The headline should be “Good night”', ['Good night', 'Wick lit']],
  ['Change the headline of the mug video to “Good night”', ['Good night', 'Wick lit']],
  ['Change the mug video’s headline to “Good night”', ['Good night', 'Wick lit']],
  ['Change the second line of the video to “Good night”', ['Lights off', 'Good night']],
  ['Change all the text to “Good night”', ['Good night']],
  ['Start with “Good night”', ['Good night', 'Wick lit']],
  ['Write “Good night” at the start', ['Good night', 'Wick lit']],
  ['Write “Good night” on it', ['Lights off', 'Wick lit', 'Good night']],
  ['Write “Good night” on it instead', ['Good night']],
  ['Write “Lights out” on it', ['Lights out', 'Wick lit']],
  ['Add “Good night” at the beginning', ['Good night', 'Lights off', 'Wick lit']],
  ['End with “Good night”', undefined],
  ['No words at all', []],
  ['Brighter', undefined],
])('after “%s” the other lines stay', (text, lines) => {
  expect(readWishes(text, { seconds: 15, lines: ['Lights off', 'Wick lit'] }).lines).toEqual(lines)
})

test('“Closer” is the line “Closer.”, and no part of another one', () => {
  const before = { seconds: 15, lines: ['Look closer.', 'Closer.'] }
  const { lines } = readWishes('Change “Closer” to “Even closer”', before)
  expect(lines).toEqual(['Look closer.', 'Even closer.'])
})

test('other words on a picture leave its price', () => {
  const before = { seconds: 15, lines: ['Lights off', '$28'] }
  expect(readWishes('It should say “Good night”', before).lines).toEqual(['Good night', '$28'])
  expect(readWishes('It should say “Now $20”', before).lines).toEqual(['Now $20'])
})
