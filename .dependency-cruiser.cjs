/**
 * Builds the import rules that dependency-cruiser checks over src and local-service. The layer
 * lists become one rule per folder, each forbidding imports from anything that is neither the
 * folder itself nor below it. Hand-written rules then cover entry files, screens, cycles and the
 * service. Position in a list is the rank, so reordering names changes what is allowed.
 */
const screens = "(Screen|Page|OverviewDashboard|ShopsGearTab)\\.tsx$"

// From the ground up. Who changes a floor can break only the floors above it; rooms on one floor
// don't know each other.
const floors = [
  ["i18n"],
  ["core"],
  ["assistant"],
  ["places"],
  ["live"],
  ["controller"],
  ["devices"],
  ["organizer"],
  ["areas"],
  ["lancopy", "history", "automation", "provisioning", "extensions", "scenes"],
  ["settings"],
  ["shell"],
]

/**
 * For "places" on level 3 the pathNot is ^src/(places|i18n|core|assistant)/, and any other target
 * under src is an error. Neighbours such as history and scenes are absent from each other's list,
 * so they can't import each other.
 */
const down = floors.flatMap((rooms, level) =>
  rooms.map((room) => ({
    name: `${room}-imports-down`,
    severity: "error",
    from: { path: `^src/${room}/` },
    to: {
      path: "^src/[^/]+",
      pathNot: `^src/(${[room, ...floors.slice(0, level).flat()].join("|")})/`,
    },
  })),
)

// Two houses are so large that their floors hold groups of features.
const groups = {
  organizer: ["data", "team", "items", "timeline", "page"],
  assistant: ["service", "context", "proposals", "onDevice", "conversation", "voice", "chat"],
}

/**
 * Same scheme with one group per level: "items" in organizer may import data, team and itself, but
 * not timeline or page. Controller joins here alone, so the feature pattern below still treats it
 * as an ungrouped house.
 */
const downInside = Object.entries({
  ...groups,
  controller: [
    "setpoint",
    "fields",
    "commands",
    "exits",
    "panel",
    "climate",
    "light",
    "exitSettings",
    "departure",
    "presets",
    "general",
    "dashboard",
  ],
}).flatMap(([house, names]) =>
  names.map((name, level) => ({
    name: `${house}-${name}-imports-down`,
    severity: "error",
    from: { path: `^src/${house}/${name}/` },
    to: {
      path: `^src/${house}/`,
      pathNot: `^src/${house}/(${names.slice(0, level + 1).join("|")})/`,
    },
  })),
)

const houses = Object.keys(groups).join("|")
/**
 * Captures the feature folder for $1: organizer/items/editor in a grouped house, places/map
 * elsewhere. The lookahead keeps a grouped house from also matching with two segments.
 */
const feature = `^src/((?:${houses})/[^/]+/[^/]+|(?!(?:${houses})/)[^/]+/[^/]+)/`

// The door rule exempts screens for everybody; the next rule takes that back for all but the
// shell, so the two belong together.
module.exports = {
  forbidden: [
    ...down,
    ...downInside,
    {
      name: "use-the-door",
      comment: "Other features import a feature's index.ts; only the router takes screens.",
      severity: "error",
      from: { path: feature },
      to: {
        path: feature,
        pathNot: ["^src/$1/", "/index\\.ts$", "/testing\\.ts$", "^src/i18n/locales/", screens],
      },
    },
    {
      name: "only-the-shell-takes-screens",
      severity: "error",
      from: { path: feature, pathNot: "^src/shell/" },
      to: { path: screens, pathNot: "^src/$1/" },
    },
    {
      name: "no-cycles",
      severity: "error",
      from: {},
      to: { circular: true, viaOnly: { dependencyTypesNot: ["dynamic-import", "type-only"] } },
    },
    {
      name: "the-service-stays-outside",
      severity: "error",
      from: { path: "^src/" },
      to: { path: "^(local-service|tests)/" },
    },
    {
      name: "the-service-goes-one-way",
      comment: "Type imports count too: no subsystem may need one that needs it.",
      severity: "error",
      from: { path: "^local-service/" },
      to: { circular: true },
    },
    {
      name: "the-service-ground-knows-no-subsystem",
      severity: "error",
      from: { path: "^local-service/[^/]+$", pathNot: "/(service|start)\\.ts$" },
      to: { path: "^local-service/[^/]+/" },
    },
    {
      name: "service-on-top",
      severity: "error",
      from: { path: "^local-service/", pathNot: "/(start|serve|[^/]+\\.test)\\.ts$" },
      to: { path: "^local-service/service\\.ts$" },
    },
  ],
  options: {
    doNotFollow: { path: "node_modules" },
    tsPreCompilationDeps: true,
    tsConfig: { fileName: "tsconfig.json" },
    enhancedResolveOptions: {
      exportsFields: ["exports"],
      conditionNames: ["import", "browser", "default"],
    },
  },
}
