import { PROJECT_NAME_MAX } from '@plivan/contract/records/project.ts'
import { type FormEvent, useEffect, useRef, useState } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { PROJECTS_COPY } from './projects-copy.ts'

const COPY = PROJECTS_COPY.modal

interface ProjectNameFormProps {
  /** The current name of the project. Empty for a new one. */
  current?: string
  busy: boolean
  submit: string
  submitting: string
  /** Called with the trimmed name if it differs from the current one. */
  onName: (name: string) => void
}

/** Asks for the name of a new project, or for a new name of an existing one. */
export function ProjectNameForm({
  current = '',
  busy,
  submit,
  submitting,
  onName,
}: ProjectNameFormProps) {
  const [typed, setTyped] = useState(current)
  const field = useRef<HTMLInputElement>(null)
  const name = typed.trim()
  const isNew = name !== '' && name !== current

  useEffect(() => {
    // The dialog focuses the field only after this effect has run.
    const frame = requestAnimationFrame(() => field.current?.select())
    return () => cancelAnimationFrame(frame)
  }, [])

  function take(event: FormEvent) {
    event.preventDefault()
    if (isNew && !busy) onName(name)
  }

  return (
    <form onSubmit={take} className="flex flex-col gap-4">
      <div className="flex flex-col gap-2.5">
        <Input
          ref={field}
          value={typed}
          maxLength={PROJECT_NAME_MAX}
          disabled={busy}
          autoComplete="off"
          aria-label={COPY.nameLabel}
          placeholder={COPY.namePlaceholder}
          onChange={(event) => setTyped(event.currentTarget.value)}
        />
        <p className="flex items-center gap-1.5 text-12 text-ink-3">
          <Icon name="lock" size={14} />
          {PROJECTS_COPY.privatePill}
        </p>
      </div>
      <Button type="submit" variant="primary" block disabled={!isNew || busy}>
        <LoadingButton isLoading={busy} loadingText={submitting}>
          {submit}
        </LoadingButton>
      </Button>
    </form>
  )
}
