import { type FakeDesktop, installDesktop } from "./desktop"
import { callDeviceOf } from "./deviceOverHttp"

declare global {
  interface Window {
    fakeDesktop: FakeDesktop
  }
}

window.fakeDesktop = installDesktop(callDeviceOf("desktop"))
