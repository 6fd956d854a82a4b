interface UiFacts {
  hasSavedConversation: () => boolean
  /** Null while the balance is unknown. */
  creditsBalance: () => number | null
}

let facts: UiFacts = { hasSavedConversation: () => false, creditsBalance: () => null }

/** Lets an area provide what the frame's analytics events report about it. */
export function registerUiFacts(known: Partial<UiFacts>) {
  facts = { ...facts, ...known }
}

export const uiFacts = () => facts
