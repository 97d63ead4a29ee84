import { UpdateProgress } from "./UpdateProgressToast"

// The frame keeps the notices, which float over the whole page, in their place.
const framed = (progress: number) => (
  <div className="relative h-44 transform-gpu">
    <UpdateProgress progress={progress} />
  </div>
)

export const previews = { Downloading: framed(0.42), Applying: framed(1) }
