import { expect, it } from "vitest"
import type { ExtensionRecord, TenantStatus } from "@/extensions/catalogue"
import { categoriesOf, searchExtensions } from "./storeLists"

const extension = (
  name: string,
  category: string,
  tenant_status: TenantStatus = "inactive",
  description?: string,
) => ({ slug: name, name, category, tenant_status, description }) as ExtensionRecord

it("shows the largest category first, and in it what the tenant uses", () => {
  const groups = categoriesOf([
    extension("Graph", "automation"),
    extension("Room", "3d"),
    extension("Locked", "plants", "unavailable"),
    extension("Diary", "plants"),
    extension("Crop", "plants", "active"),
  ])
  expect(
    groups.map(({ category, extensions }) => [category, extensions.map((e) => e.name)]),
  ).toEqual([
    ["plants", ["Crop", "Diary", "Locked"]],
    ["automation", ["Graph"]],
    ["3d", ["Room"]],
  ])
})

it.each([
  ["c", []],
  ["CR", ["Crop"]],
  ["grow", ["Crop"]],
  ["undefined", []],
])("finds %j in names and descriptions", (query, found) => {
  const all = [extension("Crop", "plants", "active", "What you grow"), extension("Room", "3d")]
  expect(searchExtensions(all, query).map(({ name }) => name)).toEqual(found)
})
