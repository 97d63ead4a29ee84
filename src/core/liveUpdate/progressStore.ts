import { create } from "zustand"

interface UpdateProgress {
  /** From 0 to 1 while a bundle is downloaded. */
  progress: number | null
  setProgress(progress: number): void
  reset(): void
}

export const useUpdateProgressStore = create<UpdateProgress>((set) => ({
  progress: null,
  setProgress: (progress) => set({ progress }),
  reset: () => set({ progress: null }),
}))
