import type { Message, MessageAttachment, Question } from '@plivan/contract/records/message.ts'
import type { JsonObject } from '@plivan/contract/records/shared.ts'
import { UPLOAD_ROLES, type UploadRole } from '@plivan/contract/records/upload.ts'
import { kindOf } from '../../products/product-kind.ts'
import { namesIn } from '../../words/naming/names-in.ts'
import { bringsPhoto, pictureSent } from '../../words/picture-sent.ts'
import { latestRequest, planBefore, roundOf, type TicketFile } from '../ticket-file.ts'

const ROLE_LABELS: Record<Exclude<UploadRole, 'other'>, string> = {
  product: 'The product',
  reference: 'Something to go by',
  logo: 'Our logo',
  person: 'Somebody who should be in it',
}

const idOf = ({ key }: MessageAttachment) => `photo ${key}`

/** The id of the question whose attachments are logos. */
export const LOGO_QUESTION = 'logo'

const isLogo = ({ key }: MessageAttachment, { answer }: Message) =>
  answer?.answers?.some(
    ({ questionId, attachmentKeys = [] }) =>
      questionId === LOGO_QUESTION && attachmentKeys.some((each) => each === key),
  ) ?? false

/** The photos that were sent with the latest request. */
const photosSent = (file: TicketFile) =>
  file.messages
    .filter(({ role, revision }) => role === 'user' && revision === roundOf(file))
    .flatMap((message) => message.attachments.filter((photo) => !isLogo(photo, message)))
    .filter(({ kind, key }) => kind === 'image' && key !== null)

/** Photos of the latest request for which the operator has not said what they show. */
const unknownPhotos = (file: TicketFile) => photosSent(file).filter(({ role }) => role === null)

/**
 * The photos whose content to ask about. A single one most likely shows the product. If that may be
 * any of several, the question is also for a photo that the message box has marked as the product.
 */
export function photosToAskAbout(file: TicketFile, isUnclear: boolean) {
  if (isUnclear) return photosSent(file).filter(({ role }) => role === null || role === 'product')
  const unknown = unknownPhotos(file)
  return unknown.length > 1 ? unknown : []
}

/**
 * Asks what each photo shows. If several products are ordered, their names are options. A product
 * that the shop does not list has none.
 */
export function questionAboutPhotos(
  photos: readonly MessageAttachment[],
  products: readonly (string | undefined)[],
): Question {
  const { product, ...others } = ROLE_LABELS
  const shown =
    products.length > 1
      ? products.map((name) => [name ?? 'product', name ?? 'Something new'])
      : [['product', product]]
  const options = [...shown, ...Object.entries(others)].map(([id = '', label = '']) => ({
    id,
    label,
  }))
  return {
    text: photos.length > 1 ? 'What do your photos show?' : 'What does your photo show?',
    options: [],
    allowFreeText: false,
    questions: photos.map((photo, at) => ({
      id: idOf(photo),
      type: 'options',
      label: `Photo ${at + 1}`,
      text: photos.length > 1 ? `What is photo ${at + 1}?` : 'What is it?',
      options,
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

/** "logo.png" and "anas-candles_logo2.jpg", but neither "logo mug.jpg" nor "mug with logo.jpg" */
function isLogoFile({ name }: { name: string }) {
  const [, after] = /(?<!\p{L}|\bwith[ _-])logo(?!\p{L})(.*)/iu.exec(name) ?? []
  return after !== undefined && kindOf({ name: after.replaceAll(/[._-]/g, ' ') }) === 'any'
}

/** Part of the brief of a plan that lacks the logo. */
export const NO_LOGO_YET = 'I do not have your logo yet. Attach it, or add it under Settings.'

/** The product's photo and the logo among the pictures that were sent with a note on results. */
export function photoAndLogoIn<Picture extends { name: string }>(
  note: string,
  pictures: Picture[],
) {
  const isLogoNamed = pictureSent(note) === 'logo'
  const logo = pictures.find(isLogoFile) ?? (isLogoNamed ? pictures[0] : undefined)
  const photo = bringsPhoto(note) ? pictures.find((each) => each !== logo) : undefined
  return { photo, logo }
}

/** Sets the roles that the operator named, and guesses those of the other photos. */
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
    // The photo sent with "A video of my scarf with our logo" shows the scarf.
    const isSeen = hasProduct || !namesIn(text ?? '').ordered
    const isLogoNamed = !hasLogo && isSeen && pictureSent(text ?? '') === 'logo'
    const guess = isLogoNamed ? 'logo' : hasProduct ? 'reference' : 'product'
    return { role: photo === photos[0] ? guess : 'reference', roleGuessed: true }
  }
  const messages = file.messages.map((message) => ({
    ...message,
    attachments: message.attachments.map((photo) =>
      unknown.has(photo) || typeof told[idOf(photo)] === 'string'
        ? { ...photo, ...roleOf(photo, message) }
        : isLogo(photo, message)
          ? { ...photo, role: 'logo' as const }
          : photo,
    ),
  }))
  return { ...file, messages }
}

/**
 * Takes the only new photo for the logo if the words say so, as in "a video of it with our logo".
 * This is for products that have a photo already.
 */
export function withLogoSent(file: TicketFile): TicketFile {
  const [photo, another] = unknownPhotos(file)
  if (!photo || another) return file
  // The photo may have been attached to an answer instead of the request.
  const { text } = file.messages.find(({ attachments }) => attachments.includes(photo)) ?? {}
  const said = `${latestRequest(file).text}\n${text ?? ''}`
  // After a plan that lacks the logo, "Here it is" means the logo.
  const isAwaited = planBefore(file)?.brief?.includes(NO_LOGO_YET)
  const sent = pictureSent(said) ?? (isAwaited ? 'logo' : undefined)
  return sent === 'logo' ? withPhotoRoles(file, { [idOf(photo)]: sent }) : file
}

/** The first photo of the product in the newest message that has one. */
export const productPhoto = ({ messages }: Pick<TicketFile, 'messages'>) =>
  messages
    .toReversed()
    .flatMap(({ attachments }) => attachments)
    .find(({ role, kind }) => kind === 'image' && role === 'product')
