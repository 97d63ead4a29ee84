/*
 * Frees the GPU resources of a model's meshes, namely geometries, materials and the textures held
 * directly as material properties, since three.js doesn't release them through garbage collection.
 */
import { type Material, Mesh, type Object3D, Texture } from "three"

export function materialsOf({ material }: { material: Material | Material[] }): Material[] {
  return Array.isArray(material) ? material : [material]
}

export function disposeModel(model: Object3D): void {
  model.traverse((object) => {
    if (!(object instanceof Mesh)) return
    object.geometry.dispose()
    for (const material of materialsOf(object)) {
      for (const value of Object.values(material)) if (value instanceof Texture) value.dispose()
      material.dispose()
    }
  })
}
