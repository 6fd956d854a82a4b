import type { ProductKind } from '../products/product-kind.ts'

/**
 * A way to open an ad video. "{name}" is the product, and "{It}", "{it}", "{them}" and "{is}"
 * become singular or plural to match it.
 */
export interface Take {
  angle: string
  hook: string
  body: string
  /** The kinds of product that the take suits, or undefined for all. */
  kinds?: readonly ProductKind[]
}

const take = (angle: string, hook: string, body: string, ...kinds: ProductKind[]): Take => ({
  angle,
  hook,
  body,
  ...(kinds.length > 0 && { kinds }),
})

/** Everything but food, for lines about a product that lasts. */
export const LASTING: readonly ProductKind[] = ['home', 'care', 'kitchen', 'wear', 'any']

export const fits = ({ kinds }: Pick<Take, 'kinds'>, kind: ProductKind) =>
  kinds === undefined || kinds.includes(kind)

/** For videos in which a voice speaks. */
export const SPOKEN_TAKES: Readonly<Record<string, Take[]>> = {
  hold_talk: [
    take(
      'feel it',
      'I wish you could feel {this}.',
      'Look how {it} {is} made. No seam out of line.',
      'wear',
    ),
    take(
      'confession',
      'I was not going to talk about {this}.',
      'Then three friends asked where I got {them}.',
    ),
    take(
      'a friend’s tip',
      'Okay, come closer for a second.',
      'You know the one good thing in every nice home? {It} {is} mine.',
      'home',
      'kitchen',
    ),
    take(
      'honest',
      'I have had {this} for four months.',
      'I would buy {them} again tonight, and I am picky.',
      ...LASTING,
    ),
  ],
  making_of: [
    take(
      'numbers',
      'Forty of these leave the workshop today.',
      'Each one passes four pairs of hands, and mine are the last.',
    ),
    take(
      'the hard part',
      'This step takes the longest.',
      'We could skip it. You would notice in a week.',
    ),
    take(
      'first try',
      'The first one went in the bin.',
      'So did the next eleven. Number thirteen is the one you get.',
    ),
  ],
  in_use: [
    take(
      'out the door',
      'Keys, phone, out the door.',
      'I take {this} everywhere, and {it} {is} the better for it.',
      'wear',
    ),
    take(
      'worn in',
      'Day one was lovely. Day ninety is better.',
      'Some things need to be worn.',
      'wear',
    ),
    take(
      'goes with all',
      'I tried {this} with everything I own.',
      'I can stop trying now.',
      'wear',
    ),
    take('one bite', 'I said I would only try a little.', 'Do not ask me what is left.', 'food'),
    take(
      'small ritual',
      'Ten minutes that belong to me.',
      'No phone, no list. Just this, in its place.',
      'home',
      'care',
      'kitchen',
      'food',
    ),
    take(
      'before guests',
      'They ring the bell in five minutes.',
      'One thing on the table, and the room looks ready.',
      'home',
      'kitchen',
      'food',
    ),
    take(
      'every day',
      'Monday. Tuesday. Wednesday.',
      'Some things you put away. {This} stayed out.',
      'home',
      'kitchen',
      'care',
    ),
  ],
  gift_reaction: [
    take(
      'no presents',
      'She said no presents this year.',
      'Then the lid came off, and nobody said a word for a while.',
    ),
    take(
      'the small box',
      'Guess which box he opened first.',
      'Not the big one. The small heavy one, with the ribbon.',
    ),
    take(
      'hard to please',
      'My mother returns everything.',
      'She has moved {this} to three different rooms since Sunday.',
      'home',
    ),
  ],
  first_look: [
    take(
      'the parcel',
      'It is here. I have not had a coffee yet.',
      'Paper off, and it looks better than on the page.',
    ),
    take(
      'doubt',
      'I expected it to be smaller.',
      'I was wrong, and I already know where it goes.',
      'home',
      'kitchen',
    ),
    take(
      'the sound',
      'Listen to that box open.',
      'Somebody wrapped this as if it were for themselves.',
    ),
  ],
  photo_product: [
    take(
      'from a phone',
      'This sat on my phone for two years.',
      'Now it hangs where everybody sees it.',
      'home',
    ),
    take(
      'one picture',
      'Of nine thousand pictures, I chose this one.',
      'Three days later it was a thing I can hold.',
    ),
  ],
  likeness: [
    take('side by side', 'Which one is the real one?', 'Look again. That is how close it gets.'),
    take('the model', 'He sat still for four seconds.', 'That was all they needed.'),
  ],
  comment_reply: [
    take(
      'price',
      '“Too expensive for what it is.” Fair question.',
      'Here is what is in it, and what we left out.',
    ),
    take(
      'does it last',
      '“Bet it breaks in a month.”',
      'This one is from last year. You tell me.',
      ...LASTING,
    ),
    take(
      'another one',
      '“Do I really need another one?”',
      'No. You need one that you will keep.',
      ...LASTING,
    ),
  ],
  live_demo: [
    take(
      'one take',
      'No cuts. Watch the clock.',
      'That is the whole job, done while I was still talking.',
    ),
    take(
      'the test',
      'Let us see whether it does what it says.',
      'It does, and I did not even tidy up first.',
    ),
    take(
      'first time',
      'I have never done this on camera.',
      'Turns out there is nothing to get wrong.',
    ),
  ],
  mini_lesson: [
    take('one good thing', 'Wear one good thing.', 'Everything else can be plain.', 'wear'),
    take(
      'one tip',
      'Everybody does this in the wrong order.',
      'Start at the end, and you need half the time.',
    ),
    take(
      'the rule of one',
      'One rule for a calmer room.',
      'One thing that glows, one that grows, one you love to touch.',
      'home',
    ),
    take(
      'a small fix',
      'Try this before you buy anything.',
      'Clear one surface. Then give it one good thing.',
      'home',
      'kitchen',
    ),
  ],
  testimonial: [
    take(
      'compliments',
      'I have stopped counting the compliments.',
      'People ask where I got {this} before they say hello.',
      'wear',
    ),
    take(
      'one result',
      'One thing has changed since March.',
      'I come home, and I sit down. That is all, and it is a lot.',
      'home',
      'care',
    ),
    take(
      'second order',
      'This is my second order.',
      'The first one was for me. My sister took it.',
    ),
  ],
  founder: [
    take(
      'why',
      'I made this because I could not find one.',
      'It took a year, and my kitchen has never been the same.',
    ),
    take(
      'a promise',
      'My name is on the bottom of every one.',
      'If you do not like it, you write to me, and I answer.',
    ),
    take(
      'small',
      'We are four people and a kettle.',
      'So we make few things, and we make them properly.',
    ),
  ],
  day_life: [
    take(
      'all day',
      'Eight in the morning, still mine at midnight.',
      'Office, train, dinner. I never changed.',
      'wear',
    ),
    take(
      'background',
      'Seven o’clock. Eight emails.',
      'Lunch, late. Rain, of course. And this, waiting at home.',
      'home',
      'care',
      'kitchen',
      'food',
    ),
    take(
      'the quiet star',
      'Count how often you see {them}.',
      'Breakfast, desk, bath, bed. I stopped at five.',
      'home',
    ),
  ],
  screen_demo: [
    take('three taps', 'I timed it: eleven seconds.', 'Pick one, pay, put the phone away.'),
    take(
      'late',
      'It is midnight, and I forgot a present.',
      'Three taps later I am a good friend again.',
    ),
  ],
  other: [
    take(
      'your idea',
      'You have not seen it like this.',
      'We tried it once for fun. Then we did it again.',
    ),
    take('straight in', 'Wait for the end.', 'It starts like any other day, and then it does not.'),
    take('the turn', 'This was not the plan.', 'It was better than the plan.'),
  ],
}

/** More takes, for when a video type has too few of its own. */
export const MORE_SPOKEN: Take[] = [
  take(
    'the question',
    'What would you save from your shelf?',
    'I asked five people. Three of them pointed at this.',
    'home',
    'kitchen',
  ),
  take(
    'the swap',
    'I got rid of six things and kept one.',
    'It is the one that people ask about.',
    'home',
    'kitchen',
    'wear',
  ),
  take('overheard', '“Where is that from?”', 'I hear it every time somebody comes round.'),
  take(
    'late convert',
    'I laughed when my neighbour bought {this}.',
    'Guess who borrowed {them} twice.',
    ...LASTING,
  ),
  take('plain', 'Here is a good thing, quickly.', 'It does one job, and it does it beautifully.'),
  take(
    'the list',
    'Three reasons. The last one is the real one.',
    'It lasts. It looks right. And you will use it tomorrow.',
    ...LASTING,
  ),
  take(
    'the wait',
    'It sold out while we were filming the last ad.',
    'The new ones are here, and they are just as good.',
  ),
  take('the last one', 'There is one left.', 'Three of us are looking at it.', 'food'),
  take('for guests', 'This was for the guests.', 'The guests will get crackers.', 'food'),
  take('hidden', 'I hid {them} behind the oats.', 'My family needed four minutes.', 'food'),
  take('for Sunday', 'I was saving {this} for Sunday.', 'It is Thursday. Oh well.', 'food'),
  take('the corner', 'Every room has a dead corner.', 'This was mine until Thursday.', 'home'),
]

/** Lines that fill the time left after the product's facts. */
export const ASIDES = [
  'Everybody picks {them} up first.',
  'I have talked about {them} ever since.',
  'My sister wanted the link before her coat was off.',
  'I stopped looking for anything better.',
  'Nobody asks what I paid. They ask where I found {them}.',
  'My neighbour has copied me. She says it was her idea.',
  'I would choose the same again, only faster.',
  'Even my brother noticed, and he notices nothing.',
  'That is all there is to say, and I still keep talking.',
  'One evening was enough to convince me.',
]

/** Without a voice, the lines appear on the picture, so they are short. */
export const SILENT_TAKES: Readonly<Record<string, Take[]>> = {
  // For films made of one photo, so the lines promise only the product.
  photo: [
    take('out the door', 'Keys. Phone. This.', 'And out the door.', 'wear'),
    take('finished', 'The room was fine.', 'Now it is finished.', 'home'),
    take('for every day', 'Good enough for guests.', 'Yours every day.', 'kitchen'),
    take('two minutes', 'Two minutes for yourself.', 'Take three.', 'care'),
    take('for later', 'One for now.', 'One for later.', 'food'),
    take('texture', 'Look closer.', 'Closer.'),
    take('with all', 'Goes with everything.', 'Even the old coat.', 'wear'),
    take('light', 'Wait for the light.', 'There.'),
    take('yours', 'Somebody made this.', 'For somebody like you.'),
  ],
  macro: [
    take('texture', 'Look closer.', 'Closer.'),
    take('sound', 'Listen.', 'That is what good sounds like.'),
    take('light', 'Wait for the light.', 'There.'),
  ],
  tilt: [
    take('one turn', 'One slow turn.', 'Never the same twice.'),
    take('daylight', 'No filter.', 'Just a window.'),
  ],
  scale: [
    take('beside a cup', 'How big is it?', 'This big.'),
    take('honest', 'No surprises.', 'Shown next to things you own.'),
  ],
  touch: [
    take('hands', 'You can almost feel it.', 'Now turn it over.'),
    take('quiet', 'No music.', 'Only hands.'),
  ],
  flip: [
    take('pages', 'Open it.', 'Slowly. Again.'),
    take('the last page', 'Do not skip to the end.', 'It is worth the wait.'),
  ],
  before_after: [
    take('worn in', 'Day one.', 'Day one hundred. Better.', 'wear'),
    take('same room', 'Same room.', 'One thing more.', 'home'),
    take('spot it', 'What changed?', 'Look again.'),
    take('evening', 'Seven o’clock.', 'Seven o’clock, better.', 'home', 'care', 'food'),
  ],
  pov: [
    take('the guest', 'You are early.', 'Nothing is ready. Except this.', 'home'),
    take('the gift', 'You forgot the birthday.', 'You did not forget this.'),
  ],
}

export const MORE_SILENT: Take[] = [
  take('worn', 'Made to be used.', 'So use it.', 'wear', 'kitchen'),
  take('every day', 'Every day.', 'Everywhere.', 'wear'),
  take('plain', 'Just this.', 'Nothing else in the picture.'),
  take('slow', 'Take your time.', 'It does.'),
  take('shelf', 'Empty shelf.', 'Not any more.', 'home', 'kitchen'),
  take('morning', 'First light.', 'First thing you see.', 'home', 'kitchen', 'food', 'care'),
  take('pause', 'Stop scrolling.', 'Breathe out.'),
  take('yours', 'Somebody made this.', 'For somebody like you.'),
  take('the end', 'Long day.', 'Good end.', 'home', 'care', 'food', 'kitchen'),
  take('again', 'One more look.', 'Go on.'),
  take('one thing', 'One thing.', 'Done well.'),
  take('the ad', 'That is it.', 'That is the whole ad.'),
]
