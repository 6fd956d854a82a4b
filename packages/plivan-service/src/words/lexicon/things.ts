/*
 * What can be ordered, and how many. Each line lists the words for one meaning. To teach a new
 * word, add it to its line.
 */

export const THINGS = {
  /**
   * The kinds of results. An "ad" may be either, and counts as a video unless the chat has only
   * pictures.
   */
  media: {
    video:
      'video, videos, vídeo, vidéo, vidio, vid, vids, clip, clips, reel, reels, film, films, movie, movies, gif, gifs, tiktok video, tiktok videos, tiktoks, commercial, commercials, footage, teaser, teasers, trailer, video ad, video ads, video clip, video clips, teaser video, teaser videos, spot, spots',
    image:
      'picture, pictures, pic, pics, photo, photos, foto, fotos, image, images, photograph, photographs, banner, banners, banner picture, banner pictures, carousel, carousels, picture carousel, pic carousel, photo carousel, image carousel, poster, posters, a still, stills, static, statics, portraits, visual, visuals, graphic, graphics, flyer, flyers, product shot, product shots, picture ad, picture ads, image ad, image ads',
    post: 'post, posts',
    story: 'story, stories',
    ad: 'ad, ads, advert, adverts, advertisement, advertisements, promo, promos, creative, creatives, content',
  },
  /** Where a result is shown, with the shape for that place: "a story picture", "a feed video" */
  channel: {
    '9:16': 'story, stories, reel, reels, shorts',
    '': 'post, posts, feed',
  },
  /** These contain a word for a video or picture but mean something else: "post office" */
  object:
    'spot free, free spot, is cut off, are cut off, get cut off, gets cut off, one after another, one after the other, one by one, post office, post offices, post box, christmas tree, christmas trees, picture frame, picture frames, photo frame, photo frames, photo album, photo albums, photo book, photo books, film camera, film cameras, hair clip, hair clips, paper clip, paper clips, money clip, photo booth, short story, short stories',
  /** "A video for each of my candles" does not say which products are meant. */
  eachOf:
    'each of my, each of our, all my, all our, all of my, all of our, every 1 of my, any of my',
  /** Refers to something mentioned before */
  it: 'of it, for it, about it, of them, for them, of which, of those, of that, of these, of the same',
  /** Everything the shop sells */
  stock:
    'each of my products, each of our products, each product, every product, all my products, all our products, all products, all of my products, all of our products, everything we sell, everything i sell, everything in the shop, everything in our shop, everything in my shop',
  /** "A video with three openings" means three videos. */
  versions:
    'openings, versions, variations, variants, hooks, takes, ideas, cuts, version, variation, variant, cut, take',
  /** Counts in words, besides the numbers themselves */
  amount: {
    1: 'a single',
    2: 'a couple of, couple of, a couple, a pair of',
    3: 'a few',
    6: 'half a dozen',
    12: 'a dozen, dozen',
  },
  some: 'some, several',
  /** "Three is too many" asks for fewer without saying how many. */
  tooMany:
    "is crazy, are crazy, is insane, are insane, is overkill, are overkill, that's overkill, is too many, are too many, is a lot, are a lot, is too much, are too much, that's too many, that's a lot, too many",
  a: 'a, an',
  the: 'the, my, our, this, that, these, those, its, your, their, her, his',
  /** Adds a result to the existing ones */
  more: 'another, more, extra, additional',
  also: "i'd also like, we'd also like, i'd also love, i also want, i also need, forgot, you forgot, i forgot, you've forgotten, also, as well, too, plus, additionally, on top, add, as well as, in addition, throw in, include, and then, don't forget, do not forget",
  /** A film shows only one product, so the operator has to be asked which. */
  together: 'together, side by side',
  each: 'each, each 1, apiece, every 1, each of them, every, per product',
  shared: '1 for each, 1 of each, 1 each, 1 per product',
  /** A wish about these applies to every planned result. */
  all: "all, both, all of them, them all, both of them, everything, all of it, them, they, they are, they're, all of these, all of those, all 2, all 3, all 4, the 2 of them",
  only: 'only, just',
  nth: {
    1: 'first, 1st, number 1, nr 1, #1, video 1, picture 1, image 1',
    2: 'second, 2nd, number 2, nr 2, #2, video 2, picture 2, image 2',
    3: 'third, 3rd, number 3, nr 3, #3, video 3, picture 3, image 3',
    4: 'fourth, 4th, number 4, nr 4, #4, video 4, picture 4, image 4',
    '-1': 'last',
    middle: 'middle one, one in the middle, middle video, middle picture',
  },
  other: 'other, others, remaining, rest',
  same: 'same, same again, the same, the same again, same thing, the same thing, same number, the same number, same amount, the same amount',
} as const
