import { refusesLogo } from './refusals.ts'
import { textSays } from './sayings.ts'

/** Whether a picture only shows how something else shall be: "like this one", but not "I’d like this one" */
export const goesByPicture = (text: string) =>
  textSays('model', text) && !textSays('wouldLike', text)

/** Whether another photo of the product comes with some words: "use this photo", "here is a better one" */
export const bringsPhoto = (text: string) => textSays('photo', text) && !goesByPicture(text)

/** What a picture is that comes with some words, where these tell. Whoever wants no logo has sent none. */
export function pictureSent(text: string): 'logo' | 'photo' | undefined {
  if (refusesLogo(text) || textSays('photo', text)) return 'photo'
  return textSays('logo', text) ? 'logo' : undefined
}
