/*
 * Normalises what an operator writes. The server and the application share these functions, so that
 * both understand the same order.
 */

import { MONEY_SIGN, plainMoney } from './money.ts'

const UNITS =
  'one two three four five six seven eight nine ten eleven twelve thirteen fourteen fifteen sixteen seventeen eighteen nineteen'.split(
    ' ',
  )
const TENS = 'twenty thirty forty fifty sixty seventy eighty ninety'.split(' ')
const UNIT = UNITS.toReversed().join('|')
/** "twenty-five", "two hundred", but nothing in "Tüten" */
const NUMBER = new RegExp(
  String.raw`(?<![\p{L}\p{M}\p{N}])(?:(${TENS.join('|')})(?:[ -](${UNITS.slice(0, 9).join('|')}))?|(${UNIT}))(?: (hundred|thousand))?(?![\p{L}\p{M}\p{N}])`,
  'gu',
)
/** Common typos of numbers. None of them is a word of its own. */
const MISSPELLED: Readonly<Record<string, string>> = {
  twoo: 'two',
  thre: 'three',
  foru: 'four',
  eigth: 'eight',
  fourty: 'forty',
  ninty: 'ninety',
}
const SLIP = new RegExp(String.raw`\b(?:${Object.keys(MISSPELLED).join('|')})\b`, 'g')
export const MONTH =
  '(?:jan(?:uary)?|feb(?:ruary)?|mar(?:ch)?|apr(?:il)?|may|june?|july?|aug(?:ust)?|sept?(?:ember)?|oct(?:ober)?|nov(?:ember)?|dec(?:ember)?)'
/** "On 6. December", but not "Make it 3. December is near" */
const DATE_DOT = new RegExp(
  String.raw`(?<=\b\d{1,2})\.(?= ${MONTH}\b(?! (?:is|was|will|has|i|we|you|it)\b))`,
  'g',
)
/**
 * Skips prices such as "$7 a dozen", "$30 for a pair" and "4.20 for a pair", in which nothing is
 * counted.
 */
const NO_UNIT = String.raw`(?<!(?:${MONEY_SIGN}\d|\d[.,]\d)[\d.,]*(?: for|/)? ?)`
const AMOUNTS = [
  [/\b(?:in|by) half\b/g, 'by 50%'],
  [/\bby (?:a|one) quarter\b/g, 'by 25%'],
  [/\bhalf a dozen\b/g, '6'],
  [new RegExp(String.raw`${NO_UNIT}\b(?:a |one )?dozen\b`, 'gu'), '12'],
  [new RegExp(String.raw`${NO_UNIT}\b(?:a (?:couple|pair)(?: of)?|couple of)\b`, 'gu'), '2'],
  [/\ba few\b/g, '3'],
  [/(?<![\p{L}\p{N}])w\/o\b/gu, 'without'],
  [/(?<![\p{L}\p{N}])w\/ ?/gu, 'with '],
  // "$60/day"
  [/(?<=\d ?)\/ ?(?=(?:day|week|month|year)\b)/g, ' a '],
  [DATE_DOT, ''],
  [/\ba hundred\b/g, '100'],
  [/\ba thousand\b/g, '1000'],
] as const

/**
 * Normalises a text so that readers can compare it: lower case, straight apostrophes, single
 * spaces, and every number in digits. "Thirty-eight Euros" becomes "€38", and "20 percent" becomes
 * "20%".
 */
export function plainWords(text: string) {
  // Money has to be replaced first, because some of its names are only recognised in capitals.
  const small = plainMoney(text).toLowerCase()
  const written = small.replaceAll(/[’‘]/g, "'").replaceAll(/\s+/g, ' ').trim()
  const words = written.replace(SLIP, (slip) => MISSPELLED[slip] ?? slip)
  const counted = AMOUNTS.reduce((all, [pattern, digits]) => all.replace(pattern, digits), words)
  const inDigits = counted.replace(NUMBER, (_, ten = '', unit = '', alone = '', times = '') => {
    const tens = ten ? 20 + 10 * TENS.indexOf(ten) : 0
    const sum = tens + 1 + UNITS.indexOf(unit || alone)
    return String(sum * (times === 'hundred' ? 100 : times === 'thousand' ? 1000 : 1))
  })
  return plainMoney(inDigits).replace(/(\d) ?(?:%|percent\b|per cent\b|pct\b)/g, '$1%')
}

const VERY = '(?:(?:so|very|most|really|terribly|awfully|ever|just|only|kindly) )*'
const I_AM = "(?:i am|i'm|im|i was|i would be|i'd be) "
/**
 * Polite phrases. They do not change what is asked for, although they contain words such as "if"
 * and "would".
 */
const COURTESIES = [
  `(?:if )?(?:would you|could you|you would|you'd) be ${VERY}(?:kind|good)(?: as to)?`,
  `(?:${I_AM})?${VERY}(?:grateful|thankful|obliged|happy|glad) (?:if you (?:could|would|can)|for)`,
  `(?:${I_AM}${VERY}wondering|i wonder)(?: (?:if|whether)(?: (?:you|we|i) (?:could|can|might))?)?`,
  `(?:${I_AM})?${VERY}sorry(?: (?:to|for) (?:bother|trouble|disturb|ask)(?:ing)?(?: you)?(?: again)?(?:,? but)?|,? but)`,
  '(?:would|will|are|could) you (?:be )?able to',
  // "Is there a version with no sound?"
  String.raw`is there(?= (?:(?:an?|1) (?:[\w-]+ )?(?:version|option)|1 with(?:out)?)\b)`,
  '(?:(?:is|would) (?:it|there) (?:be )?(?:possible|a way)|(?:is there )?any (?:chance|way))(?: (?:to|(?:that )?(?:you|we|i) (?:can|could)))?',
  'if (?:it|that|this) (?:suits|works for) you',
  '(?:forgive|excuse|pardon) me(?:,? but)?',
  '(?:if|when|whenever) you (?:have|get|find) (?:a|1|some) (?:moment|minute|second|sec|chance|time)',
  "if (?:(?:it|that|this)(?:'?s| is)? )?(?:at all )?(?:possible|ok|okay|all right|alright|fine)(?: (?:with|for) you)?(?: at all)?",
  "if (?:it|that)(?:'s| is)(?: not|n't)? (?:too much|no|any)? ?(?:trouble|bother|problem)",
  "if you (?:don't|do not|wouldn't|would not) mind",
  // "I have a photo if you need one", but "stop it if there are no sales" sets a condition
  String.raw`if (?:you (?:can|could|would)(?= ?(?:[.,;!?]|$))|you need (?:more(?: \w+)?|(?:1|me|it|them|any\w*|some\w*)(?: else)?)|you have (?:any|(?:any )?questions?)|(?:any|some)thing(?: else)? is (?:missing|unclear|not clear))`,
  `(?:would|do) you mind(?: ${VERY.trim()})?`,
  `(?:may|might|can|could) i ${VERY}(?:ask|trouble|bother)(?: you)?(?: (?:for|to))?`,
  `i ${VERY}(?:do )?hope (?:you are|you're|this finds you|all is)(?: doing| keeping)? ${VERY}(?:well|fine|good|great)`,
  String.raw`(?:with )?(?:kind|best|warm|many) (?:regards|wishes|greetings|thanks)(?:[ ,]+\p{L}+)?$`,
  'dear (?:team|all|sir or madam|sir|madam|sirs)',
  '(?:many thanks|thank you|thanks)(?: (?:so|very|ever|really|much|a lot|kindly|in advance|again))*(?: for (?:your|the|all) (?:your )?(?:help|time|patience|work|support))?',
  'good (?:morning|afternoon|evening|day)(?: to you)?',
  // "Evening all" is a greeting and does not ask for evening light.
  '(?:morning|afternoon|evening) (?:all|everyone|everybody|team|guys|folks)(?= ?[,.!])',
  // "Hi, happy new year!", but neither "a happy new year video" nor "it says: happy new year"
  String.raw`(?<=(?:^|(?<!:)[.!?] |\b(?:hi|hello|hey|thanks|thank you)\b[^.:!?]{0,20}[ ,])(?:and )?)(?:an? )?(?:happy|merry) (?:new year|christmas|holidays|easter)(?: and (?:an? )?happy new year)?(?: (?:to|too|you|your|and|the|all|everyone|everybody|team))*(?= ?(?:$|[,.!]|\p{So}))`,
  'have a (?:nice|good|great|lovely) (?:day|evening|weekend|week|1)',
  'no (?:rush|hurry)',
  "(?:if i(?:'m| am)|to be) (?:\\w+ )?honest",
  "(?:don't|do not|dont|never) forget to",
  'do you think you could',
  "(?:it'd|that'd|(?:it |that )?(?:would|could)) be (?:so |really |even |much )?(?:great|nice|nicer|lovely|good|better|cool|awesome|amazing|perfect) if(?: (?:you|we|i) (?:could|can))?",
  '(?:h+m+|um+|uh+|oh|ah)(?=,)',
].join('|')
/** A "good morning mug" is a product, not a greeting. */
const COURTESY = new RegExp(
  String.raw`(?<![\p{L}\p{N}“])(?:${COURTESIES})(?![\p{L}\p{N}]| (?:cards?|notes?|mugs?|gifts?|posts?)\b)[ ,.!]*`,
  'gu',
)

/** "One more 😊 ❤️", "Two, please :)" */
export const SMILEY = /(?:\s?(?:[:;]-?[)D]|[\p{So}\p{Sk}\ufe0f\u200d]))+$/iu

const GAP = String.raw`[\s,.;:!?()–—-]+`
const SORRY =
  "(?:sorry|wait|i mean|i meant|or rather|correction|scratch that|actually|make (?:that|it)|leave it at|let's say)"
/**
 * A "no" that corrects, as in "20 no 30". In "a video, no pictures" it rules something out, and in
 * "Cologne no. 5" it means "number".
 */
const NO = String.raw`no(?!\.? ?\d)(?=[,.!–—-]| ${SORRY})|(?<=[,.;:!?–—-] |\d\S* (?:\p{L}+ )?)no(?= \d)`
const CORRECTION = new RegExp(
  String.raw`(?:^|${GAP})(?:(?:oh|ah|uh|um|hm+|well)${GAP})*(?:${SORRY}|${NO})(?:${GAP}(?:no|${SORRY}))*(?:$|(?:${GAP}(?:on|in|to|for|of|the|an?))*${GAP})`,
  'gu',
)
const AMOUNT = new RegExp(String.raw`(?<![“\d.,\p{L}])${MONEY_SIGN}?\d[\d.,]*(?<![.,])%?`, 'gu')

/**
 * Plain words without courtesies and with all corrections applied: "to 30, sorry, 40 a day" becomes
 * "to 40 a day". Each of the `kinds` is a pattern for words that can replace one another, such as
 * "square" and "wide".
 */
export function meantWords(text: string, kinds: () => readonly RegExp[] = () => []) {
  let said = plainWords(text).replace(SMILEY, '').replace(COURTESY, '')
  for (const { 0: words, index } of [...said.matchAll(CORRECTION)].toReversed()) {
    const [before, after] = [said.slice(0, index), said.slice(index + words.length)]
    const isOrder = words.includes('make')
    // "To 30, sorry, 40" corrects itself.
    if (before && after) said = corrected(before, after, [AMOUNT, ...kinds()], isOrder) ?? said
    // "No, sorry, 30" corrects an earlier message, so only "30" is kept. "No." alone is not
    // changed.
    else if (!/make|leave|say/.test(words)) said = before || after || said
  }
  return said
}

/**
 * "Too dark, make it brighter" criticises a result and corrects no earlier word. "Don't make a
 * video, make it a picture" does.
 */
const AT_FAULT = /(?:\b(?:too|so|less) |(?:\b(?:not|dont)|n't)\b(?! make an? )[^,.;!?]*)$/

/** The noun behind a number, such as "videos" in "two videos". "One is enough" has none. */
const UNIT_NAME = /^[ -]?(?!(?:is|are|would|will|please|instead)\b)\p{L}+/u

function corrected(before: string, after: string, kinds: readonly RegExp[], isOrder: boolean) {
  for (const kind of kinds) {
    const right = [...after.matchAll(kind)].find(({ index }) => index === 0)?.[0]
    if (!right) continue
    const rest = after.slice(right.length)
    const countedNow = UNIT_NAME.exec(rest)?.[0].replace(/s$/, '')
    // "A video, no, two videos"
    const one = kind === AMOUNT && countedNow && new RegExp(`\\ban?(?=${countedNow}\\b)`, 'gu')
    const wrong = (one && [...before.matchAll(one)].at(-1)) || [...before.matchAll(kind)].at(-1)
    if (!wrong) continue
    if (isOrder && kind !== AMOUNT && AT_FAULT.test(before.slice(0, wrong.index))) continue
    const between = before.slice(wrong.index + wrong[0].length)
    const counted = UNIT_NAME.exec(between)?.[0].replace(/s$/, '')
    // In "Two videos, actually make them 10 seconds", the second number does not replace the first.
    if (kind === AMOUNT && counted && countedNow && counted !== countedNow) continue
    return before.slice(0, wrong.index) + right + (countedNow ? '' : between) + rest
  }
  return undefined
}
