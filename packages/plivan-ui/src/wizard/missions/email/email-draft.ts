import { missionsCopy } from '../missions-copy.ts'

export interface EmailDraft {
  subject: string
  /** One item per paragraph. */
  body: readonly string[]
  /** The label of the email's button. */
  cta: string
  /** The name of the drawing that represents the product. */
  art: string
}

interface Written {
  subject: string
  text: string
  cta: string
  art: string
}

const BACK_IN_STOCK: Written = {
  subject: 'It is back, and you are the first to know',
  text: 'You asked about the Sunset Wall Mosaic. A new batch has left the kiln, and we have kept it out of the shop until tomorrow, so that you can choose first.',
  cta: 'Get yours',
  art: 'sunset',
}

const DRAFTS: Partial<Record<string, Written>> = {
  Newsletter: {
    subject: 'What we made this month',
    text: 'Two new colours of glass, one long evening of grouting, and a set of coasters that took four tries. Here is how they turned out.',
    cta: 'See what is new',
    art: 'coaster',
  },
  Launch: {
    subject: 'Something new has left the workshop',
    text: 'We have worked on this piece since the summer. From today it is in the shop, and the first ones are numbered by hand.',
    cta: 'See the new piece',
    art: 'kit',
  },
  Sale: {
    subject: 'A few days at a smaller price',
    text: 'We need the shelf for the next season. Until Sunday everything on it costs a fifth less, for as long as there is some.',
    cta: 'Look at the shelf',
    art: 'coaster',
  },
  'Thank you': {
    subject: 'Thank you for having us at your place',
    text: 'Your piece has been with you for a while now. We would love to see where it hangs: answer with a photo, and it may end up on our wall.',
    cta: 'Send a photo',
    art: 'pet',
  },
}

interface DraftOptions {
  /** The shop's name. */
  brand?: string
  /** The name of the occasion that the email is for. */
  tentpole?: string
}

/** The email that is proposed for a purpose. */
export function emailDraft(purpose: string, { brand, tentpole }: DraftOptions = {}): EmailDraft {
  const occasion = purpose === 'Launch' && tentpole?.trim()
  const written = occasion ? forOccasion(occasion, brand) : (DRAFTS[purpose] ?? BACK_IN_STOCK)
  const { text, ...rest } = written
  return { ...rest, body: [missionsCopy.email.greeting, text] }
}

const forOccasion = (occasion: string, brand?: string): Written => ({
  subject: brand ? `${occasion} at ${brand}` : occasion,
  text: `${occasion} is close, and we have put together what people give most. Order early, and it is there in time.`,
  cta: `Gifts for ${occasion}`,
  art: 'kit',
})
