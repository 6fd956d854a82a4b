import { type ReactNode, useEffect, useState } from 'react'
import { useBrandsStore } from '../../brands/entry/brands-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { OutLink } from '../../kit/buttons/out-link.tsx'
import { Switch } from '../../kit/fields/switch.tsx'
import { notify } from '../../kit/layers/notify.tsx'
import { Card, CardTitle } from '../../kit/layout/card.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { num } from '../../lib/figures.ts'
import { InstallDialog } from '../../settings/entry/install-dialog.tsx'
import { retargeting } from '../entry/retargeting.ts'
import type { RetargetingSnapshot } from '../entry/snapshot.ts'
import { notifyResult } from '../notify.tsx'
import { SHOW_WHEN, signupRatePercent, siteName, siteUrl } from '../records/signup-form.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { useRetargeting } from '../use-retargeting.ts'
import { PopupCard } from './popup-card.tsx'

const COPY = RETARGETING_COPY.signup

interface SignupCardProps {
  /** The shop's website. */
  site: string | null
  onEdit: () => void
}

/** The card for the sign-up form, which collects subscribers on the shop's website. */
export function SignupCard({ site, onEdit }: SignupCardProps) {
  const data = useRetargeting()
  const { signupOn, signupForm, signup, sample } = data
  const [installing, setInstalling] = useState(false)
  const when = SHOW_WHEN[signupForm.show]
  const url = siteUrl(site)
  const count = signup ? signup.status === 'ready' && signup.signups30d : sample?.signups

  /** A sample shop has no website to install the form on, and must not change the real shop's. */
  const install = () => (signup ? setInstalling(true) : notify(COPY.sample, 'info'))
  const toggle = async () => notifyResult(await retargeting().toggleSignup(), 'signup_switch')

  return (
    <Card className="px-5 py-4.5">
      <header className="flex items-start justify-between gap-3">
        <div className="min-w-0">
          <CardTitle className="text-15">{COPY.title}</CardTitle>
          <p className="text-13 text-ink-3">{COPY.sub(when)}</p>
        </div>
        <Switch
          checked={signupOn}
          // The switch toggles the state on the server, so it is disabled until that state is
          // known.
          disabled={signup !== undefined && signup.status !== 'ready'}
          aria-label={COPY.title}
          title={signupOn ? COPY.turnOff : COPY.turnOn}
          onCheckedChange={() => void toggle()}
        />
      </header>
      <div className="mt-3.5 grid grid-cols-[176px_minmax(0,1fr)] gap-4 @max-[1140px]/page:grid-cols-1">
        <Website>
          <PopupCard {...signupForm} sms={signupForm.phone} />
        </Website>
        <div className="flex min-w-0 flex-col items-start">
          <p className="text-24 font-semibold tabular-nums">
            {typeof count === 'number' ? num(count) : '-'}
          </p>
          <p className="text-13 text-ink-2">{COPY.signedUp}</p>
          <p className="text-13 text-ink-3">{rateLine(data)}</p>
          <div className="mt-auto flex flex-col items-start gap-0.5 pt-4 @max-[1140px]/page:flex-row">
            <Button size="sm" onClick={onEdit}>
              <Icon name="edit" />
              {COPY.edit}
            </Button>
            <Button size="sm" variant="ghost" className="-ml-3" onClick={install}>
              <Icon name="link" />
              {COPY.install}
            </Button>
            {url ? (
              <OutLink
                size="sm"
                variant="ghost"
                className="-ml-3"
                icon="external"
                href={url}
                onClick={() => notify(COPY.opens(siteName(site) ?? url, when), 'external')}
              >
                {COPY.seeOnSite}
              </OutLink>
            ) : (
              // If the website is unknown, this button opens the installation of the form.
              <Button size="sm" variant="ghost" className="-ml-3" onClick={install}>
                <Icon name="external" />
                {COPY.seeOnSite}
              </Button>
            )}
          </div>
        </div>
      </div>
      <InstallDialog open={installing} onClose={() => setInstalling(false)} />
    </Card>
  )
}

function rateLine({ signup, sample }: RetargetingSnapshot) {
  if (!signup) return sample?.rate
  if (signup.status === 'error') return signup.error || COPY.reading
  if (signup.status !== 'ready') return COPY.reading
  const percent = signupRatePercent(signup.signups30d, signup.visitors30d)
  return percent > 0 ? COPY.rate(percent) : COPY.noVisitors
}

/** Shows the form over a picture of the shop's own website, if there is one. */
export function Website({ children }: { children: ReactNode }) {
  const { brands, status, load } = useBrandsStore()
  useEffect(() => {
    if (status === 'idle') void load()
  }, [status, load])
  const shot = brands.find(({ shotUrl }) => shotUrl)?.shotUrl
  return (
    <div className="relative flex min-h-52 items-center overflow-hidden rounded-md bg-glass-2 p-2.5 shadow-edge">
      {shot && (
        <>
          <CdnImg
            src={shot}
            alt=""
            drawn="fluid"
            className="absolute inset-0 size-full object-cover object-top"
          />
          <span className="absolute inset-0 bg-black/35" />
        </>
      )}
      <div className="relative w-full">{children}</div>
    </div>
  )
}
