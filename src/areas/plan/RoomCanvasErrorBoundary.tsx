/*
 * Catches errors thrown while the tree inside it renders, and shows a message with a way back in
 * place of that tree. Like any React error boundary, it doesn't catch errors from event handlers
 * or from asynchronous code.
 */
import { ArrowLeft } from "lucide-react"
import { Component, type ErrorInfo, type ReactNode } from "react"
import { logger } from "@/core/log"
import { Button, ErrorState } from "@/core/ui"

interface RoomCanvasErrorBoundaryProps {
  errorMessage: string
  backLabel: string
  onBack: () => void
  children: ReactNode
}

export class RoomCanvasErrorBoundary extends Component<
  RoomCanvasErrorBoundaryProps,
  { failed: boolean }
> {
  state = { failed: false }

  /**
   * React calls this while rendering, so it only flips the flag; logging waits for
   * `componentDidCatch`, which runs after the commit.
   */
  static getDerivedStateFromError() {
    return { failed: true }
  }

  componentDidCatch(error: unknown, { componentStack }: ErrorInfo) {
    logger.error("RoomCanvas ErrorBoundary", error)
    if (componentStack) logger.warn("RoomCanvas componentStack", componentStack)
  }

  /**
   * An arrow property, so `this` holds when it is passed as a click handler. The flag is cleared
   * because the boundary may outlive the visit; left set, it would show the error again for the
   * next children.
   */
  leave = () => {
    this.setState({ failed: false })
    this.props.onBack()
  }

  render() {
    const { errorMessage, backLabel, children } = this.props
    if (!this.state.failed) return children
    return (
      <div
        data-testid="room-canvas-error"
        className="flex h-full flex-col items-center justify-center"
      >
        <ErrorState className="pb-5" title={errorMessage} />
        <Button variant="outline" onClick={this.leave}>
          <ArrowLeft aria-hidden />
          {backLabel}
        </Button>
      </div>
    )
  }
}
