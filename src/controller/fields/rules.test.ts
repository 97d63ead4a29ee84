/*
 * Checks the cross-field rules on partial edits. Each case completes a patch with the form's other
 * values, parses the result with that domain's schema and compares the paths of the issues with
 * the expected one. A second test looks at the completion alone, to see that it adds no more than
 * the touched group.
 */
import { describe, expect, it } from "vitest"
import { CO2_DISPERSAL_PAIR } from "./model/co2"
import { FAN_ORDERED_PAIRS } from "./model/fan"
import { LIGHT_ORDERED_PAIRS } from "./model/light"
import { completeCo2Patch, fillKeyGroups } from "./model/rules"
import { co2PartialSchema, fanPartialSchema, lightPartialSchema } from "./schemas"

type Values = Record<string, unknown>
const domains = {
  co2: { schema: co2PartialSchema, complete: completeCo2Patch },
  fan: {
    schema: fanPartialSchema,
    // The ordered pairs double as key groups, so changing one bound brings the other along.
    complete: (patch: Values, form: Values) => fillKeyGroups(patch, form, FAN_ORDERED_PAIRS),
  },
  light: {
    schema: lightPartialSchema,
    complete: (patch: Values, form: Values) => fillKeyGroups(patch, form, LIGHT_ORDERED_PAIRS),
  },
}

/**
 * undefined in the last column means accepted. Ordering is strict: dim_from 30 against dim_to 30
 * is refused, and restart_low 26.5 over restart_high 26 passes. Pairs that are out of order in the
 * form don't matter until the patch touches them, as with light_on_h.
 */
const cases: [keyof typeof domains, patch: Values, form: Values, refusedAt: string | undefined][] =
  [
    ["co2", { co2_setpoint: 490 }, {}, "co2_setpoint"],
    ["co2", { co2_setpoint: 5000 }, {}, undefined],
    ["co2", { disperse_sec: 0 }, { disperse_min: 0 }, "disperse_min"],
    ["co2", { disperse_sec: 0 }, { disperse_min: 1 }, undefined],
    ["co2", { disperse_min: 0 }, { disperse_min: 5, disperse_sec: 1 }, undefined],
    ["co2", { co2_mode_enabled: true }, {}, "disperse_min"],
    ["co2", { co2_mode_enabled: true }, { disperse_min: undefined }, "disperse_min"],
    ["co2", { co2_mode_enabled: true }, { disperse_min: 0, disperse_sec: 1 }, undefined],
    ["co2", { co2_mode_enabled: false }, { disperse_min: 0, disperse_sec: 0 }, undefined],
    ["light", { dim_from: 30 }, { dim_to: 28 }, "dim_from"],
    ["light", { dim_from: 30, dim_to: 30 }, {}, "dim_from"],
    ["light", { restart_low: 26 }, { restart_high: 26 }, "restart_high"],
    ["light", { restart_low: 26.5 }, { restart_high: 26 }, undefined],
    ["light", { light_on_h: 3 }, { dim_from: 30, dim_to: 20 }, undefined],
    ["fan", { exh_min_day: 80 }, { exh_max_day: 80 }, "exh_min_day"],
    ["fan", { exh_max_night: 10 }, { exh_min_night: 20 }, "exh_min_night"],
    ["fan", { exh_max_night: 21 }, { exh_min_night: 20 }, undefined],
    ["fan", { neg_pressure_value: -51 }, {}, "neg_pressure_value"],
  ]

describe("rules across fields, on the completed values", () => {
  it.each(cases)("%s: %o over %o is refused at %s", (domain, patch, form, refusedAt) => {
    const { schema, complete } = domains[domain]
    const result = schema.safeParse(complete(patch, form))
    // An accepted patch has no error, so both sides are undefined. A refused one must give exactly
    // one issue, which for an ordered pair sits on its lower key.
    expect(result.error?.issues.map((issue) => issue.path[0])).toEqual(refusedAt && [refusedAt])
  })

  it("completes touched groups only", () => {
    const form = { disperse_min: 1, disperse_sec: 2, gas_flow: 17 }
    expect(completeCo2Patch({ co2_setpoint: 900 }, form)).toEqual({ co2_setpoint: 900 })
    expect(fillKeyGroups({ disperse_min: 5 }, form, [CO2_DISPERSAL_PAIR])).toEqual({
      disperse_min: 5,
      disperse_sec: 2,
    })
  })
})
