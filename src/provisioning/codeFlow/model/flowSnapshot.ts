import {
  CONFIRMATIONS,
  type ConfirmedFlags,
  type SceneInterruption,
  type TargetLinkSnapshot,
} from "@/provisioning/targetLink"

export type Change = Partial<Omit<TargetLinkSnapshot, "sessionId" | "revision">>

export const confirmedOnly = (...names: (keyof ConfirmedFlags)[]) =>
  Object.fromEntries(CONFIRMATIONS.map((name) => [name, names.includes(name)])) as ConfirmedFlags

export function initialSnapshot(sessionId: string, entryImageUrl: string): TargetLinkSnapshot {
  return {
    sessionId,
    revision: 1,
    phase: "identification",
    confirmed: confirmedOnly(),
    data: {
      entryImageUrl,
      networks: [],
      areas: [],
      labels: [],
      allowSkipArea: false,
      allowSkipNotifications: false,
    },
    locale: "es",
    codeEntryMode: "host",
    reducedMotion: false,
    canCancel: true,
    scene: "studio",
  }
}

/** Whatever stood in the way is gone, unless the change says otherwise. */
export function patched(snapshot: TargetLinkSnapshot, change: Change): TargetLinkSnapshot {
  const { interruption: _, formError: __, ...kept } = snapshot
  return { ...kept, ...change, revision: snapshot.revision + 1 }
}

export const SERVER_NOT_REACHED: SceneInterruption = {
  kind: "failure",
  phase: "server",
  message:
    "El equipo no llegó al servidor: revisa la contraseña del Wi-Fi, la cobertura y la conexión a Internet.",
  canRetry: true,
}

export const WAITING_FOR_ONLINE: SceneInterruption = {
  kind: "cancel",
  phase: "server",
  message: "Equipo registrado; esperando que se conecte.",
  canRetry: true,
}
