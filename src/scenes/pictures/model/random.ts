const MODULUS = 2147483647

/** The same text gives the same picture on every visit. */
export function sceneSeedHash(text: string): number {
  let hash = 0
  for (let index = 0; index < text.length; index++) {
    hash = (hash * 31 + text.charCodeAt(index)) % 2 ** 32
  }
  return hash
}

export type SceneRandom = () => number

export function createSceneRandom(seed: number): SceneRandom {
  let state = seed
  return () => {
    // Ordinary numbers hold this product exactly; 32-bit operations would cut it.
    state = (state * 16807) % MODULUS
    return (state - 1) / (MODULUS - 1)
  }
}
