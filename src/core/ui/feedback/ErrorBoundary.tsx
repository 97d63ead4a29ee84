import { Component, type ErrorInfo, type ReactNode, useEffect } from "react"
import { toast } from "sonner"
import { logger } from "@/core/log"
import { useTranslation } from "@/i18n"
import { ErrorState } from "./States"

type ErrorBoundaryProps = {
  fallback?: ReactNode | ((retry: () => void) => ReactNode)
  children?: ReactNode
}

export class ErrorBoundary extends Component<ErrorBoundaryProps, { failed: boolean }> {
  state = { failed: false }

  static getDerivedStateFromError() {
    return { failed: true }
  }

  componentDidCatch(error: unknown, info: ErrorInfo) {
    logger.error("ErrorBoundary caught:", error, info.componentStack)
  }

  retry = () => this.setState({ failed: false })

  render() {
    const { fallback, children } = this.props
    if (!this.state.failed) return children
    if (typeof fallback === "function") return fallback(this.retry)
    return fallback ?? <ErrorState className="h-full" onRetry={this.retry} />
  }
}

/** For what lies over a screen: when it fails, the screen stays in use and a notice says so. */
export function OverlayBoundary({ children }: { children: ReactNode }) {
  return (
    <ErrorBoundary fallback={(retry) => <OverlayFailed onRetry={retry} />}>
      {children}
    </ErrorBoundary>
  )
}

function OverlayFailed({ onRetry }: { onRetry: () => void }) {
  const { t } = useTranslation()
  useEffect(() => {
    const notice = toast.error(t("common.something_went_wrong", "Something went wrong"), {
      duration: Number.POSITIVE_INFINITY,
      action: { label: t("common.try_again", "Try again"), onClick: onRetry },
      cancel: { label: t("common.close", "Close"), onClick: () => {} },
    })
    return () => void toast.dismiss(notice)
  }, [t, onRetry])
  return null
}
