import { useEffect, useRef, useState } from "react"
import { useStore } from "zustand"
import type { TurnOptions } from "./options"
import { createTurnOrchestrator, type TurnOrchestrator } from "./orchestrator"
import type { TurnSnapshot } from "./snapshot"

/** One orchestrator for as long as the calling screen is mounted; it always reads the latest options. */
export function useTurnOrchestrator(options: TurnOptions): {
  turn: TurnOrchestrator
  snapshot: TurnSnapshot
} {
  const latest = useRef(options)
  latest.current = options
  const [turn] = useState(() => createTurnOrchestrator(() => latest.current))
  // biome-ignore lint/correctness/useExhaustiveDependencies: another identity starts from nothing.
  useEffect(() => turn.reset, [turn, options.identityKey])
  return { turn, snapshot: useStore(turn.store) }
}
