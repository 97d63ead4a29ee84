import { act } from "@testing-library/react"
import { vi } from "vitest"

/** Stands in for the browser's WebSocket; the test speaks for the service. */
export class FakeSocket {
  static OPEN = 1
  static opened: FakeSocket[] = []
  static latest = () => FakeSocket.opened.at(-1)!
  readyState = 0
  sent: unknown[] = []
  onopen?: (() => void) | null
  onclose?: (() => void) | null
  onmessage?: ((event: { data: string }) => void) | null
  readonly url: string
  constructor(url: string) {
    this.url = url
    FakeSocket.opened.push(this)
  }
  send = (text: string) => this.sent.push(JSON.parse(text))
  close = vi.fn()
  connect() {
    this.readyState = 1
    act(() => this.onopen?.())
  }
  drop() {
    this.readyState = 3
    act(() => this.onclose?.())
  }
  receive = (message: unknown) => act(() => this.onmessage?.({ data: JSON.stringify(message) }))
}
