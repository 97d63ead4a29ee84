import { client } from "@/core/http"

/** Where the records lie that the service held before the organizer lived on the device. */
export interface LegacyOrganizerSource {
  fetch(): Promise<unknown>
}

export const legacyOrganizerSource: LegacyOrganizerSource = {
  fetch: async () => (await client.get<unknown>("/organizer/legacy/private")).data,
}
