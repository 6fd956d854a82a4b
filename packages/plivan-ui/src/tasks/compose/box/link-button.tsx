import { AttachLinkSchema } from '@plivan/contract/records/upload.ts'
import { useState } from 'react'
import { Button } from '../../../kit/buttons/button.tsx'
import { Input } from '../../../kit/fields/input.tsx'
import { Popover, PopoverContent, PopoverTrigger } from '../../../kit/layers/popover.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { COMPOSER_COPY } from '../composer-copy.ts'
import { COMPOSE_COPY } from './compose-copy.ts'

const COPY = COMPOSE_COPY.link

interface LinkButtonProps {
  disabled: boolean
  onLink: (url: string) => void
}

/** Attaches a page or a video by its address. */
export function LinkButton({ disabled, onLink }: LinkButtonProps) {
  const [open, setOpen] = useState(false)
  const [typed, setTyped] = useState('')
  const [refused, setRefused] = useState(false)

  function attach() {
    const address = typed.trim()
    const link = AttachLinkSchema.safeParse({ url: withScheme(address) })
    // Browsers accept "mug" and "not a link" as the names of hosts.
    const isRefused = !link.success || !/^\S+\.\S+$/.test(address)
    setRefused(isRefused)
    if (isRefused) return
    setOpen(false)
    setTyped('')
    onLink(link.data.url)
  }

  return (
    <Popover
      open={open}
      onOpenChange={(next) => {
        setOpen(next)
        setTyped('')
        setRefused(false)
      }}
    >
      <PopoverTrigger asChild>
        <Button type="button" variant="ghost" size="sm" disabled={disabled}>
          <Icon name="link" />
          {COPY.open}
        </Button>
      </PopoverTrigger>
      <PopoverContent
        align="start"
        aria-label={COPY.label}
        // Somebody who goes on writing the message expects the link to be in it.
        onPointerDownOutside={attach}
        className="w-[360px]"
      >
        <form
          onSubmit={(event) => {
            event.preventDefault()
            attach()
          }}
          className="flex flex-col gap-2"
        >
          <div className="flex gap-2">
            <Input
              value={typed}
              inputMode="url"
              autoComplete="off"
              aria-label={COPY.label}
              aria-invalid={refused || undefined}
              placeholder={COMPOSER_COPY.referencePlaceholder}
              onChange={(event) => setTyped(event.currentTarget.value)}
            />
            <Button type="submit">{COMPOSER_COPY.attach}</Button>
          </div>
          {refused ? (
            <p role="alert" className="text-12 text-red-text">
              {COPY.invalid}
            </p>
          ) : (
            <p className="text-12 text-ink-3">{COPY.hint}</p>
          )}
        </form>
      </PopoverContent>
    </Popover>
  )
}

/** People leave out the scheme, as they do in a browser. */
const withScheme = (address: string) =>
  /^[a-z][a-z\d+.-]*:/i.test(address) || !address ? address : `https://${address}`
