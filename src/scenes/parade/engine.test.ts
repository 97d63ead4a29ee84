/*
 * Runs the engine without a canvas, on fixed stages and with a given source of randomness. The
 * tests place figures by writing `x` directly and then call `update`, which makes the engine react
 * to the new place. A constant random source makes each choice repeatable, and the seeded one
 * allows a long run with firm bounds.
 */
import { expect, it } from "vitest"
import { createSceneRandom } from "@/scenes/pictures"
import { ParadeEngine } from "./engine"
import { PARADE_FIGURES } from "./figures"
import { type AdImpression, RotatingAdProvider } from "./model/ads"
import { PARADE_PALETTE } from "./model/colors"

const STAGE = { ground: { left: 200, right: 800 }, sky: { left: 0, right: 1000 } }

function engineWith(random: () => number, onAdImpression?: (impression: AdImpression) => void) {
  return new ParadeEngine({
    stageOf: (layer) => STAGE[layer],
    spawn: { intervalRange: [25, 50], maxEntities: 3, initialDelay: 2 },
    palette: PARADE_PALETTE,
    adProvider: new RotatingAdProvider(),
    onAdImpression,
    random,
  })
}

it("lets a figure in now and then, at most three at a time and one in the sky", () => {
  const engine = engineWith(createSceneRandom(11))
  const seen = new Set<number>()
  let [first, most, mostInSky] = [0, 0, 0]
  // An hour of parade in steps of 0.1 s, the longest step that the engine takes without cutting
  // it.
  for (let time = 0; time < 3600; time += 0.1) {
    engine.update(0.1)
    for (const { id } of engine.entities) seen.add(id)
    first ||= engine.entities.length > 0 ? time : 0
    most = Math.max(most, engine.entities.length)
    const inSky = engine.entities.filter(({ layer }) => layer === "sky").length
    mostInSky = Math.max(mostInSky, inSky)
  }
  // The initial delay of 2 and an interval of 25 to 50 put the first figure between 27 and 52
  // seconds; 0.2 allows for the step size.
  expect(first).toBeGreaterThanOrEqual(27 - 0.2)
  expect(first).toBeLessThanOrEqual(52)
  expect(most).toBe(3)
  expect(mostInSky).toBe(1)
  expect(seen.size, "they also leave").toBeGreaterThan(20)
})

it("ends a gag for those who stay when one of its figures leaves", () => {
  // Never above any chance: the first gag of the list starts at once.
  const engine = engineWith(() => 0)
  const [stays, leaves] = [0, 1].map((place) => {
    const entity = engine.enter(PARADE_FIGURES.get("man")!)
    // Figures enter outside the stage, so both are moved inside it, 40 pixels apart, to be near
    // enough for a gag.
    entity.x = 500 + 40 * place
    return entity
  })
  engine.update(0.1)
  expect([stays!.brain.locked, stays!.armOverride]).toEqual([true, "armsUp"])
  // Far beyond the right edge at 800: the next update finds this figure gone and drops it from the
  // list.
  leaves!.x = 2000
  engine.update(0.1)
  expect(engine.entities).toEqual([stays])
  for (let time = 0; time < 1.5; time += 0.1) engine.update(0.1)
  expect(stays!.brain.locked).toBe(false)
  expect(stays!.brain.cooldowns.get("highFive")).toBeGreaterThan(0)
})

it("counts a name once, when it has been through the middle", () => {
  const impressions: AdImpression[] = []
  const engine = engineWith(
    () => 0.9,
    (impression) => impressions.push(impression),
  )
  const van = engine.enter(PARADE_FIGURES.get("van")!)
  // Edge, middle, edge and middle again, then off the stage. The second visit to the middle must
  // not count as a second impression.
  for (const x of [210, 500, 210, 500, 2000]) {
    van.x = x
    // Such a short step hardly moves the van from the place just set.
    engine.update(0.01)
  }
  expect(engine.entities).toEqual([])
  expect(impressions).toMatchObject([{ figureId: "van", adConfig: { text: "LeafLoom" } }])
})
