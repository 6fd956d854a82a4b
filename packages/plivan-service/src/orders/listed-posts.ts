import { MEDIA } from './job-marks.ts'

const COUNT = String.raw`(?:an?|another|one|two|three|four|five|six|seven|eight|[1-8])`
/** "A Facebook post" and "two reels", but neither "for a post", "a post text", "a blog post" nor "a post out of it" */
const THING = new RegExp(
  String.raw`(?<!\b(?:for|as|in|on|with|like|of|to|from|into|write|tells?|telling) )\b${COUNT} (?:(?!(?:for|of|with|in|and|or|an?|the|my|our|this|blog)\b)[\p{L}\d'’-]+ ){0,2}?(?:(posts?|story|stories)\b(?![ -](?:${MEDIA.source}|ads?|text|copy|captions?|card|it|out|already)\b)|${MEDIA.source})`,
  'giu',
)
/** "A video for Instagram and a post for Facebook", but not "a video for my story and a post" */
const NEXT =
  /^(?: (?:for|on|of|about)(?: (?!(?:story|stories|feed|posts?)\b)[^\s.;:!?]+)+?)?(?:,? (?:and|plus)| [&+])(?: also)? $/i
/** "A video of the mug and a nice story" is one that tells it. */
const TOLD = /\b(?:video|film|clip)\b.* a (?:(?!instagram|facebook)\S+ )?story$/i
/** "Two pictures: a post and a story" says what they are for. */
const DESCRIBED = new RegExp(String.raw`${MEDIA.source}[^.;!?]*[:(][^.;!?)]*$`, 'iu')

const MADE_AS = new Map([
  ['post', 'picture'],
  ['posts', 'pictures'],
  ['story', 'story video'],
  ['stories', 'story videos'],
])

/**
 * A post alone may be a picture or a video. Beside something else, as in "a reel and a post", it is one more
 * thing: a picture. A story is a video there.
 */
export function withListedPosts(text: string) {
  const things = [...text.matchAll(THING)].map(({ 0: { length }, 1: post, index }) => ({
    post,
    from: index,
    to: index + length,
  }))
  const isLong = things.length > 2
  const isListed = things.map(({ post, from, to }, at) => {
    const next = things[at + 1]
    if (!next || DESCRIBED.test(text.slice(0, from))) return false
    const between = text.slice(to, next.from)
    // "A post, a picture of the mug" is one, and "four posts, two videos and two pictures" are four.
    const isApart = !post || next.post || (isLong && !post.endsWith('s'))
    return (
      (NEXT.test(between) || (between === ', ' && isApart)) &&
      (isLong || !TOLD.test(text.slice(from, next.to)))
    )
  })
  return things.reduceRight((words, { post = '', to }, at) => {
    const made = (isListed[at - 1] || isListed[at]) && MADE_AS.get(post.toLowerCase())
    return made ? words.slice(0, to - post.length) + made + words.slice(to) : words
  }, text)
}
