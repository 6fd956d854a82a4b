import { Component, type ReactNode } from 'react'

interface ErrorBoundaryProps {
  /** A new value renders the children again after a failure. */
  resetKey?: string
  onError?: (error: unknown) => void
  fallback: (error: unknown, retry: () => void) => ReactNode
  children?: ReactNode
}

interface ErrorBoundaryState {
  failed: boolean
  error: unknown
  resetKey?: string
}

/** The only class component, because React error boundaries have to be classes. */
export class ErrorBoundary extends Component<ErrorBoundaryProps, ErrorBoundaryState> {
  override state: ErrorBoundaryState = {
    failed: false,
    error: null,
    resetKey: this.props.resetKey,
  }

  static getDerivedStateFromError(error: unknown) {
    return { failed: true, error }
  }

  static getDerivedStateFromProps({ resetKey }: ErrorBoundaryProps, state: ErrorBoundaryState) {
    return resetKey === state.resetKey ? null : { failed: false, error: null, resetKey }
  }

  override componentDidCatch(error: unknown) {
    this.props.onError?.(error)
  }

  override render() {
    const retry = () => this.setState({ failed: false, error: null })
    const { fallback, children } = this.props
    return this.state.failed ? fallback(this.state.error, retry) : children
  }
}
