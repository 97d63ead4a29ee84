export function readSilhouetteColor(): string {
  const chosen =
    typeof document === "undefined"
      ? ""
      : getComputedStyle(document.documentElement).getPropertyValue("--silhouette-color").trim()
  return chosen || "rgba(60, 55, 70, 0.7)"
}
