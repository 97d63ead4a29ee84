import { useCallback, useMemo, useState } from "react"
import { AreaBoard, AssignDevicesPanel, PlanTile } from "@/areas/board"
import { CreateRoomDialog, deleteAreaGuarded } from "@/areas/dialogs"
import { RoomCanvas } from "@/areas/plan"
import { AreaSpatialTile } from "@/areas/spatial"
import { useBackButton, useCoverApp } from "@/core/platform"
import { CanvasErrorBoundary, ErrorBoundary } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { useLocalDevices } from "@/live/records"
import { getOpenOrganizer } from "@/organizer/data/runtime"
import { useLocalRooms } from "@/places/runtime"
import { LivePlans } from "./LivePlans"
import { MarketingTopBanner } from "./MarketingTopBanner"
import { RoomList } from "./RoomList"
import { RoomsHeader } from "./RoomsHeader"
import { isRoom3dEnabled } from "./room3d"
import { useAreaBackgrounds } from "./useAreaBackgrounds"
import { useCreateArea } from "./useCreateArea"
import { usePendingLayout } from "./usePendingLayout"
import { useSelectedRoomId } from "./useSelectedRoomId"
import { useSpatialEditing } from "./useSpatialEditing"

export function RoomsPage() {
  const { t } = useTranslation()
  const areas = useLocalRooms()
  const { rooms, unreadableCount, isLoading, isFailed } = areas
  const { refresh, createRoom, updateRoom, deleteRoom } = areas
  const isWholeListHidden = rooms.length === 0 && unreadableCount > 0
  const { devices, read: devicesRead, recargar } = useLocalDevices()
  const visibleRooms = useMemo(
    () => (isRoom3dEnabled ? rooms : rooms.filter((room) => room.mode !== "3d")),
    [rooms],
  )
  const { selectedRoom, setSelectedRoomId } = useSelectedRoomId(visibleRooms)
  const [searchQuery, setSearchQuery] = useState("")
  const [isEditingPlan, setIsEditingPlan] = useState(false)
  const creation = useCreateArea(async (request) => {
    await createRoom(request)
    // The search might hide what was just made.
    setSearchQuery("")
  })
  const backgrounds = useAreaBackgrounds(refresh)
  const { pending, updateLayout, saveWaiting, isSaving } = usePendingLayout(refresh)
  const openSpatialForRoom = useSpatialEditing({ rooms, devices, pending, onChange: updateLayout })

  const enterRoom = useCallback(
    (roomId: string) => {
      setIsEditingPlan(false)
      setSelectedRoomId(roomId)
    },
    [setSelectedRoomId],
  )
  const openPlan = () => {
    // Another window may have drawn on it since the list was read.
    void refresh()
    setIsEditingPlan(true)
  }
  const closePlan = () => {
    // The board shows the plan as it is stored, and so does an editor opened again.
    saveWaiting()
    setIsEditingPlan(false)
  }
  const deleteArea = useCallback(
    (roomId: string) => deleteAreaGuarded(roomId, { deleteRoom, getOrganizer: getOpenOrganizer }),
    [deleteRoom],
  )
  const hasPlan = selectedRoom !== null && !["3d", "simple"].includes(selectedRoom.mode)
  const isPlanOpen = isEditingPlan && hasPlan
  const closeBoard = () => {
    setIsEditingPlan(false)
    setSelectedRoomId(null)
  }
  useBackButton(selectedRoom !== null, isPlanOpen ? closePlan : closeBoard)
  useCoverApp(selectedRoom !== null)

  return (
    <>
      <div
        // The board and the plan cover it.
        inert={selectedRoom !== null}
        className="mx-auto flex max-w-7xl flex-col gap-4 p-4 pb-8"
      >
        <RoomsHeader
          onAddClick={creation.openDialog}
          searchQuery={searchQuery}
          onSearchChange={setSearchQuery}
          count={isLoading || isFailed || isWholeListHidden ? null : visibleRooms.length}
        />
        <ErrorBoundary>
          <LivePlans>
            <RoomList
              banner={<MarketingTopBanner />}
              rooms={visibleRooms}
              devices={devicesRead}
              unreadableCount={unreadableCount}
              isLoading={isLoading}
              isError={isFailed}
              onRetry={areas.retry}
              searchQuery={searchQuery}
              onCreate={creation.openDialog}
              onUpdate={updateRoom}
              onDelete={deleteArea}
              onEnterRoom={enterRoom}
              onSetBackgroundImage={backgrounds.setBackground}
              onRemoveBackgroundImage={backgrounds.removeBackground}
              isUpdatingBackgroundImage={backgrounds.isBusy}
            />
          </LivePlans>
        </ErrorBoundary>
      </div>
      {selectedRoom && !isPlanOpen && (
        <AreaBoard
          key={selectedRoom.room_id}
          room={selectedRoom}
          devices={devicesRead}
          onBack={closeBoard}
          onDevicesChanged={recargar}
          viewer={
            hasPlan
              ? (views) => (
                  <PlanTile
                    room={selectedRoom}
                    views={views}
                    devices={devices}
                    onEditPlan={openPlan}
                  />
                )
              : selectedRoom.mode === "3d"
                ? (views) => (
                    <AreaSpatialTile
                      room={selectedRoom}
                      devices={devices}
                      views={views}
                      onOpenSpatial={openSpatialForRoom}
                    />
                  )
                : undefined
          }
        />
      )}
      {selectedRoom && isPlanOpen && (
        <div className="z-drawer fixed inset-0 bg-background">
          <CanvasErrorBoundary
            name="RoomCanvas"
            testId="room-canvas-error"
            errorMessage={t("rooms.canvas_error_message")}
            backLabel={t("rooms.canvas_back", "Atrás")}
            onBack={closePlan}
          >
            <RoomCanvas
              key={selectedRoom.room_id}
              room={selectedRoom}
              devices={devices}
              onUpdateLayout={updateLayout}
              onBack={closePlan}
              onSetBackgroundImage={backgrounds.setBackground}
              isLayoutSaving={isSaving}
              assignSlot={
                <AssignDevicesPanel
                  roomId={selectedRoom.room_id}
                  devices={devicesRead}
                  onChanged={recargar}
                />
              }
            />
          </CanvasErrorBoundary>
        </div>
      )}
      <CreateRoomDialog {...creation.dialog} isRoom3dEnabled={isRoom3dEnabled} />
    </>
  )
}
