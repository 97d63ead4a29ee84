import { z } from "zod"
import { ownerKeyOfUser, useAuthStore } from "@/core/session"
import { kvStorage } from "@/core/storage"
import type { Unconfirmed } from "./model/editTracking"

const entries = z.array(z.tuple([z.string(), z.union([z.number(), z.boolean(), z.string()])]))
const unconfirmed = z
  .object({ awaiting: entries, discarded: entries })
  .catch({ awaiting: [], discarded: [] })

/** Outlives the app: the controller can still take a value long after the next start. */
export function unconfirmedRecord(form: string) {
  const owner = ownerKeyOfUser(useAuthStore.getState().user) ?? ""
  const key = `${form}:unconfirmed:${encodeURIComponent(owner)}`
  const found: Unconfirmed = unconfirmed.parse(kvStorage.get(key))
  let kept = JSON.stringify(found)
  return {
    found,
    keep(now: Unconfirmed): void {
      const text = JSON.stringify(now)
      // Another window may have changed the record of a form that has nothing new to say.
      if (text === kept) return
      kept = text
      if (now.awaiting.length + now.discarded.length > 0) kvStorage.setRaw(key, text)
      else kvStorage.remove(key)
    },
  }
}
