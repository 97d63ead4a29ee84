import { useState } from "react"
import { Button, Card } from "@/core/ui"
import {
  reloadDuringLongWrite,
  runAreasLongWrite,
  runAreasSelfCheck,
  runSelfCheck,
  type SelfCheckDatabase,
} from "./areasSelfCheck"

const RUNS: { label: string; testId: string; run(db: SelfCheckDatabase): Promise<string> }[] = [
  {
    label: "self-check",
    testId: "areas-self-check",
    run: async (db) => (await runAreasSelfCheck(db)).join("\n"),
  },
  { label: "escritura-larga", testId: "areas-long-write", run: runAreasLongWrite },
  { label: "tx-reload", testId: "areas-tx-reload", run: reloadDuringLongWrite },
]

/** Tries the areas database of a real phone. */
export function AreasSelfCheckPanel() {
  const [isRunning, setRunning] = useState(false)
  const [output, setOutput] = useState("")

  async function start(run: (db: SelfCheckDatabase) => Promise<string>) {
    setRunning(true)
    setOutput(await runSelfCheck(run))
    setRunning(false)
  }

  return (
    <Card data-testid="areas-selfcheck-panel" className="flex flex-col gap-4 p-4 text-sm">
      <h2 className="font-semibold">areas-selfcheck</h2>
      <div className="flex flex-wrap gap-2">
        {RUNS.map(({ label, testId, run }) => (
          <Button
            key={testId}
            variant="outline"
            data-testid={testId}
            disabled={isRunning}
            onClick={() => start(run)}
          >
            {label}
          </Button>
        ))}
      </div>
      {output && (
        <pre data-testid="areas-selfcheck-out" className="text-xs break-words whitespace-pre-wrap">
          {output}
        </pre>
      )}
    </Card>
  )
}
