import { anyOf } from '@plivan/contract/word-patterns.ts'

/** Before something that shall not be there. Whoever asks to "cut the video to 10 seconds" keeps it. */
export const WITHOUT = anyOf(
  [
    "(?:no|don't|do not|dont) need(?: for| of| to (?:write|mention|show|have))?, no, without, remove, delete, erase, drop, skip, hide, omit, lose, ditch, mute",
    'not with, cut(?! of\\b| [^.;!?]*\\b(?:to|by|down|in)\\b), turn off, get rid of, leave (?:out|off), take (?:out|away|off)',
    "(?:never|don't|do not|dont) (?:want|use|put|add|show|write|say|mention|have|include|play)",
  ].join(', '),
)
const ITS = '(?: (?:any|the|all|a|an|of|in|more|my|our|its?))*'

/** Behind these words, something is not wanted. */
export const NO = String.raw`\b(?:${WITHOUT}|not|never)${ITS}`

/** Behind a verb: "change the music", but neither "don't change the music" nor "no need to change the music" */
export const NOT_REFUSED = String.raw`(?<!\b(?:no|not|never|dont|\w+n['’]t)\b(?:(?!\b(?:and|but)\b)[^.,;:!?])*)`

const THING = anyOf(
  '(?:background )?(?:music|sound|song), words, text, captions, subtitles, prices?, people, hands, logo, emojis?',
)
const KNOWN = String.raw`${ITS} (?:${THING}|names?|brand|pictures?|photos?|videos?)\b`
const REFUSED = new RegExp(
  [
    String.raw`\b(?:leave|take)(?!${KNOWN}) (?:(?:the|my|our) )?([^.,;!?]{2,40}?) (?:out|off)\b`,
    String.raw`\b${WITHOUT}(?!${KNOWN})${ITS} ([^.,;!?]{2,40}?)(?= (?:anywhere|at all|on it|please|pls)\b|\s*(?:$|[.,;!?]))`,
  ].join('|'),
)
/** What some plain words want to leave out, unless every reader knows it: the size in "leave the size out" */
export const refusedIn = (words: string) => REFUSED.exec(words)?.slice(1).find(Boolean)

/** "No music, and the price at the top" wants a price. */
const ENDS = String.raw`(?![\p{L}\p{N}]| (?:at|in|on|to|tag|list|that|is|of|should|must|saying)\b|:? ?[“\d\p{Sc}])`
const LIST = new RegExp(
  String.raw`\b(${WITHOUT})(${ITS} ${THING})((?:,${ITS} ${THING})*,? (?:and|or|nor)${ITS} ${THING})${ENDS}`,
  'giu',
)

const WITH_AND_WITHOUT = new RegExp(String.raw`\bwith(?: (?:and|or|&))+ without (${THING})`, 'giu')

/** "The pictures can go", but not "the pictures can go on our website" */
const CAN_GO = new RegExp(
  String.raw`(?<=^|[.,;:!?] ?|\b(?:and|but|so|think|actually|now|then) )(?:(?:the|my|our|its|those|these) )?((?:[\p{L}\d]+ )?(?:${THING}|${anyOf('pictures?, pics?, photos?, images?, videos?, vids?, clips?, reels?, films?, one')})) (?:(?:can|could|should|must|may|has to|have to|needs? to) go|(?:(?:is|are) not|isn['’]t|aren['’]t) (?:needed|necessary))(?=\s*(?:$|[.,;!?])| (?:too|as well|please|pls|now|then|and|but|again|after all)\b)`,
  'giu',
)

/** "Without music and words" is "without music, without words". */
export const eachWithout = (text: string) =>
  text
    .replace(CAN_GO, 'without the $1')
    .replace(WITH_AND_WITHOUT, 'one with $1 and one without $1')
    .replace(
      LIST,
      (_, without: string, first: string, others: string) =>
        without + first + others.replaceAll(/,? (?:and|or|nor)(?= )|,(?= )/gi, `, ${without}`),
    )
