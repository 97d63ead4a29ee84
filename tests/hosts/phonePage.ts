import { callDeviceOf } from "./deviceOverHttp"
import { type FakePhone, installPhone } from "./phone"
import { networkStatus } from "./phonePlugins"

declare global {
  interface Window {
    fakePhone: FakePhone
  }
}

window.fakePhone = installPhone(callDeviceOf("phone"))

for (const event of ["online", "offline"]) {
  window.addEventListener(event, () =>
    window.fakePhone.emit("Network", "networkStatusChange", networkStatus()),
  )
}
