import { Switch } from '../../kit/fields/switch.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { Card, CardHeader, CardMeta, CardTitle } from '../../kit/layout/card.tsx'
import { List } from '../../kit/tables/list.tsx'
import { useSpendSetting } from '../entry/spend-approval.ts'
import { LoadError } from '../parts/load-error.tsx'
import { SettingsRow } from '../parts/settings-row.tsx'
import { ACCOUNT_COPY } from './account-copy.ts'

const COPY = ACCOUNT_COPY.spendApproval

/** Lets the operator choose whether to be asked before credits are spent. */
export function SpendApprovalCard() {
  const { ask, known, saving, error, errorCode, loading, set, reload } = useSpendSetting()

  async function change(next: boolean) {
    if (saving) return
    await set(next).catch((failure: unknown) =>
      toast.error(COPY.saveFailed, { source: 'account_spend_approval_save', error: failure }),
    )
  }

  return (
    <>
      {!known && !loading && error !== null && (
        <LoadError
          title={COPY.loadFailed}
          message={error}
          code={errorCode}
          onRetry={() => void reload()}
        />
      )}
      <Card data-testid="account-spend-approval-card">
        <CardHeader>
          <CardTitle>{COPY.title}</CardTitle>
          <CardMeta className="ml-0">{COPY.meta}</CardMeta>
        </CardHeader>
        <List className="pb-2">
          <SettingsRow title={COPY.row} sub={COPY.sub} className="min-h-14">
            <Switch
              aria-label={COPY.row}
              data-testid="account-spend-approval-switch"
              checked={known && ask === true}
              disabled={!known}
              busy={saving}
              onCheckedChange={(next) => void change(next)}
            />
          </SettingsRow>
        </List>
      </Card>
    </>
  )
}
