import { BRAND_LINK_MAX, BRAND_NAME_MAX } from '@plivan/contract/records/brand.ts'
import { type FormEvent, useId, useState } from 'react'
import { errorMessage } from '../../core/errors/api-error.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { Field } from '../../kit/fields/field.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { DialogFooter } from '../../kit/layers/dialog.tsx'
import { useDiscardQuestion } from '../../kit/layers/discard-question.tsx'
import { TitledDialog } from '../../kit/layers/titled-dialog.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { InlineError } from '../../kit/text/inline-error.tsx'
import { BRANDS_COPY } from '../brands-copy.ts'
import { useBrandsStore } from '../entry/brands-store.ts'
import { checkLink } from './check-link.ts'

const COPY = BRANDS_COPY.create
const NOTHING = { link: '', name: '' }

interface BrandCreateDialogProps {
  open: boolean
  onClose: () => void
}

/** Adds a brand. Asks before discarding what was typed. */
export function BrandCreateDialog({ open, onClose }: BrandCreateDialogProps) {
  const [typed, setTyped] = useState(NOTHING)
  const [adding, setAdding] = useState(false)
  const [linkError, setLinkError] = useState<string | null>(null)
  const [refusal, setRefusal] = useState<string | null>(null)
  const fieldId = useId()

  function type(change: Partial<typeof NOTHING>) {
    setTyped((before) => ({ ...before, ...change }))
    setLinkError(null)
    setRefusal(null)
  }

  const { region, leave, close, question } = useDiscardQuestion(COPY.discardTitle, () => {
    type(NOTHING)
    onClose()
  })

  async function add(event: FormEvent) {
    event.preventDefault()
    if (adding) return
    const { link, error } = checkLink(typed.link)
    if (error) return setLinkError(error)
    const name = typed.name.trim()
    setAdding(true)
    setRefusal(null)
    try {
      const brand = await useBrandsStore.getState().add({ link, ...(name && { name }) })
      toast.success(COPY.created(brand.name))
      close()
    } catch (failure) {
      setRefusal(COPY.failed(errorMessage(failure)))
    }
    setAdding(false)
  }

  return (
    <>
      <TitledDialog
        open={open}
        size="sm"
        title={COPY.title}
        sub={COPY.sub}
        closeLabel={COPY.close}
        onClose={() => !adding && leave()}
        {...region}
      >
        <form noValidate onSubmit={(event) => void add(event)} className="flex flex-col gap-5">
          <Field label={COPY.link} htmlFor={`${fieldId}-link`} error={linkError}>
            <Input
              id={`${fieldId}-link`}
              type="url"
              value={typed.link}
              maxLength={BRAND_LINK_MAX}
              disabled={adding}
              placeholder={COPY.linkPlaceholder}
              onChange={({ currentTarget }) => type({ link: currentTarget.value })}
            />
          </Field>
          <Field
            label={
              <>
                {COPY.name} <span className="font-normal text-ink-3">{COPY.optional}</span>
              </>
            }
            htmlFor={`${fieldId}-name`}
          >
            <Input
              id={`${fieldId}-name`}
              value={typed.name}
              maxLength={BRAND_NAME_MAX}
              disabled={adding}
              autoComplete="off"
              placeholder={COPY.namePlaceholder}
              onChange={({ currentTarget }) => type({ name: currentTarget.value })}
            />
          </Field>
          {refusal && <InlineError>{refusal}</InlineError>}
          <DialogFooter>
            <Button type="button" variant="ghost" disabled={adding} onClick={leave}>
              {COPY.cancel}
            </Button>
            <Button type="submit" variant="primary" disabled={adding}>
              <LoadingButton isLoading={adding} loadingText={COPY.creating}>
                {COPY.submit}
              </LoadingButton>
            </Button>
          </DialogFooter>
        </form>
      </TitledDialog>
      {question}
    </>
  )
}
