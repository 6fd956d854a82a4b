interface UiFacts {
  hasSavedConversation: () => boolean
  /** Null while the balance is unknown. */
  creditsBalance: () => number | null
}

let facts: UiFacts = { hasSavedConversation: () => false, creditsBalance: () => null }

/** Lets an area provide its facts for the frame's analytics events. */
export function registerUiFacts(known: Partial<UiFacts>) {
  facts = { ...facts, ...known }
}

export const uiFacts = () => facts
