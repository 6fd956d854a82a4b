import { type ComponentProps, type ReactNode, useState } from 'react'
import { openInBrowser, useBrowserPage } from '../../core/transport/browser-pages.ts'
import { cn } from '../../lib/cn.ts'
import { copyText } from '../../lib/copy-text.ts'
import { Button } from '../buttons/button.tsx'
import { BROWSER_COPY as COPY } from '../copy/browser-copy.ts'
import { Icon } from '../look/icon.tsx'
import { Spinner } from '../progress/spinner.tsx'

export type BrowserWaitProps = Omit<ComponentProps<'div'>, 'title'> & {
  /** The page to open in the browser. */
  url: string
  /** What the operator has to do there, such as "Pay for Creator in your browser". */
  title: ReactNode
  /** What happens in this window afterwards. */
  note?: ReactNode
  onCancel?: () => void
  cancelLabel?: string
}

/**
 * Explains what the window is waiting for in the system browser, and lets the operator open the
 * page again. The caller opens the page first, with `openInBrowser`.
 */
export function BrowserWait({
  url,
  title,
  note,
  onCancel,
  cancelLabel = COPY.cancel,
  className,
  ...rest
}: BrowserWaitProps) {
  const page = useBrowserPage(url)
  const [copied, setCopied] = useState<boolean>()
  const unopened = page === 'unopened'

  return (
    <div
      data-slot="browser-wait"
      data-state={page}
      className={cn(
        'flex gap-2.5 rounded-md bg-glass-1 py-3 pr-3 pl-4 text-left text-13',
        className,
      )}
      {...rest}
    >
      <span className="flex h-5 items-center">
        {unopened ? <Icon name="alert" size={16} className="text-amber-text" /> : <Spinner />}
      </span>
      <div className="flex min-w-0 flex-1 flex-wrap items-center gap-x-4 gap-y-2.5">
        <output className="min-w-50 flex-1 text-ink-2">
          <strong className="block text-14 font-medium text-balance text-ink-1">
            {unopened ? COPY.unopened.title : title}
          </strong>
          {unopened ? COPY.unopened.note : note}
          {/* If the clipboard is unavailable, the address can be selected and copied by hand. */}
          {(unopened || copied === false) && (
            <code className="mt-1 block font-mono text-12 break-all text-ink-1 select-all">
              {url}
            </code>
          )}
        </output>
        <div className="flex flex-wrap gap-2">
          <Button
            type="button"
            size="sm"
            disabled={page === 'opening'}
            onClick={() => void openInBrowser(url)}
          >
            <Icon name="external" />
            {unopened ? COPY.tryAgain : COPY.openAgain}
          </Button>
          <Button
            type="button"
            size="sm"
            className="min-w-33"
            onClick={() => void copyText(url).then(setCopied)}
          >
            <Icon name={copied ? 'check' : 'copy'} />
            {copied ? COPY.copied : COPY.copy}
          </Button>
          {onCancel && (
            <Button type="button" size="sm" variant="ghost" onClick={onCancel}>
              {cancelLabel}
            </Button>
          )}
        </div>
      </div>
    </div>
  )
}
