import { useShallow } from 'zustand/react/shallow'
import { getTransport, hasTransport } from '../transport/transport.ts'
import { usePlivan } from './plivan-store.ts'

/** Returns the session, with the actions that change it. */
export const useSession = () =>
  usePlivan(
    useShallow((state) => ({
      status: state.sessionStatus,
      session: state.session,
      user: state.session?.user ?? null,
      error: state.sessionError,
      signInPage: state.signInPage,
      kind: hasTransport() ? getTransport().kind : 'web',
      signIn: state.signIn,
      cancelSignIn: state.cancelSignIn,
      signOut: state.signOut,
      retry: state.boot,
    })),
  )
