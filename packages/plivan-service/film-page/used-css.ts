/** One rule with all that belongs to it, keyframes and conditions included. */
const RULE = /[^{};]+\{(?:[^{}]|\{(?:[^{}]|\{[^{}]*\})*\})*\}/g
const COMMENT = /\/\*.*?\*\//gs
const PSEUDO_ELEMENT = /::[\w-]+/g

/**
 * The rules of a sheet that a drawing needs. A picture is read anew for each frame, and one with the
 * rules of all looks takes twice as long.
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
