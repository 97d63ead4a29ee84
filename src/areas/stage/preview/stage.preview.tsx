import { lazy, Suspense } from "react"
import type { DeviceView } from "@/live/views"
import { validateRoomSceneMeta } from "../model/roomSceneMeta"
import growRoomUrl from "./growRoom.glb?url"
import growRoomMeta from "./growRoom.json"
import tentUrl from "./tent.glb?url"
import tentMeta from "./tent.json"

const StageModelView = lazy(async () => ({
  default: (await import("../three/StageModelView")).StageModelView,
}))

const lit = { detected: true, values: { light_pct: 80 } } as DeviceView
const dark = { detected: true, values: { light_pct: 0 } } as DeviceView

function Room({ glbUrl, raw, view }: { glbUrl: string; raw: unknown; view: DeviceView }) {
  const check = validateRoomSceneMeta(raw, "preview")
  return (
    <div className="h-80">
      <Suspense fallback={null}>
        {check.ok && (
          <StageModelView
            glbUrl={glbUrl}
            meta={check.meta}
            fallback="No 3D here"
            viewsByUuid={new Map([["preview", view]])}
            motion
            onInteract={() => undefined}
          />
        )}
      </Suspense>
    </div>
  )
}

export const previews = {
  "Room with the lights on": <Room glbUrl={growRoomUrl} raw={growRoomMeta} view={lit} />,
  "Tent at night": <Room glbUrl={tentUrl} raw={tentMeta} view={dark} />,
  "Model that cannot be loaded": <Room glbUrl="/missing.glb" raw={tentMeta} view={lit} />,
}
