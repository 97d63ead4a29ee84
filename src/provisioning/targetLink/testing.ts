/*
 * Makes a complete snapshot from a handful of changes, so a caller names only what matters to it.
 * Plain fields replace the defaults, while `confirmed` and `data` are merged field by field.
 */
import { CONFIRMATIONS, type TargetLinkSnapshot } from "./model/snapshot"

type Changes = Partial<Omit<TargetLinkSnapshot, "confirmed" | "data">> & {
  confirmed?: Partial<TargetLinkSnapshot["confirmed"]>
  data?: Partial<TargetLinkSnapshot["data"]>
}

/** A valid input of the scene: a found controller, unless changed. */
export function sceneInput({ confirmed, data, ...changes }: Changes = {}): TargetLinkSnapshot {
  // Every known confirmation starts out false. Given { paired: true }, the result has identified
  // and paired true and the rest false.
  const none = Object.fromEntries(CONFIRMATIONS.map((name) => [name, false]))
  return {
    sessionId: "s",
    revision: 1,
    device: { id: "VK7", label: "VK7", visual: "velkor" },
    phase: "device",
    confirmed: { ...none, identified: true, ...confirmed } as TargetLinkSnapshot["confirmed"],
    data: {
      entryImageUrl: "",
      networks: [],
      areas: [],
      labels: [],
      allowSkipArea: false,
      allowSkipNotifications: false,
      ...data,
    },
    locale: "en",
    reducedMotion: true,
    scene: "studio",
    ...changes,
  }
}
