interface UiFacts {
  hasSavedConversation: () => boolean
  /** Null while the balance is unknown. */
  creditsBalance: () => number | null
}

let facts: UiFacts = { hasSavedConversation: () => false, creditsBalance: () => null }

/** Areas enter here what product events of the frame report about them. */
export function enterUiFacts(known: Partial<UiFacts>) {
  facts = { ...facts, ...known }
}

export const uiFacts = () => facts
