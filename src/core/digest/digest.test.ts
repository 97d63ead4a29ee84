import { describe, expect, it } from "vitest"
import { canonicalJson, canonicalJsonStrict, sha256Hex } from "."

describe("digests", () => {
  it("writes equal values as one text", () => {
    const value = { b: 1, a: [true, null, "x/é\u007f\n"], B: { d: -0, c: 1.5e-7 } }
    const text = '{"B":{"c":1.5e-7,"d":0},"a":[true,null,"x/é\u007f\\n"],"b":1}'
    expect(canonicalJson(value)).toBe(text)
    expect(canonicalJsonStrict(value)).toBe(text)
  })

  it("drops what JSON can't hold, or refuses it", () => {
    const holes = [undefined, Number.NaN, () => 1, new Array(1)]
    expect(canonicalJson({ gone: undefined, stays: null, holes })).toBe(
      '{"holes":[null,null,null,[null]],"stays":null}',
    )
    for (const bad of [...holes, { gone: undefined }, Number.POSITIVE_INFINITY, 1n, new Date(0)]) {
      expect(() => canonicalJsonStrict(bad)).toThrow("CANONICAL_INVALID")
    }
  })

  it("digests a text as UTF-8", async () => {
    expect(await sha256Hex("")).toMatch(/^e3b0c44298fc1c14/)
    expect(await sha256Hex("é")).toBe(await sha256Hex(new Uint8Array([0xc3, 0xa9])))
  })
})
