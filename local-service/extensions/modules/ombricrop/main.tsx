/*
 * Keeps a diary of sown crops, with an optional photo for each, in a database on the device.
 * initialize has to finish first: it stores the runtime that the components share and creates the
 * table. Crops reads the rows of the signed-in owner through a cached query, and sowing, adding a
 * photo and removing go through useChange, which has that query read again. Photos live as files
 * outside the database; a row holds just the path.
 */
import { useMutation, useQuery, useQueryClient } from "@tanstack/react-query"
import { type CSSProperties, useEffect, useState } from "react"
import type { CropHost, CropRuntime } from "../host"

interface Crop {
  id: string
  name: string
  sown_on: string
  photo: string | null
}

/**
 * Set once by initialize and read by the components below, so none of them may render before that.
 */
let runtime: CropRuntime

/**
 * The runtime is assigned before the migration is awaited. A later change of the table belongs in
 * a further entry with a higher version, since devices that have run version 1 already hold this
 * table.
 */
async function initialize(given: { runtime: CropRuntime }) {
  runtime = given.runtime
  await runtime.migrate(runtime.db, [
    {
      version: 1,
      // One database serves everybody who signs in on this device.
      up: (db) =>
        db.run(`CREATE TABLE crops (
          id TEXT PRIMARY KEY, owner TEXT NOT NULL, name TEXT NOT NULL,
          sown_on TEXT NOT NULL, photo TEXT
        )`),
    },
  ])
}

function Crops({ host }: { host: CropHost }) {
  const owner = host.identity.userRef ?? ""
  // The owner is part of the key as well as of the SQL: without it, a second person signing in
  // could be shown the first one's cached crops.
  const crops = useQuery({
    queryKey: ["ombricrop", owner],
    queryFn: () =>
      runtime.db.all<Crop>("SELECT * FROM crops WHERE owner = ? ORDER BY sown_on, name", [owner]),
  })
  const [name, setName] = useState("")
  // SQLite's date('now') gives text such as 2024-05-03, in UTC. Text in that form sorts by day,
  // which the query's ORDER BY relies on.
  const sow = useChange(owner, () =>
    runtime.db.run("INSERT INTO crops (id, owner, name, sown_on) VALUES (?, ?, ?, date('now'))", [
      crypto.randomUUID(),
      owner,
      name.trim(),
    ]),
  )

  return (
    <section style={page}>
      <h1 style={title}>My crops</h1>
      <form
        style={{ display: "flex", gap: 8 }}
        onSubmit={(event) => {
          event.preventDefault()
          // A name of nothing but spaces is ignored. The field is emptied on success only, so a
          // failed write leaves the text there for another try.
          if (name.trim()) sow.mutate(undefined, { onSuccess: () => setName("") })
        }}
      >
        <input
          aria-label="Name of the crop"
          placeholder="Basil"
          value={name}
          onChange={(event) => setName(event.target.value)}
          style={field}
        />
        <button type="submit" style={button}>
          Sow
        </button>
      </form>
      {(crops.isError || sow.isError) && <p role="alert">The diary couldn't be read or written.</p>}
      {crops.data?.length === 0 && <p>Nothing is growing yet.</p>}
      <ul style={{ display: "grid", gap: 12 }}>
        {crops.data?.map((crop) => (
          <CropRow key={crop.id} crop={crop} owner={owner} />
        ))}
      </ul>
    </section>
  )
}

function CropRow({ crop, owner }: { crop: Crop; owner: string }) {
  // The order matters: the new file is stored, the row is pointed at it, and the previous file
  // goes last. If the update fails, the row still names a photo that exists.
  const addPhoto = useChange(owner, async () => {
    const photo = await runtime.media.storePhoto(crop.id)
    // Without a photo the row stays as it is.
    if (!photo) return
    await runtime.db.run("UPDATE crops SET photo = ? WHERE id = ?", [photo.path, crop.id])
    if (crop.photo) await runtime.media.deleteFile(crop.photo)
  })
  // The row goes before its file, so a failed delete leaves the crop with its photo intact.
  const remove = useChange(owner, async () => {
    await runtime.db.run("DELETE FROM crops WHERE id = ?", [crop.id])
    if (crop.photo) await runtime.media.deleteFile(crop.photo)
  })
  return (
    <li style={row}>
      {crop.photo && <Photo path={crop.photo} name={crop.name} />}
      <span style={{ flex: 1, minWidth: 120 }}>
        {crop.name}
        <br />
        <small>sown {crop.sown_on}</small>
      </span>
      <button type="button" style={plainButton} onClick={() => addPhoto.mutate()}>
        Photo
      </button>
      <button type="button" style={plainButton} onClick={() => remove.mutate()}>
        Remove
      </button>
    </li>
  )
}

function Photo({ path, name }: { path: string; name: string }) {
  const [address, setAddress] = useState<string>()
  // The stored path isn't an address an img can be given directly, so it is resolved first, and
  // again when the path changes. If that fails, the address is unset and the alt text stands in.
  useEffect(() => {
    runtime.media.resolveSrc(path).then(setAddress, () => setAddress(undefined))
  }, [path])
  return <img src={address} alt={name} style={{ width: 64, height: 64, objectFit: "cover" }} />
}

/**
 * Shared by the writes of this module. With networkMode "always" they run offline too, where the
 * library would otherwise pause them. The query is invalidated after failures as well, because a
 * change of several steps may have been carried out in part.
 */
function useChange(owner: string, change: () => Promise<void>) {
  const cache = useQueryClient()
  return useMutation({
    mutationFn: change,
    networkMode: "always",
    onSettled: () => cache.invalidateQueries({ queryKey: ["ombricrop", owner] }),
  })
}

const title: CSSProperties = { fontSize: "1.375rem", fontWeight: 600 }
const page: CSSProperties = {
  display: "grid",
  gap: 20,
  maxWidth: 560,
  margin: "0 auto",
  padding: 24,
}
const field: CSSProperties = {
  flex: 1,
  minWidth: 0,
  minHeight: 44,
  padding: "0 12px",
  border: "1px solid var(--input)",
  borderRadius: "var(--radius)",
}
const plainButton: CSSProperties = {
  minHeight: 44,
  padding: "0 12px",
  border: "1px solid var(--border)",
  borderRadius: "var(--radius)",
}
const button: CSSProperties = {
  ...plainButton,
  background: "var(--primary)",
  color: "var(--primary-foreground)",
}
const row: CSSProperties = {
  display: "flex",
  flexWrap: "wrap",
  alignItems: "center",
  gap: 12,
  padding: 12,
  border: "1px solid var(--border)",
  borderRadius: "var(--radius)",
}

Object.assign(window, { OmbrixModule_ombricrop: { default: Crops, initialize } })
