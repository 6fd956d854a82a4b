import { MARKETING_RULE_MAX, type Rule } from '@plivan/contract/records/account.ts'
import { useEffect, useId, useRef, useState } from 'react'
import { z } from 'zod'
import { api } from '../../core/api/api.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { createUnsent } from '../../core/storage/unsent.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { Label } from '../../kit/fields/label.tsx'
import { Textarea } from '../../kit/fields/textarea.tsx'
import { notify } from '../../kit/layers/notify.tsx'
import { InlineError } from '../../kit/text/inline-error.tsx'
import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import { formatDate } from '../../lib/format-time.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { submitOn } from '../parts/form.ts'
import { RULES_COPY as COPY } from './rules-copy.ts'
import { readRule } from './rules.ts'

interface RuleEditorProps {
  /** Null for the rule that applies to every product. */
  product: string | null
  /** Undefined if no rule has been written yet. */
  rule: Rule | undefined
  onSaved: (rule: Rule) => void
  /** Each new value scrolls the field into view and focuses it. */
  focusRequest?: number
}

/**
 * Keeps unsaved text, because operators look things up on other pages while they write a rule.
 * `over` is the stored rule on which the text is based.
 */
const useUnsentRule = createUnsent<{ text: string; over: string } | null>(null, {
  name: 'rules',
  schema: z.object({ text: z.string(), over: z.string() }).nullable(),
})

/** Edits the rule for one product, or for all products. */
export function RuleEditor({ product, rule, onSaved, focusRequest = 0 }: RuleEditorProps) {
  const stored = rule?.text ?? ''
  const id = `rule-${product ?? 'org'}`
  const [unsent, keepUnsent] = useUnsentRule(id)
  const typed = unsent?.text ?? stored
  const over = unsent?.over ?? stored
  const setTyped = (text: string) => keepUnsent(() => ({ text, over }))
  useEffect(() => {
    // Once the text is saved, the next edit is based on the stored rule.
    if (unsent?.text === stored) keepUnsent(() => null)
  })
  const [saving, setSaving] = useState(false)
  const [error, setError] = useState('')
  const [found, setFound] = useState<Rule | null>(null)
  /** The version that a colleague has saved since this text was started. */
  const theirs = found ?? (typed !== stored && over !== stored ? rule : null)
  const isShown = useMountedRef()
  const lineId = useId()
  const field = useRef<HTMLTextAreaElement>(null)
  useEffect(() => {
    if (focusRequest === 0) return
    field.current?.scrollIntoView({ block: 'center' })
    field.current?.focus({ preventScroll: true })
  }, [focusRequest])

  async function save() {
    if (saving || typed === stored) return
    setSaving(true)
    setError('')
    try {
      // Text that contains only spaces counts as empty.
      const text = typed.trim() ? typed : ''
      const now = await readRule(product)
      if (![text, theirs?.text ?? stored].includes(now.text ?? '')) {
        if (!isShown.current) tellOfRefusal(COPY.changedBy(now.updatedBy ?? null))
        setFound(now)
        setSaving(false)
        return
      }
      const saved = await api.rules.set({ product, text })
      onSaved({ ...saved, product })
      // The operator may have left the page, come back and continued typing.
      keepUnsent((held) =>
        held?.text === typed ? { text: saved.text, over } : held && { ...held, over: saved.text },
      )
      setFound(null)
      notify(text ? COPY.saved : COPY.cleared)
    } catch (failure) {
      if (isShown.current) setError(errorMessage(failure))
      else tellOfRefusal(failure)
    }
    setSaving(false)
  }

  return (
    <form
      data-testid="rule-editor"
      data-product={product ?? ''}
      onSubmit={submitOn(save)}
      className="flex flex-col gap-1.5"
    >
      <Label htmlFor={id}>{COPY.ruleLabel(product)}</Label>
      <Textarea
        ref={field}
        id={id}
        rows={6}
        maxLength={MARKETING_RULE_MAX}
        placeholder={COPY.rulePlaceholder}
        disabled={saving}
        aria-invalid={error !== ''}
        aria-describedby={lineId}
        value={typed}
        onChange={({ target }) => setTyped(target.value)}
        onKeyDown={(event) => {
          if (event.key === 'Enter' && (event.ctrlKey || event.metaKey)) void save()
        }}
      />
      {theirs && (
        <div role="alert" className="rounded-10 bg-amber-tint px-3 py-2 text-13">
          <p className="text-amber-text">
            {COPY.changedBy(theirs.updatedBy ?? null)} {COPY.saveAgain}
          </p>
          <p dir="auto" className="mt-1 max-h-32 overflow-y-auto wrap-anywhere whitespace-pre-wrap">
            {theirs.text}
          </p>
        </div>
      )}
      <div className="flex min-h-[30px] items-center justify-between gap-4">
        <div id={lineId} className="text-12 text-ink-3">
          {error ? <InlineError>{error}</InlineError> : lineOf(rule, typed)}
        </div>
        <Button
          type="submit"
          size="sm"
          variant="primary"
          disabled={saving || typed === stored}
          data-testid="rule-save"
        >
          <LoadingButton isLoading={saving} loadingText={COPY.saving}>
            {COPY.save}
          </LoadingButton>
        </Button>
      </div>
    </form>
  )
}

/** Reports a failed save if the operator has already left the page. */
const tellOfRefusal = (failure: unknown) =>
  showFailure(failure, 'settings_rule_save', COPY.notSaved)

function lineOf(rule: Rule | undefined, typed: string) {
  const left = COPY.remaining(MARKETING_RULE_MAX - typed.length)
  // Unsaved text can stay in the field for days, so it is marked as unsaved.
  if (typed !== (rule?.text ?? '')) return COPY.unsaved(left)
  return rule?.updatedAt ? COPY.updated(rule.updatedBy ?? null, formatDate(rule.updatedAt)) : left
}
