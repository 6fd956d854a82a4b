/** Proposed captions, by a word in the creative's title. */
const CAPTIONS: readonly (readonly [word: string, caption: string])[] = [
  ['unboxing', 'The best part of a parcel is the moment before you open it.'],
  ['gift', 'For somebody who says that they need nothing.'],
  ['candle', 'Lights off, flame on. The rest of the day can wait.'],
  ['mug', 'The first cup is the quiet one.'],
  ['before', 'Same place, one small change.'],
  ['how', 'One minute, start to finish.'],
]
const USUAL_CAPTION = 'Made slowly, so that it stays for a long time.'

const TAGS = ['#smallbusiness', '#madebyhand'] as const

/** "Fern & Ember" becomes "#fernember". */
function tagOf(organization: string) {
  const name = organization.toLowerCase().replaceAll(/[^\p{L}\p{N}]+/gu, '')
  return name && `#${name}`
}

/** The proposed caption of a post, used until the operator writes another. */
export function draftedCaption(creative: { title: string }, organization: string) {
  const title = creative.title.toLowerCase()
  const caption = CAPTIONS.find(([word]) => title.includes(word))?.[1] ?? USUAL_CAPTION
  const tags = [TAGS[0], tagOf(organization), TAGS[1]].filter(Boolean).join(' ')
  return `${caption}\n\n${tags}`
}
