/** Matches a whole rule with its nested blocks, such as `@keyframes` and `@media`. */
const RULE = /[^{};]+\{(?:[^{}]|\{(?:[^{}]|\{[^{}]*\})*\})*\}/g
const COMMENT = /\/\*.*?\*\//gs
const PSEUDO_ELEMENT = /::[\w-]+/g

/**
 * Returns only the rules that the elements need. The drawing is parsed again for each frame, which
 * takes twice as long if it contains the rules of every look.
 */
export function usedCss(sheet: string, elements: readonly Element[], animations: Set<string>) {
  const isUsed = (rule: string) => {
    const head = rule.slice(0, rule.indexOf('{')).trim()
    const keyframes = /^@keyframes\s+(\S+)/.exec(head)
    if (keyframes) return animations.has(keyframes[1] ?? '')
    if (head.startsWith('@')) return true
    const selector = head.replaceAll(PSEUDO_ELEMENT, '') || '*'
    return elements.some((element) => element.matches(selector))
  }
  return (sheet.replaceAll(COMMENT, '').match(RULE) ?? []).filter(isUsed).join('')
}
