import {
  createContext,
  type Dispatch,
  type ReactNode,
  type RefObject,
  type SetStateAction,
  useContext,
  useMemo,
  useRef,
  useState,
} from "react"
import type { ControllerPreset } from "./api"
import type { PresetApplication } from "./model/delivery"

interface PresetsContextValue {
  preview: ControllerPreset | undefined
  setPreview: Dispatch<SetStateAction<ControllerPreset | undefined>>
  application: PresetApplication | undefined
  setApplication(application: PresetApplication | undefined): void
  busy: boolean
  setBusy(busy: boolean): void
  /** Refuses a second action even before the busy state is drawn. */
  locked: RefObject<boolean>
}

const PresetsContext = createContext<PresetsContextValue | null>(null)

function usePresetsState(): PresetsContextValue {
  const [preview, setPreview] = useState<ControllerPreset>()
  const [application, setApplication] = useState<PresetApplication>()
  const [busy, setBusy] = useState(false)
  const locked = useRef(false)
  return useMemo(
    () => ({ preview, setPreview, application, setApplication, busy, setBusy, locked }),
    [preview, application, busy],
  )
}

export function PresetsProvider({ children }: { children: ReactNode }) {
  return <PresetsContext.Provider value={usePresetsState()}>{children}</PresetsContext.Provider>
}

export function usePresetsContext(): PresetsContextValue {
  const own = usePresetsState()
  return useContext(PresetsContext) ?? own
}
