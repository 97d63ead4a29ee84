/*
 * Checks native reports with zod and gives null instead of throwing when a required field is
 * missing or mistyped; `name`, `warnings` and `areas` fall back to defaults instead.
 */
import { z } from "zod"

const pairing = z.object({
  session: z.string().min(1),
  sas: z.string().min(1),
  desktop: z.object({
    name: z.string().catch(""),
    warnings: z.array(z.string()).catch([]),
    /** "ok", or why the desktop can't take the areas. */
    areas: z.string().optional().catch(undefined),
  }),
})

export type Pairing = z.infer<typeof pairing>

export const readPairing = (report: unknown): Pairing | null =>
  pairing.safeParse(report).data ?? null

const sendProgress = z.object({ sent: z.number(), total: z.number() })

export const readSendProgress = (report: unknown) => sendProgress.safeParse(report).data ?? null
