import { plainWords } from '@plivan/contract/plain-words.ts'
import { MEDIA } from './job-marks.ts'

const COUNT = String.raw`(?:an?|another|one|two|three|four|five|six|seven|eight|[1-8])`
/** "A Facebook post" and "two reels", but neither "for a post", "a post text", "a blog post" nor "a post out of it" */
const THING = new RegExp(
  String.raw`(?<!\b(?:for|as|in|on|with|(?<!(?:\bwould|['’]d) )like|of|to|from|into|write|tells?|telling) )\b${COUNT} (?:(?!(?:for|of|with|in|and|or|an?|the|my|our|this|blog)\b)[\p{L}\d'’-]+ ){0,2}?(?:(posts?|story|stories)\b(?![ -](?:${MEDIA.source}|ads?|text|copy|captions?|card|it|out|already)\b)|${MEDIA.source})`,
  'giu',
)
/** "A video ad for Instagram and a post for Facebook", but not "a video for my story and a post" */
const NEXT =
  /^(?: ads?)?(?: (?:for|on|of|about)(?: (?!(?:story|stories|feed|posts?)\b)[^\s,.;:!?]+)+?)?(?:[,.]? (?:and|plus)| [&+]|,)(?: also)? $/i
/** "A video of the mug and a nice story" is one that tells it. */
const TOLD =
  /\b(?:video|film|clip)\b.* a (?:(?!instagram|facebook)\S+ )?story\b(?! for (?:instagram|facebook)\b)/i
const PAUSE = /[,:(–-] ?$/

const MADE_AS = new Map([
  ['post', 'picture'],
  ['posts', 'pictures'],
  ['story', 'story video'],
  ['stories', 'story videos'],
])

/** "A quick Instagram post of this" is a picture, unless the words name something else. */
export const withLonePost = (text: string) =>
  text.search(ANY_MEDIA) >= 0
    ? text
    : text.replace(THING, (words, post?: string) =>
        post && /^posts?$/i.test(post)
          ? words.slice(0, -post.length) + MADE_AS.get(post.toLowerCase())
          : words,
      )
const ANY_MEDIA = new RegExp(MEDIA.source, 'iu')

/**
 * A post alone may be a picture or a video. Beside something else, as in "a reel and a post", it is one more
 * thing: a picture. A story is a video there.
 */
export function withListedPosts(text: string) {
  const all = [...text.matchAll(THING)].map(({ 0: words, 1: post, index }) => ({
    post,
    count: Number.parseInt(plainWords(words), 10) || 1,
    isReel: /\breels?$/i.test(words),
    from: index,
    to: index + words.length,
  }))
  // "A post, a picture of the mug" is one, and "two pictures: a post and a story" are two.
  const sum = all.findIndex(({ post, count, isReel, to }, at) => {
    const [next, ...others] = all.slice(at + 1)
    if (!next || isReel || next.isReel || Boolean(post) === Boolean(next.post)) return false
    const between = text.slice(to, next.from)
    return (
      PAUSE.test(between) &&
      (post || between !== ', ') &&
      others.reduce((parts, each) => parts + each.count, next.count) === count
    )
  })
  const things = sum < 0 ? all : all.slice(0, sum)
  const isListed = things.map(({ from, to }, at) => {
    const next = things[at + 1]
    return (
      next !== undefined &&
      NEXT.test(text.slice(to, next.from)) &&
      (things.length > 2 || !TOLD.test(text.slice(from)))
    )
  })
  return things.reduceRight((words, { post = '', to }, at) => {
    const made = (isListed[at - 1] || isListed[at]) && MADE_AS.get(post.toLowerCase())
    return made ? words.slice(0, to - post.length) + made + words.slice(to) : words
  }, text)
}
