const STATE = /(?<!\\):(hover|focus-visible)/g

const copied = new WeakSet<CSSStyleSheet>()

/**
 * Lets elements look hovered or focused when they are not: each rule for such a state gets a copy
 * for `data-show="hover"` or `data-show="focus-visible"`.
 */
export function showStates() {
  copySheets()
  // During development, saving a source file adds a new style sheet.
  new MutationObserver(copySheets).observe(document.head, { childList: true, subtree: true })
}

function copySheets() {
  for (const sheet of document.styleSheets) {
    if (!copied.has(sheet)) copyStates(sheet)
    copied.add(sheet)
  }
}

function copyStates(parent: CSSStyleSheet | CSSGroupingRule | CSSStyleRule) {
  for (let index = parent.cssRules.length - 1; index >= 0; index -= 1) {
    const rule = parent.cssRules[index]
    if (rule instanceof CSSStyleRule && rule.selectorText.search(STATE) >= 0) {
      const body = rule.cssText.slice(rule.selectorText.length)
      const selector = rule.selectorText.replaceAll(STATE, '[data-show="$1"]')
      parent.insertRule(selector + body, index + 1)
    } else if (rule instanceof CSSGroupingRule || rule instanceof CSSStyleRule) {
      copyStates(rule)
    }
  }
}
