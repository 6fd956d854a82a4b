import { useQuery } from '@tanstack/react-query'
import { useBilling } from '../../account/entry/use-billing.ts'
import { brandProfile } from '../../core/reads/brand-profile.ts'
import { queryClient } from '../../core/reads/query-client.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { ReadError } from '../parts/read-error.tsx'
import { SettingsView, ViewHead } from '../parts/settings-view.tsx'
import { ACCOUNT_COPY as COPY } from './account-copy.ts'
import { DeleteCard } from './delete-card.tsx'
import { DetailsCard } from './details-card.tsx'
import { LoadingLogo, LogoCard } from './logo-card.tsx'
import { signInFacts } from './own-account.ts'
import { PasswordCard } from './password-card.tsx'
import { PlanCard } from './plan-card.tsx'
import { SpendApprovalCard } from './spend-approval-card.tsx'

/** The settings of the signed-in person. Each card loads and fails independently. */
export function SettingsAccount() {
  const user = usePlivan(({ session }) => session?.user)
  const brand = useQuery(brandProfile, queryClient)
  const signIn = useQuery(signInFacts, queryClient)
  const billing = useBilling()
  if (!user) return null

  return (
    <SettingsView data-testid="settings-account">
      <ViewHead title={COPY.title} />
      <ReadError read={brand} title={COPY.logo.loadFailed} />
      {brand.isPending && <LoadingLogo />}
      {brand.data && <LogoCard brand={brand.data} />}
      <DetailsCard user={user} />
      <PasswordCard email={user.email} signIn={signIn.data} />
      <ReadError read={signIn} title={COPY.loadFailed} />
      <SpendApprovalCard />
      <PlanCard billing={billing} />
      <DeleteCard email={user.email} signIn={signIn.data} />
    </SettingsView>
  )
}
