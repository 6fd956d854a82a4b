import type { Message, MessageAttachment, Question } from '@plivan/contract/records/message.ts'
import type { JsonObject } from '@plivan/contract/records/shared.ts'
import { UPLOAD_ROLES, type UploadRole } from '@plivan/contract/records/upload.ts'
import { anyOf, endOr } from '@plivan/contract/word-patterns.ts'
import { kindOf } from '../../products/product-kind.ts'
import { refusesLogo } from '../../words/refusals.ts'
import { latestRequest, planBefore, roundOf, type TicketFile } from '../ticket-file.ts'

const ROLE_LABELS: Record<Exclude<UploadRole, 'other'>, string> = {
  product: 'The product',
  reference: 'Something to go by',
  logo: 'Our logo',
  person: 'Somebody who should be in it',
}

const idOf = ({ key }: MessageAttachment) => `photo ${key}`

/** What is attached to this question is a logo. */
export const LOGO_QUESTION = 'logo'

const isLogo = ({ key }: MessageAttachment, { answer }: Message) =>
  answer?.answers?.some(
    ({ questionId, attachmentKeys = [] }) =>
      questionId === LOGO_QUESTION && attachmentKeys.some((each) => each === key),
  ) ?? false

/** Photos of the latest request for which the operator has not said what they show. */
const unknownPhotos = (file: TicketFile) =>
  file.messages
    .filter(({ role, revision }) => role === 'user' && revision === roundOf(file))
    .flatMap((message) => message.attachments.filter((photo) => !isLogo(photo, message)))
    .filter(({ kind, key, role }) => kind === 'image' && key !== null && role === null)

/** A single photo needs no question, because it most likely shows the product. */
export const mustAskForRoles = (file: TicketFile) => unknownPhotos(file).length > 1

export function questionAboutPhotos(file: TicketFile): Question {
  const photos = unknownPhotos(file)
  return {
    text: 'What do your photos show?',
    options: [],
    allowFreeText: false,
    questions: photos.map((photo, at) => ({
      id: idOf(photo),
      type: 'options',
      label: `Photo ${at + 1}`,
      text: `What is photo ${at + 1}?`,
      options: Object.entries(ROLE_LABELS).map(([id, label]) => ({ id, label })),
      allowFreeText: true,
      multiSelect: false,
      required: false,
      photo: {
        key: photo.key,
        url: photo.url,
        name: photo.name,
        index: at + 1,
        total: photos.length,
      },
    })),
  }
}

/** "Can you add our logo?", but neither "Our logo mug" nor "With our logo, a video of the bag" */
const NAMES_LOGO = new RegExp(
  [
    '^(?!with .*,)',
    `(?:${anyOf("hi, hello, thanks, thank you, great, perfect, nice, lovely, looks good, love it, but, please, i want, we need, can you, could you, we have, now, and, also, just, ok, okay, here is, here['’]s, this is, this as, add, put, use, show, include, attach, end with, replace, change, with, my, our, the, this, a, new, attached, company, brand, shop")}[ ,.!]+)*`,
    `logo${endOr('to, at, on, in, with, too, here, and, please, instead, attached, is attached')}`,
    String.raw`(?!.*\b(?:photo|pic|image|use this|(?:this|here) is the|of (?:this|my|our)|on this\W*$))`,
  ].join(''),
  'i',
)

export const namesLogo = (text: string) => NAMES_LOGO.test(text)

/** "logo.png" and "anas-candles_logo2.jpg", but neither "logo mug.jpg" nor "mug with logo.jpg" */
function isLogoFile({ name }: { name: string }) {
  const [, after] = /(?<!\p{L}|\bwith[ _-])logo(?!\p{L})(.*)/iu.exec(name) ?? []
  return after !== undefined && kindOf({ name: after.replaceAll(/[._-]/g, ' ') }) === 'any'
}

const NAMED = /\blogo\b/i
/** With these words a picture is no logo, though they may name one. */
const OTHER_SENT = new RegExp(
  [
    // "Use this photo, with our logo at the end", but not "This image is our logo"
    String.raw`\b(?:photos?|pic|image|(?:this|new|better|attached) picture)\b(?! (?:is|of|as) (?:\w+ )?logo\b)`,
    String.raw`\buse this\b(?! (?:\w+ )?logo\b).*\blogo\b`,
    // "With our logo, and this is the lamp", but not "The logo is wrong, here is the right one"
    String.raw`\b(?:this|here) is the\b(?! (?:\w+ )?(?:logo|one)\b)`,
    String.raw`\bon this\W*$`,
  ].join('|'),
  'i',
)

/** "This is my new bag, no logo please" */
const sendsNoLogo = (text: string) => refusesLogo(text) || OTHER_SENT.test(text)

/** A plan says so. */
export const NO_LOGO_YET = 'I do not have your logo yet. Attach it, or add it under Settings.'

/**
 * "Make it again with this photo" and "Here is a better one", but neither "Brighter, as in this picture" nor
 * "Take the second picture"
 */
const BRINGS_PHOTO =
  /^(?!.*\b(?:logo|example|inspiration|(?:like|as) (?:this|that|in|on))\b).*\b(?:(?:(?:use|take|with)(?: (?!first|second|third|last|left|same)\w+){1,2}|better) (?:photo|picture|pic|image)|(?:new|is another) photo|better one|photo(?: with| to|\b.* use) this one)\b/is

/** Whether a note on results wants them to show the photo that comes with it. */
export const bringsPhoto = (note: string) => BRINGS_PHOTO.test(note)

const PHOTO_BROUGHT =
  /(?<=\b(?:use|take|with|is|have)(?: \w+){1,2}) (?:photo|picture|pic|image)\b|\bphoto\b(?= (?:(?:with|to) this one|attached)\b|.* (?:use this|better) one\b)/is
/** "Use this photo for the video" speaks of a video, and of no picture. */
export const withoutPhoto = (note: string) => note.replace(PHOTO_BROUGHT, '')

/** The product's photo and the logo among the pictures that come with a note on results. */
export function broughtWith<Picture extends { name: string }>(note: string, pictures: Picture[]) {
  const isNamed = NAMED.test(note) && !sendsNoLogo(note)
  const logo = pictures.find(isLogoFile) ?? (isNamed ? pictures[0] : undefined)
  const others = logo ? note.replace(NAMED, '') : note
  const photo = bringsPhoto(others) ? pictures.find((each) => each !== logo) : undefined
  return { photo, logo }
}

/** Sets the roles that the operator told, and guesses those of the other photos. */
export function withPhotoRoles(file: TicketFile, told: JsonObject): TicketFile {
  const unknown = new Set(unknownPhotos(file))
  const photos = [...unknown].filter((each) => !isLogoFile(each))
  const hasLogo = photos.length < unknown.size
  const roleOf = (
    photo: MessageAttachment,
    { text, attachments }: Message,
  ): Partial<MessageAttachment> => {
    const words = told[idOf(photo)]
    const role = UPLOAD_ROLES.find((known) => known === words)
    if (role) return { role }
    if (typeof words === 'string') return { role: 'other', roleText: words }
    if (isLogoFile(photo)) return { role: 'logo', roleGuessed: true }
    const hasProduct = attachments.some((each) => each.role === 'product')
    const isLogoNamed = !hasLogo && (hasProduct ? NAMED : NAMES_LOGO).test(text ?? '')
    const guess = isLogoNamed ? 'logo' : hasProduct ? 'reference' : 'product'
    return { role: photo === photos[0] ? guess : 'reference', roleGuessed: true }
  }
  const messages = file.messages.map((message) => ({
    ...message,
    attachments: message.attachments.map((photo) =>
      unknown.has(photo)
        ? { ...photo, ...roleOf(photo, message) }
        : isLogo(photo, message)
          ? { ...photo, role: 'logo' as const }
          : photo,
    ),
  }))
  return { ...file, messages }
}

/** Of a product whose photo is there, "a video of it with our logo" brings the logo. */
export function withLogoSent(file: TicketFile): TicketFile {
  const [photo, another] = unknownPhotos(file)
  if (!photo || another) return file
  // It may have come with an answer.
  const { text } = file.messages.find(({ attachments }) => attachments.includes(photo)) ?? {}
  const said = `${latestRequest(file).text}\n${text ?? ''}`
  // "Here it is" follows a plan that lacks the logo.
  const isMeant = NAMED.test(said) || planBefore(file)?.brief?.includes(NO_LOGO_YET)
  return isMeant && !sendsNoLogo(said) ? withPhotoRoles(file, { [idOf(photo)]: 'logo' }) : file
}

/** The photo that shows the product: the first one of the newest message with any. */
export const productPhoto = ({ messages }: Pick<TicketFile, 'messages'>) =>
  messages
    .toReversed()
    .flatMap(({ attachments }) => attachments)
    .find(({ role, kind }) => (kind === 'image' ? role === 'product' : false))
