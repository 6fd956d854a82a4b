import { Link, useLocation } from 'react-router'
import { ROUTES } from '../../../core/routes.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { useConnections } from '../../../settings/entry/connections.ts'
import { trackConnectionAction } from '../../../settings/entry/track-connection.ts'
import { HOME_COPY } from '../../home-copy.ts'
import { Banner, bannerCardClass } from './banner.tsx'

const COPY = HOME_COPY.metaSection

/** Invites a shop that is not connected with Meta. */
export function ConnectMeta() {
  const { pathname } = useLocation()
  const isRefused = useConnections()?.meta.status === 'invalid'
  return (
    <Banner state="not_connected">
      <div className={bannerCardClass}>
        <p className="text-13 text-ink-3">{COPY.connectTag}</p>
        <h3 className="mt-1 text-22 font-semibold">{COPY.connectTitle}</h3>
        <p className="mt-0.5 max-w-66 text-14 text-pretty text-ink-3">
          {isRefused ? COPY.connectLineRefused : COPY.connectLine}
        </p>
        <Button asChild variant="primary" className="mt-auto self-start rounded-pill">
          <Link
            to={ROUTES.settingsMetaConnect}
            state={{ returnTo: pathname }}
            onClick={() =>
              trackConnectionAction({
                provider: 'meta',
                action: 'connect',
                surface: 'home_banner',
                destination: 'in_app',
              })
            }
          >
            <Icon name="link" />
            {COPY.connect}
          </Link>
        </Button>
        <Icon
          name="meta"
          className="absolute top-1/2 right-6 size-28 -translate-y-1/2 text-blue @max-[440px]:hidden"
        />
      </div>
    </Banner>
  )
}
