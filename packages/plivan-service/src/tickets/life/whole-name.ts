import { wordsOf } from '@plivan/contract/reading/sentence.ts'

/** A name ends before them, but for one that holds them between its capitals: "Dublin in the Rain" */
const ENDS = wordsOf(`
  a an the this that these those it its it's he's she's one's them they they're they've i i'm i'd i've i'll me my we we're we've we'll us our you your u he she who which what
  is are was were be been has have had do does did can could will would should must may might don't doesn't isn't
  and but or so if because since when while then than as not no like always never also too just now only here there again finally really very right yet online already myself ourselves please pls plz thanks thank thx lol haha
  today tomorrow tonight yesterday this next last
  in on at of for from with without w/ to into by about out off up down over under before after until till per each every plus instead inside around near against
  cost costs come comes came sell sells sold selling need needs want wants make makes made making go goes went going get gets got look looks looking feel feels feeling feed feeds
  smell smells taste tastes work works fit fits last lasts hold holds keep keeps starts starting delivered start arrive arrived arrives dropped launched launches launching dropping landing arriving coming called named says say saying using being sitting left ad ads advert put
`)
/** "My quilt took me weeks" and "our jam won a prize": before these stands no name. */
const BEHIND_VERBS = wordsOf('a an the me us')
const JOINS = wordsOf('& + and in on at of the by to de la with')
/** "Box of six", "cup of tea" */
const HOLDS =
  /^(?:box|set|pack|bag|bottle|jar|cup|pair|bunch|bar|tin|can|loaf|slice|bowl|basket|string|bouquet|case|jug|pot|tub|tray|bundle|glass|wheel|leg|rack)$/i
const MARK =
  /[,;:!?()“”„«»"\n¤]|\.(?=\s|$)|\.{2,}|\s[-–—]+\s|\p{Extended_Pictographic}|\s\d[\d.,]* ?(?:%|(?:[mc]l|k?g|l|oz|lbs?|cm|mm)\b)|\sused to\b/u

const hasCapital = (word = '') => /^[\p{Lu}\p{N}]/u.test(word) && !/^I(?:['’]\w+)?$/.test(word)

export const endsName = (word = '') => ENDS.has(word.toLowerCase().replace('’', "'"))

/** Whether a word can stand in a name that is written with capitals. */
export const hasOwnLetters = (word = '') => hasCapital(word) || JOINS.has(word)

/** The name that some words begin with. `isMore` tells whether "and" leads on to another part of it. */
export function wholeName(text: string, isMore: (words: string) => boolean) {
  const words = (text.split(MARK, 1)[0] ?? '').trim().split(/\s+/)
  const isTitle = hasCapital(words[0])
  const joinsAt = (at: number) => {
    const next = words.findIndex((word, place) => place > at && !JOINS.has(word))
    if (at === 0 || next < 0 || !JOINS.has(words[at] ?? '')) return 0
    const isHeld = words[at] === 'of' && HOLDS.test(words[at - 1] ?? '')
    const isJoined = /^(?:&|\+|and)$/.test(words[at] ?? '') && isMore(words.slice(next).join(' '))
    // "Yoga with Hanna", but not "the Tilda 7 with 7 gears" and "Luna with Swarovski stones"
    const isOwn =
      words[at] !== 'with' ||
      (/^\p{Lu}/u.test(words[next] ?? '') &&
        (endsName(words[next + 1]) || !/^\p{Ll}/u.test(words[next + 1] ?? '')))
    return isHeld || isJoined || (isTitle && isOwn && hasCapital(words[next])) ? next : 0
  }
  let end = 0
  while (end < words.length) {
    const word = words[end] ?? ''
    const isVerb = end > 0 && BEHIND_VERBS.has(words[end + 1] ?? '')
    const isPart = (isTitle && hasCapital(word)) || !(isVerb || endsName(word) || JOINS.has(word))
    const next = isPart ? end + 1 : joinsAt(end)
    if (next === 0) break
    end = next
  }
  return words.slice(0, end).join(' ')
}
