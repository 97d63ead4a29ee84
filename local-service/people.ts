import { GREEN_ROOM, NORTH_BARN } from "./ids"
import { remembered, type World } from "./memory"

export interface User {
  id: string
  tenant_id: string
  /** The sign-in that belongs to this user. */
  uid: string
  email: string
  name: string
  role: "admin" | "user"
}

export const PEOPLE: User[] = [
  {
    id: "2b9f6f0a-3c1d-4f6e-8b7a-000000000001",
    tenant_id: GREEN_ROOM,
    uid: "local-uid-1",
    email: "grower@caldrimo.test",
    name: "Robin Fields",
    role: "admin",
  },
  {
    id: "2b9f6f0a-3c1d-4f6e-8b7a-000000000002",
    tenant_id: GREEN_ROOM,
    uid: "local-uid-2",
    email: "helper@caldrimo.test",
    name: "Noa Rivera",
    role: "user",
  },
  {
    id: "2b9f6f0a-3c1d-4f6e-8b7a-000000000003",
    tenant_id: NORTH_BARN,
    uid: "local-uid-3",
    email: "neighbour@caldrimo.test",
    name: "Ada Conti",
    role: "admin",
  },
]

export const usersOf = remembered(() => structuredClone(PEOPLE))

/** Test steering names a user by e-mail address; without one, everybody is meant. */
export const usersNamed = (world: World, email?: string) =>
  usersOf(world).filter((user) => !email || user.email === email)

/** Like `remembered`, apart for each user: `const inboxOf = rememberedForUser(() => [])`. */
export function rememberedForUser<Data>(seed: (user: User) => Data) {
  const all = remembered(() => new Map<string, Data>())
  return (world: World, user: User): Data => {
    const known = all(world)
    if (!known.has(user.id)) known.set(user.id, seed(user))
    return known.get(user.id) as Data
  }
}
