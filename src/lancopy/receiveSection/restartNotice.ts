import { kvStorage } from "@/core/storage"

const KEY = "caldrimo-lan-receive-notice"
const ACTIONS = ["apply", "undo", "redo"]

/** Left behind before a restart, so that the next start can say what became of it. */
export interface LanReceiveNotice {
  action: "apply" | "undo" | "redo"
  startedAt: number
  /** The shell found something else than what had been checked. */
  aborted: boolean
}

export const leaveNotice = (notice: LanReceiveNotice) => kvStorage.set(KEY, notice)

function readNotice(): LanReceiveNotice | null {
  const notice = kvStorage.get<Partial<LanReceiveNotice>>(KEY)
  const isValid =
    ACTIONS.includes(notice?.action ?? "") &&
    Number.isFinite(notice?.startedAt) &&
    typeof notice?.aborted === "boolean"
  return isValid ? (notice as LanReceiveNotice) : null
}

/** For the start, which then leads to where it is shown. */
export const isNoticeWaiting = () => readNotice() !== null

/** Each notice is read once. */
export function takeNotice(): LanReceiveNotice | null {
  const notice = readNotice()
  kvStorage.remove(KEY)
  return notice
}
