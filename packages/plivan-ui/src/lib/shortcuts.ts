/** TypeScript's browser types lack `userAgentData`. */
type PlatformReport = { userAgentData?: { platform?: string }; platform?: string }

export function isMac() {
  const { userAgentData, platform }: PlatformReport = globalThis.navigator ?? {}
  return /mac|darwin|iphone|ipad|ipod/i.test(userAgentData?.platform || platform || '')
}

/**
 * Returns the typed letter in Latin layouts, and the letter at the same position of a US keyboard
 * in all others.
 */
export function letterOf({ key, code }: Pick<KeyboardEvent, 'key' | 'code'>) {
  if (/^[a-z]$/i.test(key)) return key.toLowerCase()
  return /^Key([A-Z])$/.exec(code)?.[1]?.toLowerCase() ?? ''
}

/** The label of the send shortcut, such as "Ctrl+↩". */
export function submitShortcutLabel({ mac = isMac(), shift = false } = {}) {
  if (mac) return `⌘${shift ? '⇧' : ''}↩`
  return `Ctrl+${shift ? 'Shift+' : ''}↩`
}
