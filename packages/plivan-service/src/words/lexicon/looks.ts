/* How a video or picture should look and sound. */

export const LOOKS = {
  tone: {
    light:
      'underexposed, under exposed, bright, brighter, lighter, sunny, sunnier, daylight, more light, brighten, brighten up, brighten it up, brighten this up, lighten it up, lighten, lighten up, natural light',
    dark: 'less light, overexposed, over exposed, dark, darker, moody, moodier, night, dim, gloomy, murky, dimmer, darken',
    warm: 'too blue, evening light, golden hour, golden hour light, evening sun, warm, warmer, golden, sunset, candlelight, cosy, cozy, cosier, cozier, warm light',
    cool: 'too yellow, too orange, cooler, cold, colder, cool light, cool tones',
  },
  pace: {
    slow: "hard to follow, can't follow, cannot follow, can't keep up, slow, slower, slowly, calm, calmer, quiet, quieter, slow down, unhurried, calmer pace, rushed, hurried, hectic, slow it down, slow this down, slow the video down, slow things down, calm it down, calm this down, too much going on, too busy, less hectic, slow paced",
    fast: 'drags, drags on, is dragging, quick, fast, faster, quicker, snappy, snappier, lively, livelier, more energy, some energy, more life, speed up, speed it up, speed this up, speed that up, speed things up, speed the video up, quickly, quick cuts, fast cuts, fast paced',
  },
  near: {
    near: 'hardly see, barely see, hardly visible, barely visible, far away, zoomed in, close, closer, close up, close ups, nearer, more near, zoom in, bigger, larger, big, large, huge, more of the product',
    far: 'from far away, from far, from afar, from a distance, more far away, more far, further back, far, tiny, small, smaller, further away, farther away, zoom out, further, step back, move back',
  },
  /** Words that change the current length, unlike "a short video". */
  size: {
    shorter: 'shorter, shorten, trim',
    longer: 'longer, lengthen, extend',
  },
  /** Words before a number of seconds: "cut 5 seconds" */
  lengthen: {
    longer: 'add, plus',
    shorter: 'cut, remove, drop, minus, lose, shave off, knock off, take off, trim off',
  },
  /** How many times longer a film should be. */
  times: {
    0.5: 'half as long, half the length, half the time',
    2: 'twice as long, twice the length, double the length, double the time',
  },
  length: { 30: 'half a minute, half minute', 60: 'a minute, a min' },
  long: { shorter: 'short', longer: 'long' },
  /**
   * Words that ask for the opposite when they describe a result: "it is dark", but not "it is warm"
   */
  fault: 'dark, dim, gloomy, murky, slow, cold, far, small, tiny, long, short',
  /**
   * Complaints that need no other word. They are also listed above, under the wish that solves
   * them.
   */
  complaint:
    "too yellow, too orange, too blue, underexposed, under exposed, overexposed, over exposed, hard to follow, can't follow, cannot follow, can't keep up, too much going on, too busy, rushed, hurried, hectic, drags, drags on, is dragging, hardly see, barely see, hardly visible, barely visible, far away",
  praise:
    'good, great, nice, lovely, perfect, beautiful, gorgeous, wonderful, ideal, fine, amazing, fantastic, brilliant, awesome, superb, excellent, approved, spot on, ok, okay, exactly right, just right, a hit, what i wanted, what i want, stays, can stay, works, works for me',
  /** "The text goes by too fast" */
  passes:
    'goes, goes away, go away, goes by, goes past, going, going by, go by, flies by, fly by, flies past, fly past, runs, moves, passes, passes by, changes, change, disappears, disappear',
  shape: {
    '1:1': 'sq, square, squares, 1:1',
    '16:9': 'wide, wider, landscape, horizontal, widescreen, 16:9, for youtube',
    '4:5': 'portrait, 4:5, portrait format',
    '9:16':
      'tall, upright, vertical, 9:16, story format, for story, for stories, for my stories, for our stories, for my story, for our story, for instagram stories, for insta stories, for my instagram story, for our instagram story, for my insta story, for a story, story size, for an instagram reel, for a reel, for my reels, for our reels, for reels, for instagram reels, for my instagram reel, for my reel, for our reel, for tiktok',
  },
  place: {
    top: 'at the top, to the top, on the top, on top, higher up, up top',
    bottom:
      'at the bottom, to the bottom, on the bottom, lower down, down the bottom, move them down, move it down',
    middle: 'in the middle, to the middle, in the centre, in the center',
  },
  mood: {
    calm: 'chill, calm, calmer, quiet, quieter, dreamy, soft, softer, gentle, gentler, peaceful, slow, slower, relaxing, relaxed, ambient, sad',
    warm: 'warm, warmer, cosy, cozy, tender, romantic, acoustic, piano, guitar',
    bright:
      'bright, brighter, lively, livelier, upbeat, happy, happier, cheerful, energetic, fresh, fast, faster, summery, pop',
    playful: 'playful, funny, cheeky, quirky, light hearted, fun',
    dramatic: 'dramatic, epic, tense, powerful, cinematic, dark',
  },
  sound: 'music, musik, background music, sound, song, tune, track, audio, soundtrack',
  /** Instruments ask for music without the word "music". */
  instrument: { warm: 'piano, guitar' },
  /** Words on a picture. */
  text: 'txt, word, words, text, lines, line, caption, captions, headline, title, slogan, writing, lettering, letters, subtitles, sentence, scene, scenes',
  /** "Darker background" and "the mood is too cold" are about the look of the whole result. */
  whole:
    'background, backgrounds, backdrop, colour, colours, color, colors, light, lighting, place, setting, opening, mood, tone, tones, vibe, feel, atmosphere, style, look, pace, speed, length, format, shape',
  /** Where a product is shown. */
  scene: 'background, backgrounds, backdrop, place, setting',
  /** "The background is boring" asks for another one. */
  bad: 'awful, terrible, horrible, horrid, dreadful, ugly, hideous, rubbish, boring, dull, annoying, blurry, blurred, out of focus',
  gift: 'as a gift, as a present, gift wrapped',
  seconds: {
    1: '", s, sec, secs, second, seconds, sek, segundos, segundo, sekunden, sekunder',
    60: 'min, mins, minute, minutes',
  },
} as const
