import { z } from "zod"

// The checksum is what the phone verifies a bundle by: without it, foreign code could run.
const updateManifest = z.object({
  version: z.string().min(1),
  url: z.string().min(1),
  checksum: z.string().min(1),
  releaseDate: z.string().catch(""),
  rollback: z.boolean().catch(false),
  minAppVersion: z.string().nullish(),
  signature: z.string().nullish(),
})

export type UpdateManifest = z.infer<typeof updateManifest>

export function readManifest(data: unknown): UpdateManifest {
  const read = updateManifest.safeParse(data)
  if (read.success) return read.data
  const members = read.error.issues.map(({ path }) => path.join(".") || "content").join(", ")
  throw new Error(`update manifest refused: invalid ${members}`)
}
