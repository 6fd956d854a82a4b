import { useEffect } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import type { SignInStep } from '../flow/steps.ts'
import type { SignInFlow } from '../flow/use-sign-in.ts'

const ADDRESSES: Partial<Record<SignInStep, string>> = {
  email: ROUTES.login,
  forgot: ROUTES.forgotPassword,
  forgotSent: ROUTES.forgotPassword,
}

/** Replaces the address of a reset link that was used or abandoned. */
export function useResetAddress({ step, resetToken }: Pick<SignInFlow, 'step' | 'resetToken'>) {
  const { pathname } = useLocation()
  const navigate = useNavigate()
  const next = step === 'reset' && !resetToken ? ROUTES.home : ADDRESSES[step]

  useEffect(() => {
    if (pathname === ROUTES.resetPassword && next) void navigate(next, { replace: true })
  }, [pathname, next, navigate])
}
