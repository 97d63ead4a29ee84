import { type FakeDesktop, installDesktop } from "./desktop"
import { callDevice } from "./deviceOverHttp"

declare global {
  interface Window {
    fakeDesktop: FakeDesktop
  }
}

window.fakeDesktop = installDesktop(callDevice)
