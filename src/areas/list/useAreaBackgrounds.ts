import { useCallback, useState } from "react"
import { toast } from "sonner"
import { logger } from "@/core/log"
import { useTranslation } from "@/i18n"
import { removeAreaBackground, setAreaBackground } from "@/places/areaFiles"
import { roomBackgroundPath } from "@/places/database"
import { type AreasRepositories, announceAreasChange, getAreasRepositories } from "@/places/runtime"

/** Both writes answer whether they succeeded, after saying so where they didn't. */
export function useAreaBackgrounds(refresh: () => Promise<void>) {
  const { t } = useTranslation()
  const [isBusy, setIsBusy] = useState(false)

  const write = useCallback(
    async (
      roomId: string,
      work: (repos: AreasRepositories) => Promise<unknown>,
    ): Promise<boolean> => {
      setIsBusy(true)
      try {
        const repos = await getAreasRepositories()
        if (!repos) {
          toast.error(t("areas.write_blocked"))
          return false
        }
        await work(repos)
        announceAreasChange(roomBackgroundPath(roomId))
        await refresh()
        return true
      } catch (error) {
        logger.warn("[RoomsPage] background photo", error)
        toast.error(t("rooms.background_photo_upload_error"))
        return false
      } finally {
        setIsBusy(false)
      }
    },
    [refresh, t],
  )

  return {
    isBusy,
    setBackground: useCallback(
      (roomId: string, file: File) =>
        write(roomId, (repos) => setAreaBackground(repos, roomId, file)),
      [write],
    ),
    removeBackground: useCallback(
      (roomId: string) => write(roomId, (repos) => removeAreaBackground(repos, roomId)),
      [write],
    ),
  }
}
