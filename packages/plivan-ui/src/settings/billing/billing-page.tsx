import { PageHead } from '../../frame/page-head.tsx'
import { SHELL_COPY } from '../../frame/shell-copy.ts'
import { PageInner } from '../../kit/page-frame.tsx'
import { SettingsBilling } from './settings-billing.tsx'

/** Billing by itself, until the other sections of the settings stand around it. */
export const BillingPage = () => (
  <PageInner>
    <PageHead title={SHELL_COPY.nav.settings} />
    <div className="max-w-160">
      <SettingsBilling />
    </div>
  </PageInner>
)
