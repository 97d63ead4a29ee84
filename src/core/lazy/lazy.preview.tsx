import { Card } from "@/core/ui"
import { lazyPart } from "."

let tries = 0
const later = () => new Promise((resolve) => setTimeout(resolve, 1500))

const ArrivesAtSecondTry = lazyPart(async () => {
  await later()
  tries += 1
  if (tries === 1) throw new Error("This preview fails once")
  return () => <p className="p-6">Here it is.</p>
})

const NeverArrives = lazyPart(() => new Promise<() => null>(() => {}))

export const previews = {
  "A part that arrives at the second try": (
    <Card>
      <ArrivesAtSecondTry />
    </Card>
  ),
  "A part on its way": (
    <Card>
      <NeverArrives />
    </Card>
  ),
}
