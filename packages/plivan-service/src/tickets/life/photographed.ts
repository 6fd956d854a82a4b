import { nameInAddress } from '../../media/public-files.ts'
import type { Described } from '../shop.ts'
import { latestRequest, type TicketFile } from '../ticket-file.ts'
import { productPhoto, withPhotoRoles } from './photo-roles.ts'

/** Ends a film whose product nobody named. */
const NO_NAME = 'Made for you'

/** "Two videos of my blue mug, quiet ones" names a blue mug, "a video of this" names nothing. */
const NAMED =
  /\b(?:of|about) (?:(?:my|our|the|an?) )?((?!(?:my|our|the|an?|this|these|it|them|products?|photos?|pictures?)\b)\p{L}[\p{L}\d’'-]*(?: [\p{L}\d’'-]+){0,3}?)(?=$|[^\p{L}\d ’'-]| (?:with|in|on|for|and|that|as|to|from|at|by)\b)/iu

/** The product on the operator's photo, with the request that it came with. */
export function photographed(file: TicketFile) {
  const { messages } = withPhotoRoles(file, latestRequest(file).answers)
  const message = messages.findLast((each) => productPhoto({ messages: [each] }))
  const photo = message && productPhoto({ messages: [message] })
  if (!photo) return undefined
  // Messages count rounds from 0.
  const request = file.requests[message.revision]?.text ?? ''
  const name = NAMED.exec(request)?.[1] ?? NO_NAME
  const product: Described = {
    name: name.charAt(0).toUpperCase() + name.slice(1),
    about: '',
    price: '',
    photo: nameInAddress(photo.url),
  }
  return { request, product }
}
