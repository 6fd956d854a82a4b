import { type Brand, BRAND_LINK_MAX, BRAND_NAME_MAX } from '@plivan/contract/records/brand.ts'
import { type FormEvent, useId, useState } from 'react'
import { errorMessage } from '../../core/errors/api-error.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { Field } from '../../kit/fields/field.tsx'
import { Input } from '../../kit/fields/input.tsx'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '../../kit/layers/dialog.tsx'
import { useLastShown } from '../../kit/layers/last-shown.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { InlineError } from '../../kit/text/inline-error.tsx'
import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { BRANDS_COPY } from '../brands-copy.ts'
import { useBrandsStore } from '../entry/brands-store.ts'
import { BrandLogo } from '../page/brand-logo.tsx'
import { checkLink } from './check-link.ts'

const COPY = BRANDS_COPY.edit

interface BrandEditDialogProps {
  /** Null closes the dialog. */
  brand: Brand | null
  onClose: () => void
}

export function BrandEditDialog({ brand, onClose }: BrandEditDialogProps) {
  const shown = useLastShown(brand)
  return (
    <Dialog open={brand !== null} onOpenChange={(open) => !open && onClose()}>
      {shown && (
        // A click outside the dialog must not discard the typed text.
        <DialogContent size="sm" onInteractOutside={(event) => event.preventDefault()}>
          <DialogHeader className="flex-row gap-4">
            <BrandLogo brand={shown} size={56} />
            <div className="min-w-0">
              <DialogTitle className="line-clamp-2 wrap-anywhere">
                {COPY.title(shown.name)}
              </DialogTitle>
              <DialogDescription>{COPY.sub}</DialogDescription>
            </div>
          </DialogHeader>
          <EditForm key={shown.id} brand={shown} onClose={onClose} />
        </DialogContent>
      )}
    </Dialog>
  )
}

/** Keeps the typed text if the brand changes elsewhere, and saves only the edited fields. */
function EditForm({ brand, onClose }: { brand: Brand; onClose: () => void }) {
  const [opened] = useState(brand)
  const [name, setName] = useState(opened.name)
  const [typedLink, setTypedLink] = useState(opened.link)
  const [saving, setSaving] = useState(false)
  const [linkError, setLinkError] = useState<string | null>(null)
  const [refusal, setRefusal] = useState<string | null>(null)
  const isShown = useMountedRef()
  const fieldId = useId()

  async function save(event: FormEvent) {
    event.preventDefault()
    if (saving) return
    const newName = name.trim()
    if (!newName) return setRefusal(COPY.nameMissing)
    const { link, error } = checkLink(typedLink)
    if (error) return setLinkError(error)
    const changes = {
      ...(newName !== opened.name && { name: newName }),
      ...(link !== opened.link && { link }),
    }
    if (Object.keys(changes).length === 0) {
      toast(COPY.nothingToSave)
      return onClose()
    }
    setSaving(true)
    setRefusal(null)
    setLinkError(null)
    try {
      const saved = await useBrandsStore.getState().update(brand.id, changes)
      toast.success('link' in changes ? COPY.savedReading(saved.name) : COPY.saved(saved.name))
      // Escape can close the dialog during a save, and another brand may be open by now.
      if (isShown.current) onClose()
    } catch (failure) {
      if (isShown.current) setRefusal(errorMessage(failure))
      else showFailure(failure, 'brands_update')
    }
    setSaving(false)
  }

  return (
    <form noValidate onSubmit={(event) => void save(event)} className="flex flex-col gap-5">
      <Field label={COPY.name} htmlFor={`${fieldId}-name`}>
        <Input
          id={`${fieldId}-name`}
          value={name}
          maxLength={BRAND_NAME_MAX}
          disabled={saving}
          autoComplete="off"
          onChange={({ currentTarget }) => {
            setName(currentTarget.value)
            setRefusal(null)
          }}
        />
      </Field>
      <Field label={COPY.link} htmlFor={`${fieldId}-link`} help={COPY.linkHelp} error={linkError}>
        <Input
          id={`${fieldId}-link`}
          type="url"
          value={typedLink}
          maxLength={BRAND_LINK_MAX}
          disabled={saving}
          onChange={({ currentTarget }) => {
            setTypedLink(currentTarget.value)
            setLinkError(null)
            setRefusal(null)
          }}
        />
      </Field>
      <Field label={COPY.logo}>
        <div className="flex items-center gap-3">
          <BrandLogo brand={brand} />
          <p className="min-w-0 text-12 text-ink-3">
            {!brand.logoUrl && <span className="block text-13 text-ink-2">{COPY.noLogo}</span>}
            {COPY.logoHelp}
          </p>
        </div>
      </Field>
      {refusal && <InlineError>{refusal}</InlineError>}
      <DialogFooter>
        <Button type="button" variant="ghost" disabled={saving} onClick={onClose}>
          {COPY.cancel}
        </Button>
        <Button type="submit" variant="primary" disabled={saving}>
          <LoadingButton isLoading={saving} loadingText={COPY.saving}>
            {COPY.save}
          </LoadingButton>
        </Button>
      </DialogFooter>
    </form>
  )
}
