/*
 * Checks which faults in the catalogue's answer are read past and which make the whole read fail.
 */
import { expect, it } from "vitest"
import { readExtensions } from "./records"

it("reads past odd extensions, which would take the navigation down", () => {
  const crop = { slug: "crop", name: "Crop", tenant_status: "active" }
  // The slug and the name are readable, so this one stays, with its other members set to defaults.
  const odd = { slug: "odd", name: "Odd", tenant_status: {}, icon_url: 3, category: null }
  expect(
    readExtensions({ extensions: [null, "crop", { slug: "crop", name: {} }, odd, crop] }),
  ).toMatchObject([
    { slug: "odd", tenant_status: "unavailable", icon_url: null, category: "" },
    crop,
  ])
  // A missing list means no extensions, but a list in which nothing is readable throws.
  expect(readExtensions({})).toEqual([])
  for (const answer of [null, { extensions: "none" }, { extensions: [null] }]) {
    expect(() => readExtensions(answer)).toThrow()
  }
})
