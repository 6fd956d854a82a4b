import { useEffect, useState } from 'react'
import { Link, useLocation, useNavigate, useParams } from 'react-router'
import { FEATURE_LATER } from '../core/feature-later.ts'
import { ROUTES } from '../core/routes.ts'
import { useSession } from '../core/store/use-session.ts'
import { PageHead } from '../frame/page-head.tsx'
import { useEnterpriseModules } from '../frame/use-face.ts'
import { Button } from '../kit/buttons/button.tsx'
import { Segmented } from '../kit/fields/segmented.tsx'
import { notify } from '../kit/layers/notify.tsx'
import { toast } from '../kit/layers/toast.tsx'
import { Banner } from '../kit/layout/banner.tsx'
import { PageInner } from '../kit/layout/page-frame.tsx'
import { Icon } from '../kit/look/icon.tsx'
import { useConnections } from '../settings/entry/connections.ts'
import { useMissions } from '../wizard/entry/missions.ts'
import { openGenerateWith } from '../work/start/chat-arrival.ts'
import { CALENDAR_COPY as COPY } from './calendar-copy.ts'
import type { ActionId, CalendarDetail } from './month/calendar-detail.ts'
import type { CalendarResult } from './month/calendar-store.ts'
import { calendarItemShown, shownCalendarDetail, shownCalendarMonth } from './month/gates.ts'
import { iconName } from './month/item-look.ts'
import { upcomingMeta } from './month/rows.ts'
import { occasionOf, TENTPOLE_SEND_PURPOSE } from './month/tentpoles.ts'
import { ItemDetail } from './page/item-detail.tsx'
import { BestTimes, Sends, UpcomingList } from './page/lists.tsx'
import { MonthGrid } from './page/month-grid.tsx'
import { Tentpoles } from './page/tentpoles.tsx'
import { useCalendar } from './use-calendar.ts'

const VIEWS = [
  { value: 'month', label: COPY.view.month },
  { value: 'list', label: COPY.view.list },
] as const

const FROM_HERE = { from: 'calendar' } as const

/** Shows day by day which campaigns run, and what is sent or posted where that is available. */
export function CalendarPage() {
  const calendar = useCalendar()
  const { adapter, view, month, canGo, status } = calendar
  const { open } = useMissions()
  const navigate = useNavigate()
  useMissionAddresses()
  const [detail, show] = useShownDetail(calendar.detail)
  const user = useSession()?.user
  const { scheduleSend, listScheduledSends, bestSendTimes, occasionsCalendar } = FEATURE_LATER

  const plan = (title: string) => void openGenerateWith(navigate, COPY.planWords(occasionOf(title)))
  const upcoming = calendar.upcoming.filter(({ item }) => calendarItemShown(item))

  async function act(action: Exclude<ActionId, 'close'>, { item }: CalendarDetail) {
    if (action === 'send-test') return showResultToast(await adapter.sendTest(user?.email))
    show(null)
    if (action === 'plan') plan(item.title)
    else if (action === 'data') await navigate(ROUTES.data)
    else showResultToast(await CHANGES[action](adapter, item.id))
  }

  return (
    <PageInner width="wide">
      <CalendarHead view={view} onView={adapter.setView} />
      <CampaignsNotice reading={calendar} onRetry={() => void adapter.load()} />
      {occasionsCalendar && (
        <Tentpoles
          tentpoles={calendar.tentpoles}
          onPlan={({ name }) => plan(name)}
          onSend={
            scheduleSend
              ? ({ id }) =>
                  open('email', { ...FROM_HERE, purpose: TENTPOLE_SEND_PURPOSE, tentpole: id })
              : null
          }
        />
      )}
      {view === 'month' ? (
        <MonthGrid
          month={shownCalendarMonth(month)}
          isReading={status === 'loading'}
          canGo={canGo}
          onGo={adapter.go}
          onOpen={show}
          onPickDay={
            scheduleSend
              ? ({ key, past }) => {
                  if (!past) open('email', { ...FROM_HERE, date: key })
                }
              : undefined
          }
          onOpenCampaign={({ route }) => void navigate(route)}
        />
      ) : (
        <UpcomingList rows={upcoming} meta={upcomingMeta(upcoming)} onOpen={show} />
      )}
      {(listScheduledSends || bestSendTimes) && (
        <div className="mt-3 grid grid-cols-2 items-start gap-3 @max-[940px]/page:grid-cols-1">
          {listScheduledSends && (
            <Sends rows={calendar.sends} meta={calendar.sendsMeta} onOpen={show} />
          )}
          {bestSendTimes && <BestTimes rows={calendar.bestTimes} />}
        </div>
      )}
      <ItemDetail
        detail={detail}
        onClose={() => show(null)}
        // `detail` is already null while the dialog closes, but its buttons can still be pressed.
        onAction={(...asked) => detail && void act(...asked)}
      />
    </PageInner>
  )
}

type Adapter = ReturnType<typeof useCalendar>['adapter']

const CHANGES = {
  delete: (adapter: Adapter, itemId: string) => adapter.remove(itemId),
  move: (adapter: Adapter, itemId: string) => adapter.move(itemId),
  now: (adapter: Adapter, itemId: string) => adapter.sendNow(itemId),
}

/** "/calendar/new" starts a send and "/calendar/post" a post, where these are available. */
function useMissionAddresses() {
  const { pathname } = useLocation()
  const { open } = useMissions()
  useEffect(() => {
    if (pathname === ROUTES.calendarNew && FEATURE_LATER.scheduleSend) open('email', FROM_HERE)
    if (pathname === ROUTES.calendarPost && FEATURE_LATER.postToSocial) open('post', FROM_HERE)
  }, [pathname, open])
}

/** The picked item, or else the item named in the address. */
function useShownDetail(detailOf: (itemId: string) => CalendarDetail | null) {
  const { itemId } = useParams()
  const navigate = useNavigate()
  const [picked, setPicked] = useState<string | null>(null)

  function show(next: string | null) {
    setPicked(next)
    // Going back must not reopen the item that was closed.
    if (next === null && itemId) void navigate(ROUTES.calendar, { replace: true })
  }
  const shown = picked ?? itemId
  return [shown ? shownCalendarDetail(detailOf(shown)) : null, show] as const
}

function CalendarHead({ view, onView }: { view: string; onView: Adapter['setView'] }) {
  const company = useEnterpriseModules()
  const { open } = useMissions()
  const { scheduleSend, postToSocial } = FEATURE_LATER
  const adsOnly = company ? COPY.subAdsOnly : COPY.subAdsPlatform
  return (
    <PageHead
      title={COPY.title}
      sub={scheduleSend || postToSocial ? COPY.sub : adsOnly}
      actions={
        <>
          <Segmented
            aria-label={COPY.view.label}
            options={VIEWS}
            value={view}
            onValueChange={(next) => onView(next === 'list' ? 'list' : 'month')}
          />
          {postToSocial && (
            <Button onClick={() => open('post', FROM_HERE)}>
              <Icon name="send" />
              {COPY.newPost}
            </Button>
          )}
          {scheduleSend && (
            <Button variant="primary" onClick={() => open('email', FROM_HERE)}>
              <Icon name="mail" />
              {COPY.newSend}
            </Button>
          )}
        </>
      }
    />
  )
}

const showCalendarToast = (message: string, icon = '') =>
  notify(message, iconName(icon, 'check-circle'))

function showResultToast(result: CalendarResult) {
  if (result.ok) {
    if (result.message) showCalendarToast(result.message, result.icon)
  } else if (result.why !== 'nothing') {
    toast.error(result.message, { source: 'calendar', error: result.error })
  }
}

interface CampaignsNoticeProps {
  reading: Pick<ReturnType<typeof useCalendar>, 'status' | 'error' | 'errorCode'>
  onRetry: () => void
}

/** Explains why campaigns are missing, and offers a fix. A missing Meta connection is not an error. */
function CampaignsNotice({ reading, onRetry }: CampaignsNoticeProps) {
  const { status, error, errorCode } = reading
  const connection = useConnections()?.meta.status
  const isRefused = errorCode === 'META_TOKEN_REJECTED' || connection === 'invalid'
  // A sample calendar has no status, since it reads nothing.
  if (!status || (status !== 'error' && !isRefused)) return null
  if (isRefused || connection === 'disconnected') {
    const { title, text, connect } = isRefused ? COPY.expired : COPY.noMeta
    return (
      <Banner
        tone={isRefused ? 'red' : 'neutral'}
        title={title}
        className="mb-4"
        action={
          <Button asChild size="sm">
            <Link to={ROUTES.settingsMetaConnect} state={{ returnTo: ROUTES.calendar }}>
              {connect}
            </Link>
          </Button>
        }
      >
        {text}
      </Banner>
    )
  }
  return (
    <Banner
      tone="red"
      title={COPY.unread.title}
      className="mb-4"
      action={
        <Button size="sm" variant="ghost" onClick={onRetry}>
          {COPY.unread.retry}
        </Button>
      }
    >
      {error ?? COPY.unread.text}
    </Banner>
  )
}
