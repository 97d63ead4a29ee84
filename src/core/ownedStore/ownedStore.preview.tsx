import { useState } from "react"
import { Button } from "@/core/ui"
import { createOwnedStore } from "."

let owner: { user: string } | null = { user: "Ana" }
const notes = createOwnedStore({
  name: "preview",
  available: () => true,
  owner: () => owner,
  open: async ({ user }) => `the notes of ${user}`,
  close: async () => {},
})

function Example() {
  const { kind } = notes.status((store) => store.status)
  const [answer, setAnswer] = useState("")
  const signIn = async (user: string | null) => {
    owner = user ? { user } : null
    await notes.open()
    setAnswer(await notes.use(async (store) => store).catch(String))
  }
  return (
    <div className="space-y-3">
      <div className="flex flex-wrap gap-2">
        <Button onClick={() => signIn("Ana")}>Ana</Button>
        <Button onClick={() => signIn("Ben")}>Ben</Button>
        <Button onClick={() => signIn(null)}>Nobody</Button>
      </div>
      <p>
        {kind}: {answer}
      </p>
    </div>
  )
}

export const previews = { "A store of who is signed in": <Example /> }
