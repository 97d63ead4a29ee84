/*
 * Turns successive views into one running story: a view that differs in what matters sets targets
 * for the progress motor, whose progress goes to draw. sync is the way in. It settles restarts,
 * repeated views and interruptions first, then runs the stage's single segment or, for the server
 * stages, the chain in routeToCloud. They share shownKey: the end of a segment counts only while
 * the key it started under is current and no interruption stands, and then it tells onTransition
 * or starts the next step. After destroy, sync does nothing.
 */
import {
  AT_REST,
  type Clock,
  createProgressMotor,
  type ProgressChannels,
  type Targets,
} from "./motor"
import type { ConfirmedFlags, InterruptedPhase } from "./snapshot"
import type { SceneView, TargetLinkStage } from "./view"

export const CLASSIC_TIMING = {
  detect: 1600,
  localGrow: 2400,
  localReturn: 2200,
  routerGrow: 2400,
  expand: 2700,
  c8RouterGrow: 2800,
  c8RouterReturn: 2400,
  serverReturn: 2600,
  formReveal: 320,
}

export type Timing = typeof CLASSIC_TIMING

/**
 * Takes 45% of each classic time but at least 200 ms: localGrow goes from 2400 to 1080, while
 * formReveal would fall to 144 and gets 200.
 */
export const STUDIO_TIMING = Object.fromEntries(
  Object.entries(CLASSIC_TIMING).map(([key, ms]) => [key, Math.max(200, Math.round(ms * 0.45))]),
) as Timing

const HOLD_MS = 500
const ADDED_MS = 900
/**
 * A channel counts as arrived slightly before 1, so one this close to its end isn't animated
 * again.
 */
const REACHED = 0.98

/** The link that failed, at full length. */
const FAILURE_POSES: Record<InterruptedPhase, Targets> = {
  local: { chapter: 1, localGrow: 1 },
  network: { chapter: 1, routerGrow: 1 },
  form: {},
  router: { chapter: 1, expansion: 1, routerGrow: 1 },
  server: { chapter: 1, postLayout: 1, secureGrow: 1, serverReturn: 1 },
}

/**
 * Applied before a failure is shown and again once the interruption is over, so that an
 * unconfirmed link grows from nothing on the next attempt.
 */
const CLEARED: Record<InterruptedPhase, Targets> = {
  local: { localGrow: 0, localGreen: 0 },
  network: { routerGrow: 0, routerGreen: 0 },
  form: { form: 0 },
  router: { routerGrow: 0, routerGreen: 0 },
  server: { secureGrow: 0, serverReturn: 0, serverGreen: 0, serverPause: 0 },
}

/**
 * A false flag spreads nothing, so that link keeps the value it had.
 */
const confirmedLinks = ({ paired, routerConnected, serverConfirmed }: ConfirmedFlags): Targets => ({
  ...(paired && { localGrow: 1, localGreen: 1 }),
  ...(routerConnected && { routerGrow: 1, routerGreen: 1 }),
  ...(serverConfirmed && { serverReturn: 1, serverGreen: 1 }),
})

const lostConfirmations = ({
  paired,
  routerConnected,
  serverConfirmed,
}: ConfirmedFlags): Targets => ({
  ...(!paired && { localGreen: 0 }),
  ...(!routerConnected && { routerGreen: 0 }),
  ...(!serverConfirmed && { serverGreen: 0, serverPause: 0, postRetire: 0, formReveal: 0 }),
})

type Segment = [pose: ProgressChannels, timing: keyof Timing, name: string]

/** A whole pose: what a stage doesn't raise falls, wherever the story comes from. */
const pose = (raised: Targets): ProgressChannels => ({ ...AT_REST, chapter: 1, ...raised })

function segmentOf(stage: TargetLinkStage, confirmed: ConfirmedFlags): Segment | null {
  const local = { localGrow: 1, localGreen: Number(confirmed.paired) }
  const toRouter = { ...local, expansion: 1, routerGrow: 1 }
  switch (stage) {
    case "DETECTED":
      return [pose({}), "detect", "device-detected"]
    case "LOCAL_CONNECTING":
      return [pose({ localGrow: 1 }), "localGrow", "pairing"]
    case "LOCAL_OK":
      return [pose(local), "localReturn", "local-return"]
    case "NETWORK_SEARCHING":
      return [pose({ ...local, routerGrow: 1 }), "routerGrow", "network-search"]
    case "FORM_ALLOWED":
      return [pose({ ...local, expansion: 1, form: 1 }), "expand", "wifi-form"]
    case "ROUTER_CONNECTING":
      return [pose(toRouter), "c8RouterGrow", "router-route"]
    case "ROUTER_CONFIRMED": {
      const routerGreen = Number(confirmed.routerConnected)
      return [pose({ ...toRouter, routerGreen }), "c8RouterReturn", "router-confirmed"]
    }
    // The server stages have no single pose and go to routeToCloud. SEARCH, ERROR and CANCELLED
    // are dealt with in sync before this is called.
    default:
      return null
  }
}

interface TimelineOptions {
  draw: (view: SceneView, progress: ProgressChannels) => void
  onTransition: (name: string) => void
  clock: Clock
  timing?: Timing
}

/** Tells the story of each new view from wherever the last one has come to. */
export function createStageTimeline(options: TimelineOptions) {
  const { draw, onTransition, clock, timing = CLASSIC_TIMING } = options
  let view: SceneView | null = null
  let shownKey = ""
  let interrupted: InterruptedPhase | null = null
  let destroyed = false
  const render = () => {
    if (view) draw(view, motor.progress())
  }
  const motor = createProgressMotor(render, clock)
  const reached = (...names: (keyof ProgressChannels)[]) =>
    names.every((name) => motor.progress()[name] >= REACHED)

  function run(targets: Targets, durationMs: number, next: () => void) {
    // Remembered at the start, since another view may come before the motion ends, and this
    // segment must not carry on that view's story.
    const key = shownKey
    motor.animate(targets, durationMs, () => {
      if (!destroyed && key === shownKey && !view?.interruption) next()
    })
  }

  function clear(phase: InterruptedPhase, { confirmed }: SceneView) {
    // The order matters: confirmed links overwrite the zeros. A local failure in a paired view
    // leaves localGrow and localGreen at 1.
    motor.replace({ ...CLEARED[phase], ...confirmedLinks(confirmed) })
  }

  // Goes through links, route, answer and forms in turn, each passing over what has been reached
  // already. A view that comes in midway goes on from there: a confirmation that arrives after the
  // route leads straight to the answer.
  function routeToCloud({ confirmed, allowForms }: SceneView, isConfirmed: boolean) {
    const { paired, routerConnected, serverConfirmed } = confirmed
    const returns = { localGreen: Number(paired), routerGreen: Number(routerConnected) }
    const step = (targets: Targets, next: () => void) => run(targets, timing.serverReturn, next)

    function links() {
      const missing =
        (paired && !reached("localGreen")) || (routerConnected && !reached("routerGreen"))
      if (missing) step({ localGrow: 1, routerGrow: 1, ...returns }, route)
      else route()
    }
    function route() {
      // Without a confirmation the story stops after the route, and the answer waits for a later
      // view.
      const next = isConfirmed ? answer : () => {}
      if (reached("postLayout", "secureGrow", "serverReturn")) next()
      else step({ chapter: 1, postLayout: 1, secureGrow: 1, serverReturn: 1 }, next)
    }
    function answer() {
      // serverPause at 1 means that the hold has been seen, so "name" following "server" goes on
      // to the forms without a second one.
      if (serverConfirmed && reached("serverReturn", "serverPause")) return forms()
      step({ serverReturn: 1, serverGreen: Number(serverConfirmed) }, () =>
        run({ serverPause: 1 }, HOLD_MS, forms),
      )
    }
    function forms() {
      if (!allowForms) return onTransition("server-return")
      if (reached("postRetire", "formReveal")) return
      run({ postRetire: 1, formReveal: 1 }, timing.formReveal, () =>
        onTransition("configuration-forms"),
      )
    }
    links()
  }

  return {
    render,
    sync(next: SceneView, restart: boolean) {
      if (destroyed) return
      view = next
      const { stage, allowForms, phase, confirmed, interruption } = next
      const { paired, routerConnected, serverConfirmed } = confirmed
      motor.setReducedMotion(next.reducedMotion)
      if (restart) {
        shownKey = ""
        interrupted = null
        motor.replace(AT_REST)
      }
      // Holds just what changes the story. A step from name to area, new texts or a form error
      // leave it equal and cause a redraw instead of a second run. "added" has a place of its own
      // because its stage is SERVER_CONFIRMED, as it is for other phases.
      const key = JSON.stringify([
        stage,
        allowForms,
        phase === "added",
        [paired, routerConnected, serverConfirmed],
        interruption?.kind,
        interruption?.phase,
      ])
      if (key === shownKey) return render()
      shownKey = key
      motor.replace(lostConfirmations(confirmed))

      if (stage === "SEARCH") return motor.replace(AT_REST)
      if (interruption) {
        // An interruption of another phase first takes down what the former one had put up.
        if (interrupted && interrupted !== interruption.phase) clear(interrupted, next)
        interrupted = interruption.phase
        // Clearing comes before the pose, which then raises the failed link to full length. After
        // a cancel, or in identification, the cleared state stays.
        clear(interrupted, next)
        const shows = interruption.kind === "failure" && phase !== "identification"
        if (shows) motor.replace(FAILURE_POSES[interrupted])
        return
      }
      if (interrupted) clear(interrupted, next)
      interrupted = null

      render()
      // Nothing moves here: the empty targets serve as a wait before the end is told.
      if (phase === "added") return run({}, ADDED_MS, () => onTransition("added"))
      const segment = segmentOf(stage, confirmed)
      if (!segment) return routeToCloud(next, stage === "SERVER_CONFIRMED")
      const [targets, duration, name] = segment
      run(targets, timing[duration], () => onTransition(name))
    },
    destroy() {
      destroyed = true
      motor.cancel()
    },
  }
}
