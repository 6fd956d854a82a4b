import { refusesLogo } from './refusals.ts'
import { textSays } from './sayings.ts'

/** Whether a picture only serves as a model: "like this one", but not "I’d like this one" */
export const usesPictureAsModel = (text: string) =>
  textSays('model', text) && !textSays('wouldLike', text)

/** Whether another photo of the product comes with some words: "use this photo", "here is a better one" */
export const bringsPhoto = (text: string) => textSays('photo', text) && !usesPictureAsModel(text)

/**
 * What a picture shows according to the words that came with it. Words that refuse a logo come with
 * a photo.
 */
export function pictureSent(text: string): 'logo' | 'photo' | undefined {
  if (refusesLogo(text) || textSays('photo', text)) return 'photo'
  return textSays('logo', text) ? 'logo' : undefined
}
