import type { BrandProfile } from '@plivan/contract/records/brand.ts'
import { useEffect, useRef, useState } from 'react'
import { brandsReading, useBrandsStore } from '../../brands/entry/brands-store.ts'
import { track } from '../../core/analytics/track.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { brandProfile } from '../../core/reads/brand-profile.ts'
import { queryClient, refetchQuery } from '../../core/reads/query-client.ts'
import { PICTURE_ACCEPT, STICKERS_COPY } from '../../editor/entry/sticker-pictures.ts'
import { removeLogo, setLogo } from '../../editor/entry/stickers-store.ts'
import { useEnterpriseModules } from '../../frame/use-face.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { notify } from '../../kit/layers/notify.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { Card, CardContent, CardHeader, CardMeta, CardTitle } from '../../kit/layout/card.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { ACCOUNT_COPY } from './account-copy.ts'

const COPY = ACCOUNT_COPY.logo

/** The shop's logo, which the editor can also put on videos. */
export function LogoCard({ brand: { name, logoUrl } }: { brand: BrandProfile }) {
  const company = useEnterpriseModules()
  const hasWebsiteLogo = useWebsiteLogo()
  const { busy, upload, remove } = useLogoChanges(Boolean(logoUrl))
  const picker = useRef<HTMLInputElement>(null)
  const label = logoUrl ? COPY.replace : COPY.upload
  const kinds = <p className="text-12 text-ink-3">{STICKERS_COPY.kinds}</p>

  return (
    <Card data-testid="brand-logo-card">
      <CardHeader>
        <CardTitle>{COPY.title}</CardTitle>
        <CardMeta className="ml-0 shrink truncate">
          {company ? COPY.metaCompany : COPY.meta}
        </CardMeta>
      </CardHeader>
      <CardContent className="flex-row items-center gap-5">
        {logoUrl ? (
          <CdnImg
            src={logoUrl}
            alt={COPY.alt(name ?? '')}
            drawn={96}
            data-testid="brand-logo"
            // Light in both themes, so that a dark logo stays visible.
            className="size-24 shrink-0 rounded-14 bg-[#f6f4ee] object-contain p-2 shadow-edge"
          />
        ) : (
          <span
            data-testid="brand-logo-empty"
            className="flex size-24 shrink-0 items-center justify-center rounded-14 border border-dashed border-line-4 text-ink-3"
          >
            <Icon name="image" size={24} />
          </span>
        )}
        <div className="flex min-w-0 flex-col gap-2.5">
          <p data-testid="brand-logo-line" className="text-ink-1">
            {logoUrl ? COPY.kept : hasWebsiteLogo ? COPY.ofWebsite : COPY.none}
          </p>
          <div className="flex flex-wrap items-center gap-2">
            <Button
              size="sm"
              variant={logoUrl ? 'secondary' : 'primary'}
              disabled={busy !== null}
              data-testid={logoUrl ? 'brand-logo-replace' : 'brand-logo-upload'}
              onClick={() => picker.current?.click()}
            >
              <LoadingButton isLoading={busy === 'uploading'} loadingText={COPY.uploading}>
                <Icon name="upload" />
                {label}
              </LoadingButton>
            </Button>
            {logoUrl && (
              <Button
                size="sm"
                variant="ghost"
                disabled={busy !== null}
                data-testid="brand-logo-remove"
                onClick={() => void remove()}
              >
                <LoadingButton isLoading={busy === 'removing'} loadingText={COPY.removing}>
                  <Icon name="trash" />
                  {COPY.remove}
                </LoadingButton>
              </Button>
            )}
            {!logoUrl && kinds}
          </div>
          {logoUrl && kinds}
        </div>
        <input
          ref={picker}
          type="file"
          accept={PICTURE_ACCEPT}
          aria-label={label}
          tabIndex={-1}
          disabled={busy !== null}
          data-testid="brand-logo-file"
          className="hidden"
          onChange={({ target }) => {
            const [file] = target.files ?? []
            // Lets the operator pick the same file again.
            target.value = ''
            if (file) void upload(file)
          }}
        />
      </CardContent>
    </Card>
  )
}

/** Whether any brand's website has a logo. Videos then show that one. */
function useWebsiteLogo() {
  const { load, brands } = useBrandsStore()
  useEffect(() => {
    // A website that was still being read may be ready by now.
    void load({ force: brandsReading(useBrandsStore.getState().brands) })
  }, [load])
  return brands.some(({ logoUrl }) => logoUrl)
}

function useLogoChanges(hasLogo: boolean) {
  const [busy, setBusy] = useState<'uploading' | 'removing' | null>(null)

  async function upload(file: File) {
    const facts = { action: hasLogo ? 'replaced' : 'uploaded', ...logoFileProperties(file) }
    setBusy('uploading')
    try {
      const { url } = await setLogo(file)
      track('account_logo_changed', { ...facts, ok: true })
      showLogo(url)
      notify(COPY.saved)
    } catch (error) {
      track('account_logo_changed', { ...facts, ok: false })
      const text = errorMessage(error, STICKERS_COPY.saveFailed)
      toast.error(text, { source: 'settings_logo_upload', error })
    }
    setBusy(null)
  }

  async function remove() {
    setBusy('removing')
    try {
      await removeLogo()
      track('account_logo_changed', { action: 'removed', ok: true })
      showLogo(null)
      notify(COPY.removed)
    } catch (error) {
      track('account_logo_changed', { action: 'removed', ok: false })
      const text = errorMessage(error, COPY.removeFailed)
      toast.error(text, { source: 'settings_logo_remove', error })
    }
    setBusy(null)
  }

  return { busy, upload, remove }
}

function showLogo(logoUrl: string | null) {
  queryClient.setQueryData(brandProfile.queryKey, (brand) => brand && { ...brand, logoUrl })
  // Restarts any request that began before the change, since its answer would restore the old logo.
  void refetchQuery(brandProfile)
}

const logoFileProperties = ({ type, size }: File) => ({ file_type: type, file_bytes: size })

export const LoadingLogo = () => (
  <Card padded aria-busy data-testid="settings-loading" className="h-[173px] justify-end">
    <div className="flex items-center gap-5">
      <Skeleton className="size-24 rounded-14" />
      <div className="flex flex-col gap-3">
        <Skeleton className="h-3 w-40 rounded-pill" />
        <Skeleton className="h-3 w-64 rounded-pill" />
      </div>
    </div>
  </Card>
)
