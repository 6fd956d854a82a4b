import { refusesLogo } from './refusals.ts'
import { textSays } from './sayings.ts'

/** Whether a picture only serves as an example: "like this one", but not "I’d like this one" */
export const usesPictureAsModel = (text: string) =>
  textSays('model', text) && !textSays('wouldLike', text)

/**
 * Whether the text announces another photo of the product: "use this photo", "here is a better one"
 */
export const bringsPhoto = (text: string) => textSays('photo', text) && !usesPictureAsModel(text)

/**
 * Returns what an attached picture shows, according to the text sent with it. If the text refuses a
 * logo, the picture is a photo.
 */
export function pictureSent(text: string): 'logo' | 'photo' | undefined {
  if (refusesLogo(text) || textSays('photo', text)) return 'photo'
  return textSays('logo', text) ? 'logo' : undefined
}
