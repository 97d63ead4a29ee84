/*
 * Turns a table of named flow states into preview elements, keyed by the same names. Each state
 * lists only its changes, which sceneInput lays over a default snapshot. Every state is then drawn
 * twice, as studio and as classic, through the real TargetLinkHost. The intent handler does
 * nothing, so pressing a control never moves a preview to another state.
 */
import { ENTRY_IMAGE_URL } from "./art"
import type { TargetLinkSnapshot } from "./model/snapshot"
import { TargetLinkHost } from "./TargetLinkHost"
import { sceneInput } from "./testing"

const linked = { paired: true, routerConnected: true }
const networks = [{ id: "barn", label: "Greenhouse behind the old barn 2.4 GHz" }]
const failure = (phase: "local" | "router" | "server") =>
  ({
    kind: "failure",
    phase,
    message: "El equipo tardó demasiado en responder. Pulsa Reintentar o «Empezar de nuevo».",
    canRetry: true,
  }) as const

/**
 * An empty entry is sceneInput's own default, a found controller in phase device.
 */
const states: Record<string, Parameters<typeof sceneInput>[0]> = {
  Identification: { phase: "identification", device: null },
  "Controller found": {},
  "Wi-Fi form": { phase: "wifi", confirmed: { paired: true }, data: { networks } },
  "Joining the router": { phase: "router", confirmed: { paired: true } },
  "Registering failed": {
    phase: "server",
    confirmed: linked,
    interruption: failure("server"),
  },
  "Name form": { phase: "name", confirmed: { ...linked, serverConfirmed: true } },
  Added: { phase: "added", confirmed: { ...linked, serverConfirmed: true, added: true } },
}

const scene = (snapshot: TargetLinkSnapshot) => (
  <div className="flex h-[640px] w-[375px] max-w-full flex-col">
    <TargetLinkHost snapshot={snapshot} onIntent={() => {}} />
  </div>
)

/**
 * `data` is built again after the state is spread, because a bare `data` there would replace the
 * state's own and lose, for one, the networks of the Wi-Fi form.
 */
export const previews = Object.fromEntries(
  Object.entries(states).map(([name, state]) => [
    name,
    <div key={name} className="flex flex-wrap gap-6">
      {(["studio", "classic"] as const).map((presentation) => (
        <div key={presentation}>
          {scene(
            sceneInput({
              ...state,
              data: { ...state?.data, entryImageUrl: ENTRY_IMAGE_URL },
              scene: presentation,
              reducedMotion: false,
            }),
          )}
        </div>
      ))}
    </div>,
  ]),
)
