import { Card, EmptyState } from "@/core/ui"
import { type Read, ReadView } from "."

const retry = () => {}
const READS: Record<string, Read<string[]>> = {
  Unknown: { kind: "unknown" },
  None: { kind: "none" },
  Known: { kind: "known", data: ["Water the tent"], outdated: false, retry },
  Outdated: { kind: "known", data: ["Water the tent"], outdated: true, retry },
  Failed: { kind: "failed", error: new Error("503"), retry },
}

export const previews = Object.fromEntries(
  Object.entries(READS).map(([name, read]) => [
    name,
    <Card key={name}>
      <ReadView
        read={read}
        empty={<EmptyState title="No tasks yet" />}
        failure="The tasks couldn't be read"
      >
        {(tasks) => <p className="p-6">{tasks.join()}</p>}
      </ReadView>
      <ReadView read={read} empty={<p>No tasks yet</p>} inline>
        {(tasks) => <p>{tasks.join()}</p>}
      </ReadView>
    </Card>,
  ]),
)
