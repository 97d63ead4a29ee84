import { ArrowLeft } from "lucide-react"
import { Component, type ErrorInfo, type ReactNode } from "react"
import { logger } from "@/core/log"
import { Button } from "../controls/Button"
import { ErrorState } from "./States"

interface CanvasErrorBoundaryProps {
  /** Names the canvas in the log: "RoomCanvas". */
  name: string
  testId?: string
  errorMessage: string
  backLabel: string
  onBack: () => void
  children: ReactNode
}

export class CanvasErrorBoundary extends Component<CanvasErrorBoundaryProps, { failed: boolean }> {
  state = { failed: false }

  static getDerivedStateFromError() {
    return { failed: true }
  }

  componentDidCatch(error: unknown, { componentStack }: ErrorInfo) {
    const { name } = this.props
    logger.error(`${name} ErrorBoundary`, error)
    if (componentStack) logger.warn(`${name} componentStack`, componentStack)
  }

  leave = () => {
    this.setState({ failed: false })
    this.props.onBack()
  }

  render() {
    const { testId, errorMessage, backLabel, children } = this.props
    if (!this.state.failed) return children
    return (
      <div data-testid={testId} className="flex h-full flex-col items-center justify-center">
        <ErrorState className="pb-5" title={errorMessage} />
        <Button variant="outline" onClick={this.leave}>
          <ArrowLeft aria-hidden />
          {backLabel}
        </Button>
      </div>
    )
  }
}
