const screens = "(Screen|Page|OverviewDashboard|ShopsGearTab)\\.tsx$"

module.exports = {
  forbidden: [
    {
      name: "use-the-door",
      comment: "Other features import a feature's index.ts; only the router takes screens.",
      severity: "error",
      from: { path: "^src/([^/]+/[^/]+)/" },
      to: {
        path: "^src/[^/]+/[^/]+/",
        pathNot: ["^src/$1/", "/index\\.ts$", "/testing\\.ts$", "^src/i18n/locales/", screens],
      },
    },
    {
      name: "only-the-router-takes-screens",
      severity: "error",
      from: { path: "^src/([^/]+/[^/]+)/", pathNot: "^src/core/shell/" },
      to: { path: screens, pathNot: "^src/$1/" },
    },
    {
      name: "core-stays-below",
      severity: "error",
      from: { path: "^src/core/", pathNot: "^src/core/shell/" },
      to: { path: "^src/(?!core/|i18n/)" },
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
