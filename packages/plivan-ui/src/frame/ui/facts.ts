interface UiFacts {
  hasSavedConversation: () => boolean
  /** Null while the balance is unknown. */
  creditsBalance: () => number | null
}

let facts: UiFacts = { hasSavedConversation: () => false, creditsBalance: () => null }

/** What product events tell of areas that the frame does not know. Each enters its own. */
export function enterUiFacts(known: Partial<UiFacts>) {
  facts = { ...facts, ...known }
}

export const uiFacts = () => facts
