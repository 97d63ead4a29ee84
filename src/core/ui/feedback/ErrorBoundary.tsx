import { Component, type ErrorInfo, type ReactNode } from "react"
import { logger } from "@/core/log"
import { ErrorState } from "./States"

type ErrorBoundaryProps = { fallback?: ReactNode; children?: ReactNode }

export class ErrorBoundary extends Component<ErrorBoundaryProps, { failed: boolean }> {
  state = { failed: false }

  static getDerivedStateFromError() {
    return { failed: true }
  }

  componentDidCatch(error: unknown, info: ErrorInfo) {
    logger.error("ErrorBoundary caught:", error, info.componentStack)
  }

  render() {
    if (!this.state.failed) return this.props.children
    return (
      this.props.fallback ?? (
        <ErrorState className="h-full" onRetry={() => this.setState({ failed: false })} />
      )
    )
  }
}
