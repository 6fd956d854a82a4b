/* How a video or picture shall look and sound. */

export const LOOKS = {
  tone: {
    light:
      'overexposed, over exposed, bright, brighter, lighter, sunny, sunnier, daylight, more light, brighten, brighten up, brighten it up, brighten this up, lighten it up, lighten, lighten up, natural light',
    dark: 'less light, underexposed, under exposed, dark, darker, moody, moodier, night, dim, gloomy, murky, dimmer, darken',
    warm: 'evening light, golden hour, golden hour light, evening sun, warm, warmer, golden, sunset, candlelight, cosy, cozy, cosier, cozier, warm light',
    cool: 'cooler, cold, colder, cool light, cool tones',
  },
  pace: {
    slow: "hard to follow, can't follow, cannot follow, can't keep up, slow, slower, slowly, calm, calmer, quiet, quieter, slow down, unhurried, calmer pace, too quick, too quickly, slow it down, slow this down, slow the video down, slow things down, calm it down, calm this down, too much going on, too busy, less hectic, slow paced",
    fast: 'rushed, hurried, drags, drags on, is dragging, quick, fast, faster, quicker, snappy, snappier, lively, livelier, more energy, some energy, more life, speed up, speed it up, speed this up, speed that up, speed things up, speed the video up, hectic, quick cuts, fast cuts, fast paced',
  },
  near: {
    near: 'hardly see, barely see, hardly visible, barely visible, close, closer, close up, close ups, nearer, zoom in, bigger, larger, big, large, huge, more of the product',
    far: 'far away, far, tiny, small, smaller, too big, too large, too zoomed in, further away, farther away, zoom out, further',
  },
  /** They change the length that is there. "A short video" sets none. */
  size: {
    shorter: 'shorter, shorten, trim',
    longer: 'longer, lengthen',
  },
  long: { short: 'short', long: 'long' },
  shape: {
    '1:1': 'sq, square, squares, 1:1',
    '16:9': 'wide, wider, landscape, horizontal, widescreen, 16:9, for youtube',
    '4:5': 'portrait, 4:5, portrait format',
    '9:16':
      'tall, upright, vertical, 9:16, story format, for stories, for my stories, for our stories, for my story, for our story, for instagram stories, for insta stories, for my instagram story, for our instagram story, for my insta story, for a story, story size, for an instagram reel, for a reel, for my reels, for our reels, for reels, for instagram reels, for my instagram reel, for my reel, for our reel, for tiktok',
  },
  place: {
    top: 'at the top, to the top, on the top, on top, higher up, up top',
    bottom: 'at the bottom, to the bottom, on the bottom, lower down, down the bottom',
    middle: 'in the middle, to the middle, in the centre, in the center',
  },
  mood: {
    calm: 'chill, calm, calmer, quiet, quieter, dreamy, soft, softer, gentle, gentler, peaceful, slow, slower, relaxing, relaxed, ambient',
    warm: 'warm, warmer, cosy, cozy, tender, romantic, acoustic, piano, guitar',
    bright:
      'bright, brighter, upbeat, happy, happier, cheerful, energetic, fresh, fast, faster, summery, pop',
    playful: 'playful, funny, cheeky, quirky, light hearted, fun',
    dramatic: 'dramatic, epic, tense, powerful, cinematic, dark',
  },
  sound: { '': 'music, background music, sound, song, tune, track, audio, soundtrack' },
  /** Without "music" they name it themselves. */
  instrument: { warm: 'piano, guitar' },
  /** Words on a picture. */
  text: {
    '': 'txt, words, text, lines, line, caption, captions, headline, title, slogan, writing, lettering, letters, subtitles, sentence, scene',
  },
  /** "Darker background" and "the mood is too cold" say how all of it shall look. */
  whole: {
    '': 'background, backdrop, colour, colours, color, colors, light, lighting, place, setting, opening, mood, tone, tones, vibe, feel, atmosphere, style, look, pace, speed, length, format, shape',
  },
  /** Where a product is shown. */
  scene: { '': 'background, backdrop, place, setting' },
  /** Others hear that something else is wanted. */
  bad: {
    '': 'awful, terrible, horrible, horrid, dreadful, ugly, hideous, rubbish, boring, dull, annoying, blurry, blurred, out of focus',
  },
  gift: { '': 'as a gift, as a present, gift wrapped' },
  seconds: {
    1: '", s, sec, secs, second, seconds, sek, segundos, segundo, sekunden, sekunder',
    60: 'min, mins, minute, minutes',
  },
} as const
