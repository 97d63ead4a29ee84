import type { Account, Preferences, User } from "./people"

const GREEN_ROOM = "7d0c1f5e-52a4-4f0b-9a6e-1d2f6b8c0a01"
const NORTH_BARN = "7d0c1f5e-52a4-4f0b-9a6e-1d2f6b8c0a02"

export const PASSWORD = "grow-lights-on"

type Person = Omit<User, "uid"> & { preferences?: Preferences }

/** Everybody signs in with the same password. */
export const PEOPLE: Person[] = [
  {
    id: "2b9f6f0a-3c1d-4f6e-8b7a-000000000001",
    tenant_id: GREEN_ROOM,
    email: "grower@caldrimo.test",
    name: "Robin Fields",
    role: "admin",
  },
  {
    id: "2b9f6f0a-3c1d-4f6e-8b7a-000000000002",
    tenant_id: GREEN_ROOM,
    email: "helper@caldrimo.test",
    name: "Noa Rivera",
    role: "member",
    preferences: { language: "es", theme: "dark" },
  },
  {
    id: "2b9f6f0a-3c1d-4f6e-8b7a-000000000003",
    tenant_id: NORTH_BARN,
    email: "neighbour@caldrimo.test",
    name: "Ada Conti",
    role: "admin",
    preferences: { language: "it", theme: "light" },
  },
]

/** Has an account, but the service meets this person for the first time at sign-in. */
export const NEWCOMER: Pick<Account, "email" | "displayName"> = {
  email: "newcomer@caldrimo.test",
  displayName: "Sam Newcomer",
}

export const NOTIFICATIONS = [
  {
    hoursAgo: 2,
    level: "warning",
    event_type: "alarm",
    title: "Humidity high in Flower tent",
    body: "The relative humidity stayed above 70 % for ten minutes.",
    read: false,
  },
  {
    hoursAgo: 26,
    level: "info",
    event_type: "firmware",
    title: "Firmware update available",
    body: "Version 2.4.1 of the controller firmware can be installed.",
    read: false,
  },
  {
    hoursAgo: 75,
    level: "info",
    event_type: "welcome",
    title: "Welcome to Caldrimo",
    body: "Your controllers report here as soon as they are online.",
    read: true,
  },
] as const
