import { callDevice } from "./deviceOverHttp"
import { type FakePhone, installPhone } from "./phone"

declare global {
  interface Window {
    fakePhone: FakePhone
  }
}

window.fakePhone = installPhone(callDevice)
