/*
 * Serves the sample modules as installable packages and lets a release be simulated. A count per
 * module, kept in the world, decides which version is the newest; the catalogue and the download
 * both go by it, so they agree. The control route raises that count, and a reset of the world
 * brings the first version back.
 */
import { Hono } from "hono"
import { remembered, type World } from "../../memory"
import { Refused } from "../../refused"
import { buildModule } from "./buildModule"
import { SAMPLE_MODULES, type SampleModule } from "./catalogue"

/** How many versions of each module have been released. */
const releasedOf = remembered(() => new Map<string, number>())

/**
 * Holds promises, not finished scripts, so requests that come during a build share it. It lies
 * outside the world and outlives a reset, as the key names both module and version.
 */
const built = new Map<string, Promise<string>>()

function scriptOf(slug: string, version: string): Promise<string> {
  const key = `${slug} ${version}`
  const script = built.get(key) ?? buildModule(slug, version)
  built.set(key, script)
  return script
}

/**
 * The count starts at 1 and the index at 0: two releases pick versions[1]. A module without an
 * entry counts as released once.
 */
function newestVersion(world: World, { slug, versions }: SampleModule): string {
  return versions[(releasedOf(world).get(slug) ?? 1) - 1] ?? versions[0]!
}

function moduleNamed(slug: string): SampleModule {
  const found = SAMPLE_MODULES.find((candidate) => candidate.slug === slug)
  if (!found) throw new Refused(404, `No module ${slug}`)
  return found
}

/** What the installers of phone and desktop download: the catalogue, and each module's files. */
export function modulePackages(world: World) {
  const routes = new Hono()
  routes.get("/module-packages", async (c) => {
    const modules = SAMPLE_MODULES.map(async (sample) => {
      // Takes the version list out of the answer, so that versions still to be released don't
      // show.
      const { versions: _, ...shown } = sample
      const moduleSemver = newestVersion(world, sample)
      // Counts UTF-16 units, which equals bytes for plain ASCII only; hence an estimate.
      const estimatedSizeBytes = (await scriptOf(sample.slug, moduleSemver)).length
      return { ...shown, channels: [{ channel: "stable", moduleSemver, estimatedSizeBytes }] }
    })
    return c.json({ modules: await Promise.all(modules) })
  })
  routes.get("/module-packages/:slug", async (c) => {
    const sample = moduleNamed(c.req.param("slug"))
    const moduleSemver = newestVersion(world, sample)
    const files = { "main.js": await scriptOf(sample.slug, moduleSemver) }
    return c.json({ moduleSemver, entryPoint: "main.js", files })
  })
  return routes
}

export function moduleControl(world: World) {
  const routes = new Hono()
  routes.post("/modules/:slug/release", (c) => {
    const { slug, versions } = moduleNamed(c.req.param("slug"))
    const released = releasedOf(world)
    // Stops at the last version: with two versions the count goes from 1 to 2 and stays there.
    released.set(slug, Math.min(versions.length, (released.get(slug) ?? 1) + 1))
    return c.json({})
  })
  return routes
}
