import { useQuery } from '@tanstack/react-query'
import { useId, useState } from 'react'
import { errorCodeOf } from '../../core/analytics/track.ts'
import { queryClient } from '../../core/reads/query-client.ts'
import { createUnsent } from '../../core/storage/unsent.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Field } from '../../kit/fields/field.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { Card, CardContent, CardHeader, CardMeta, CardTitle } from '../../kit/layout/card.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { submitOn } from '../parts/form.ts'
import { LoadError } from '../parts/load-error.tsx'
import { SettingsView } from '../parts/settings-view.tsx'
import { RuleEditor } from './rule-editor.tsx'
import { RULES_COPY as COPY } from './rules-copy.ts'
import { keyOf, productRules, rememberRule, standingRules } from './rules.ts'
import { UploadsCard } from './uploads-card.tsx'

/** The rules that every ad of the organisation must follow. */
export function RulesPage() {
  const { data: rules, error, isPending, refetch } = useQuery(standingRules, queryClient)
  const failed = !isPending && !rules

  return (
    <SettingsView>
      <div className="mb-1 max-w-180">
        <h2 className="text-16 font-semibold">{COPY.title}</h2>
        <p className="mt-1 text-13 text-pretty text-ink-3">{COPY.subtitle}</p>
      </div>
      {failed && (
        <LoadError
          title={COPY.loadFailed}
          retryLabel={COPY.retry}
          code={errorCodeOf(error)}
          onRetry={() => void refetch()}
        />
      )}
      {!failed && (
        <>
          <Card>
            <RulesHead title={COPY.orgHeading} hint={COPY.orgHint} />
            <CardContent>
              {rules ? (
                <RuleEditor
                  product={null}
                  rule={rules.find(({ product }) => product === null)}
                  onSaved={rememberRule}
                />
              ) : (
                <LoadingRule />
              )}
            </CardContent>
          </Card>
          <Card>
            <RulesHead title={COPY.productsHeading} hint={COPY.productsHint} />
            <CardContent className="gap-5">
              {rules ? <ProductRules rules={rules} /> : <LoadingRule />}
            </CardContent>
          </Card>
        </>
      )}
      <UploadsCard />
    </SettingsView>
  )
}

const RulesHead = ({ title, hint }: { title: string; hint: string }) => (
  <CardHeader className="flex-wrap items-baseline gap-y-0.5">
    <CardTitle className="shrink-0">{title}</CardTitle>
    <CardMeta className="ml-0 shrink">{hint}</CardMeta>
  </CardHeader>
)

/** Has the height of a field with its label and the line below it. */
const LoadingRule = () => (
  <div role="status" aria-label={COPY.loading} className="flex h-46 flex-col gap-2.5">
    <Skeleton className="h-3 w-40 rounded-pill" />
    <Skeleton className="flex-1 rounded-10" />
    <Skeleton className="h-3 w-32 rounded-pill" />
  </div>
)

/**
 * Products that were opened to write their first rule. They stay listed while the operator visits
 * other pages, but not after a restart.
 */
const useOpenedProducts = createUnsent<readonly string[]>([])

function ProductRules({ rules }: { rules: Parameters<typeof productRules>[0] }) {
  const id = useId()
  const [typed, setTyped] = useState('')
  const [opened, changeOpened] = useOpenedProducts('products')
  /** The rule to focus. The number changes each time, so that the same field can be focused again. */
  const [called, setCalled] = useState({ key: '', number: 0 })
  const shown = productRules(rules, opened)

  function open() {
    const name = typed.trim()
    if (!name) return
    const isThere = shown.some(({ product }) => keyOf(product) === keyOf(name))
    if (!isThere) changeOpened((before) => [name, ...before])
    setCalled({ key: keyOf(name), number: called.number + 1 })
    setTyped('')
  }

  return (
    <>
      <form onSubmit={submitOn(open)}>
        <Field label={COPY.productLabel} htmlFor={id}>
          <div className="flex flex-wrap gap-2">
            <Input
              id={id}
              className="max-w-80 flex-1"
              placeholder={COPY.productPlaceholder}
              value={typed}
              onChange={({ target }) => setTyped(target.value)}
            />
            <Button type="submit" disabled={!typed.trim()}>
              {COPY.addProduct}
            </Button>
          </div>
        </Field>
      </form>
      {shown.length === 0 && <p className="text-13 text-ink-3">{COPY.noProducts}</p>}
      {shown.map(({ product, rule }) => (
        <RuleEditor
          key={keyOf(product)}
          product={product}
          rule={rule}
          onSaved={rememberRule}
          focusRequest={called.key === keyOf(product) ? called.number : 0}
        />
      ))}
    </>
  )
}
