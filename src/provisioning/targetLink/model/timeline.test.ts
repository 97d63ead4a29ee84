/*
 * Tests the scene's model by driving a timeline on a hand-made clock and by offering snapshots to
 * the validation and the input holder. story() joins a timeline with the studio timing to that
 * clock and keeps what the last draw was given. A test shows a view, lets time pass and then reads
 * the picture, the channels or the names told. The times passed have to fit STUDIO_TIMING, so a
 * changed duration there can break them.
 */
import { expect, it } from "vitest"
import { sceneInput } from "../testing"
import { createInputHolder } from "./inputHolder"
import type { ProgressChannels } from "./motor"
import { chooseStudioScene, type StudioPicture } from "./studioScene"
import { createStageTimeline, STUDIO_TIMING } from "./timeline"
import { acceptSnapshot } from "./validate"
import { sceneViewOf } from "./view"
import { isWifiFormShown } from "./wifiFormShown"

const cloud = { paired: true, routerConnected: true, serverConfirmed: true }

function story() {
  const frames: (() => void)[] = []
  const told: string[] = []
  let now = 0
  let progress = {} as ProgressChannels
  let picture: StudioPicture = "box"
  let hasWifiForm = false
  const timeline = createStageTimeline({
    draw: (view, channels) => {
      progress = channels
      hasWifiForm = isWifiFormShown(view, channels)
      // Feeds the last picture back in, which the one-way turn to "router" depends on.
      picture = chooseStudioScene(view, channels, picture)
    },
    onTransition: (name) => told.push(name),
    clock: { now: () => now, requestFrame: (frame) => frames.push(frame) },
    timing: STUDIO_TIMING,
  })
  return {
    told,
    progress: () => progress,
    picture: () => picture,
    hasWifiForm: () => hasWifiForm,
    show: (changes: Parameters<typeof sceneInput>[0], restart = false) =>
      timeline.sync(sceneViewOf(sceneInput({ reducedMotion: false, ...changes })), restart),
    pass(ms: number) {
      for (const end = now + ms; now < end; ) {
        now += 10
        // splice empties the queue before a frame runs, so a frame asked for meanwhile waits for
        // the next step of 10 ms.
        for (const frame of frames.splice(0)) frame()
      }
    },
  }
}

it("lets the forms appear once the cloud has answered, and keeps them between steps", () => {
  const { told, show, pass, progress, picture } = story()
  show({ phase: "server", confirmed: cloud }, true)
  // From rest the way takes three steps of 1170 ms, for the links, the route and the answer, and a
  // hold of 500 ms: 4010 together.
  pass(5000)
  expect(told).toEqual(["server-return"])
  show({ phase: "name", confirmed: cloud })
  // Revealing the forms takes 200 ms, the lower bound that STUDIO_TIMING puts in place of 144.
  pass(210)
  expect(told).toEqual(["server-return", "configuration-forms"])
  expect(picture()).toBe("personaliza")
  // Going from name to area leaves the timeline's key as it was, so nothing is told again.
  show({ phase: "area", confirmed: cloud })
  pass(100)
  expect(progress().formReveal).toBe(1)
  expect(told).toHaveLength(2)
})

it("shows the failed link at full length, and plays the stage again afterwards", () => {
  const { told, show, pass, progress } = story()
  show({ phase: "pairing" }, true)
  pass(300)
  const failure = { kind: "failure", phase: "local", message: "", canRetry: true } as const
  show({ phase: "pairing", interruption: failure })
  // Far longer than the segment's 1080 ms: its end must stay untold while the interruption lasts.
  pass(2000)
  expect(progress()).toMatchObject({ localGrow: 1, localGreen: 0 })
  expect(told).toEqual([])
  show({ phase: "pairing" })
  // The failure's full link is taken down at once, or the new attempt would have nothing left to
  // grow.
  expect(progress().localGrow).toBe(0)
  pass(1100)
  expect(told).toEqual(["pairing"])
})

it("shows the router from the Wi-Fi form on, and never goes back", () => {
  const { show, pass, picture } = story()
  show({ phase: "pairing", confirmed: { paired: true } }, true)
  show({ phase: "wifi", confirmed: { paired: true } })
  expect(picture()).toBe("velkor-ok")
  pass(1300)
  expect(picture()).toBe("router")
  // The restart puts the channels at rest; it is the remembered picture that keeps the router.
  show({ phase: "wifi", confirmed: { paired: true } }, true)
  expect(picture()).toBe("router")
})

it("brings the Wi-Fi form back after the way to the cloud, and then tells that way anew", () => {
  const { show, pass, progress, hasWifiForm } = story()
  show({ phase: "server", confirmed: { paired: true } }, true)
  pass(3000)
  const failure = { kind: "failure", phase: "server", message: "", canRetry: true } as const
  show({ phase: "server", confirmed: { paired: true }, interruption: failure })
  show({ phase: "pairing" })
  show({ phase: "wifi", confirmed: { paired: true } })
  expect(hasWifiForm()).toBe(false)
  pass(1300)
  expect(hasWifiForm()).toBe(true)
  show({ phase: "server", confirmed: { paired: true } })
  // The local link is already green, so the route starts at once, and 100 of its 1170 ms have gone
  // by.
  pass(100)
  expect(progress().postLayout).toBeLessThan(0.5)
  expect(hasWifiForm()).toBe(false)
})

const option = { id: "n", label: "Barn" }
it.each([
  ["the simplest one", {}, true],
  ["revision 0", { revision: 0 }, true],
  ["half a revision", { revision: 1.5 }, false],
  ["no device outside identification", { device: null }, false],
  ["another picture", { device: { id: "x", label: "", visual: "other" } }, false],
  ["an end that isn't confirmed", { phase: "added" }, false],
  ["a null presentation", { scene: null }, false],
  ["two networks of one id", { data: { networks: [option, option] } }, false],
])("accepts or refuses %s", (_, changes, valid) => {
  const accepted = acceptSnapshot(sceneInput(changes as Parameters<typeof sceneInput>[0]))
  expect(!("reason" in accepted)).toBe(valid)
})

it("takes newer inputs of its session, and no device that it has left", () => {
  const holder = createInputHolder(sceneInput())
  const other = { id: "d1", label: "Tent", visual: "velkor" } as const
  const offer = (changes: Parameters<typeof sceneInput>[0], reset = false) => {
    const answer = holder.offer(sceneInput(changes), reset)
    return answer.kind === "accepted" ? { restart: answer.restart } : "refused"
  }
  expect(offer({ revision: 1 })).toBe("refused")
  expect(offer({ revision: 2 })).toEqual({ restart: false })
  expect(offer({ revision: 3, device: other })).toEqual({ restart: true })
  // Without the change, sceneInput brings back the first device, which the session has left.
  expect(offer({ revision: 4 })).toBe("refused")
  expect(offer({ revision: 4, sessionId: "t" })).toBe("refused")
  // The reset lets the other session in, and then even revision 0 will do.
  expect(offer({ revision: 0, sessionId: "t" }, true)).toEqual({ restart: true })
})
