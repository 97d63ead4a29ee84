/*
 * Loads a model by URL and owns it: the model is disposed when the URL changes or the component
 * unmounts, so users must not keep it longer.
 */
import { useEffect, useState } from "react"
import { type GLTF, GLTFLoader } from "three/addons/loaders/GLTFLoader.js"
import { logger } from "@/core/log"
import { disposeModel } from "./disposeModel"

type ModelState = { status: "loading" } | { status: "failed" } | { status: "ready"; gltf: GLTF }

export function useGltfModel(url: string): ModelState {
  const [loaded, setLoaded] = useState<{ url: string; state: ModelState } | null>(null)

  useEffect(() => {
    let isWanted = true
    let current: GLTF | undefined
    new GLTFLoader().loadAsync(url).then(
      (gltf) => {
        // The load can't be called back, so a model that arrives too late is freed here instead of
        // being stored.
        if (!isWanted) return disposeModel(gltf.scene)
        current = gltf
        setLoaded({ url, state: { status: "ready", gltf } })
      },
      (error) => {
        if (!isWanted) return
        logger.scoped("overview-v2").warn("no se pudo cargar la sala 3D; plano 2D", url, error)
        setLoaded({ url, state: { status: "failed" } })
      },
    )
    return () => {
      isWanted = false
      if (current) disposeModel(current.scene)
    }
  }, [url])

  // Right after a URL change the state still holds the previous model; comparing URLs reports
  // "loading" instead of handing that one out.
  return loaded?.url === url ? loaded.state : { status: "loading" }
}
