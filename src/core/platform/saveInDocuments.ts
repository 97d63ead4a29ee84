/**
 * Gives the name under which the text was saved. An earlier file stays: it may be the only copy of
 * another account, or of other sensors. A full phone leaves no torn one either.
 */
export async function saveInDocuments(text: string, fileName: string): Promise<string> {
  const { Directory, Encoding, Filesystem } = await import("@capacitor/filesystem")
  const directory = Directory.Documents
  const isTaken = (path: string) =>
    Filesystem.stat({ path, directory }).then(
      () => true,
      () => false,
    )
  const dot = fileName.lastIndexOf(".")
  let path = fileName
  for (let copy = 2; await isTaken(path); copy++) {
    path = `${fileName.slice(0, dot)} (${copy})${fileName.slice(dot)}`
  }
  try {
    const encoding = Encoding.UTF8
    await Filesystem.writeFile({ path, data: text, directory, encoding, recursive: true })
    return path
  } catch (error) {
    await Filesystem.deleteFile({ path, directory }).catch(() => undefined)
    throw error
  }
}
