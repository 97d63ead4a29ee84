/*
 * Ties an imperatively mounted scene to React: one effect mounts and destroys it per session, the
 * other passes it new snapshots. The effects must keep this order, so that after a session change
 * the update reaches the new scene.
 */
import { useEffect, useEffectEvent, useRef } from "react"
import type { IntentEvent, TargetLinkSnapshot } from "./model/snapshot"
import { mountTargetLink, type TargetLinkHandle } from "./mount"

interface TargetLinkHostProps {
  snapshot: TargetLinkSnapshot
  onIntent: (event: IntentEvent) => void
}

export function TargetLinkHost({ snapshot, onIntent }: TargetLinkHostProps) {
  const container = useRef<HTMLDivElement>(null)
  const scene = useRef<TargetLinkHandle>(null)
  // Lets the mounted scene call the newest onIntent without being mounted again when that prop
  // changes.
  const forward = useEffectEvent(onIntent)
  const latest = useEffectEvent(() => snapshot)

  // biome-ignore lint/correctness/useExhaustiveDependencies: each session has a scene of its own.
  useEffect(() => {
    if (!container.current) return
    const mounted = mountTargetLink(container.current, latest(), (event) => {
      // Transition ends stop here; the owner hears of intents only.
      if (event.kind === "intent") forward(event)
    })
    scene.current = mounted
    return () => mounted.destroy()
  }, [snapshot.sessionId])

  useEffect(() => {
    scene.current?.update(snapshot)
  }, [snapshot])

  return <div ref={container} data-testid="targetlink-v3-runtime" className="min-h-0 flex-1" />
}
