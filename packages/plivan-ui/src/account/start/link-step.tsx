import { useEffect, useRef } from 'react'
import { getTransport } from '../../core/transport/transport.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { Field } from '../../kit/fields/field.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { LoadingSpinner } from '../../kit/progress/spinner.tsx'
import { AUTH_COPY } from '../auth-copy.ts'
import { domainOfWebsite } from '../flow/addresses.ts'
import { stepPosition } from '../flow/steps.ts'
import type { SignInFlow } from '../flow/use-sign-in.ts'
import { ErrorLine, ErrorText, TextLink } from '../step/parts.tsx'
import { Acts, NextButton, Step } from '../step/step.tsx'

const copy = AUTH_COPY.link

export function LinkStep({ flow }: { flow: SignInFlow }) {
  const { website, brand, reading, read, readFailed, busy, uploading, resumeSite } = flow
  const { error, errorField } = flow
  const readsNext = website.trim() !== '' && !brand && !reading && !readFailed
  // Going back clears the error, so it is shown again for a website that failed before.
  const siteError =
    readFailed && !error
      ? copy.failed(domainOfWebsite(website) ?? website)
      : errorField === 'website' && error

  useEffect(() => void resumeSite(), [resumeSite])

  return (
    <Step
      title={copy.title}
      body={copy.body}
      onSubmit={() => void flow.submitLink()}
      state={flow}
      acts={
        <Acts back={flow.back} count={stepPosition('link', 'signup')}>
          <NextButton disabled={busy || uploading} ariaDisabled={reading && !brand}>
            {readsNext ? copy.read : copy.next}
          </NextButton>
        </Acts>
      }
      foot={
        !read && (
          <TextLink disabled={busy || uploading} onClick={() => void flow.skipLink()}>
            {copy.skip}
          </TextLink>
        )
      }
    >
      <Field
        label={copy.website}
        htmlFor="start-website"
        error={siteError && <ErrorText>{siteError}</ErrorText>}
      >
        <Input
          id="start-website"
          fieldSize="lg"
          type="url"
          autoComplete="url"
          spellCheck={false}
          data-arrival
          placeholder={copy.websitePlaceholder}
          value={website}
          onChange={(event) => flow.setWebsite(event.target.value)}
        />
      </Field>
      {reading && <LoadingSpinner size="sm" label={copy.reading} />}
      <p aria-live="polite" className="sr-only">
        {read && copy.readDone}
      </p>
      {read && (
        <Field label={copy.brandName} htmlFor="start-brand-name">
          <Input
            id="start-brand-name"
            fieldSize="lg"
            spellCheck={false}
            value={flow.brandName}
            onChange={(event) => flow.setBrandName(event.target.value)}
          />
        </Field>
      )}
      <Photos flow={flow} />
      <ErrorLine message={errorField ? null : error} />
    </Step>
  )
}

function Photos({ flow }: { flow: SignInFlow }) {
  const { photos, uploading, busy } = flow
  const picker = useRef<HTMLInputElement>(null)
  return (
    <div className="flex flex-col gap-1.5">
      <span className="text-13 font-medium text-ink-2">{copy.photos}</span>
      <div className="flex flex-wrap items-center gap-2">
        {photos.map(({ id, name, url }) => (
          <span
            key={id}
            title={name}
            className="grid size-11 place-items-center overflow-hidden rounded-10 bg-glass-2 inset-shadow-edge"
          >
            {url ? (
              <img
                src={getTransport().fileUrl(url)}
                alt={name}
                className="size-full object-cover"
              />
            ) : (
              <Icon name="image" title={name} />
            )}
          </span>
        ))}
        <Button
          type="button"
          size="lg"
          className="px-4 text-14"
          disabled={busy || uploading}
          onClick={() => picker.current?.click()}
        >
          <LoadingButton isLoading={uploading} loadingText={copy.uploading}>
            <Icon name="plus" />
            {copy.addPhotos}
          </LoadingButton>
        </Button>
        <input
          ref={picker}
          hidden
          multiple
          type="file"
          accept="image/*"
          aria-label={copy.addPhotos}
          onChange={({ target }) => {
            void flow.addPhotos([...(target.files ?? [])])
            // Lets the operator choose the same photo again after a failure.
            target.value = ''
          }}
        />
      </div>
    </div>
  )
}
