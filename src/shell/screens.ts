import { lazyScreen } from "@/core/lazy"
import { firebaseAuth } from "@/core/session"

const rooms = () => import("@/areas/list/RoomsPage").then((m) => m.RoomsPage)
const devices = () =>
  import("@/devices/inventory/DeviceInventoryPage").then((m) => m.DeviceInventoryPage)

// With Firebase: after an update the server has no file any more for a page that was open.
const welcome = () =>
  Promise.all([import("@/shell/signIn/WelcomePage"), firebaseAuth()]).then(([m]) => m.default)
const eula = () => import("./EulaScreen").then((m) => m.EulaScreen)

/** What follows the splash, loaded while it plays. */
export const prefetchWelcome = (agreed: boolean) =>
  Promise.allSettled([welcome(), agreed || eula()])

/** The two screens that most people open first. */
export const prefetchScreens = () => Promise.allSettled([devices(), rooms()])

export const RoomsPage = lazyScreen(rooms)
export const DeviceInventoryPage = lazyScreen(devices)
export const OverviewDashboard = lazyScreen(() =>
  import("@/areas/overview/OverviewDashboard").then((m) => m.OverviewDashboard),
)
export const OrganizerPage = lazyScreen(() =>
  import("@/organizer/page/view/OrganizerPage").then((m) => m.OrganizerPage),
)
export const AutomationPage = lazyScreen(() =>
  import("@/automation/page/AutomationPage").then((m) => m.AutomationPage),
)
export const LogicEnginePage = lazyScreen(() =>
  import("@/automation/logic/LogicEnginePage").then((m) => m.LogicEnginePage),
)
export const HistoryPage = lazyScreen(() =>
  import("@/history/page/HistoryPage").then((m) => m.HistoryPage),
)
export const ExpertsPage = lazyScreen(() =>
  import("@/history/experts/ExpertsPage").then((m) => m.ExpertsPage),
)
export const ShopsGearTab = lazyScreen(() =>
  import("@/extensions/shops/ShopsGearTab").then((m) => m.ShopsGearTab),
)
export const ExtensionsPage = lazyScreen(() =>
  import("@/extensions/store/ExtensionsPage").then((m) => m.ExtensionsPage),
)
export const ExtensionDetailPage = lazyScreen(() =>
  import("@/extensions/detail/ExtensionDetailPage").then((m) => m.ExtensionDetailPage),
)
export const OmbriXPage = lazyScreen(() =>
  import("@/extensions/modules/OmbriXPage").then((m) => m.OmbriXPage),
)
export const ProvisioningPage = lazyScreen(() =>
  import("@/provisioning/wizard/ProvisioningPage").then((m) => m.ProvisioningPage),
)
export const ProvisioningV3Screen = lazyScreen(() =>
  import("@/provisioning/codeFlow/ProvisioningV3Screen").then((m) => m.ProvisioningV3Screen),
)
export const SettingsPage = lazyScreen(() =>
  import("@/settings/page/SettingsPage").then((m) => m.SettingsPage),
)
export const ChatPage = lazyScreen(() =>
  import("@/assistant/chat/panel/ChatPage").then((m) => m.ChatPage),
)
export const WelcomePage = lazyScreen(welcome)
export const EulaScreen = lazyScreen(eula)
