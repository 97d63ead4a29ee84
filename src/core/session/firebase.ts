import { initializeApp } from "firebase/app"
import {
  browserLocalPersistence,
  connectAuthEmulator,
  indexedDBLocalPersistence,
  initializeAuth,
} from "firebase/auth"
import { BUILD_CONFIG } from "@/core/config"

export {
  browserPopupRedirectResolver,
  createUserWithEmailAndPassword,
  EmailAuthProvider,
  GoogleAuthProvider,
  reauthenticateWithCredential,
  reauthenticateWithPopup,
  sendEmailVerification,
  signInWithCredential,
  signInWithEmailAndPassword,
  signInWithPopup,
  signOut,
  updateProfile,
} from "firebase/auth"

// Safari keeps a page that was left, with what it had begun in IndexedDB: every later page waits for
// that, and "Sign in" does nothing.
const persistence = navigator.vendor.startsWith("Apple")
  ? browserLocalPersistence
  : [indexedDBLocalPersistence, browserLocalPersistence]

function createAuth() {
  const app = initializeApp({
    apiKey: BUILD_CONFIG.FIREBASE_API_KEY,
    appId: BUILD_CONFIG.FIREBASE_APP_ID,
    authDomain: BUILD_CONFIG.FIREBASE_AUTH_DOMAIN,
    measurementId: BUILD_CONFIG.FIREBASE_MEASUREMENT_ID || undefined,
    messagingSenderId: BUILD_CONFIG.FIREBASE_MESSAGING_SENDER_ID,
    projectId: BUILD_CONFIG.FIREBASE_PROJECT_ID,
    storageBucket: BUILD_CONFIG.FIREBASE_STORAGE_BUCKET,
  })
  const instance = initializeAuth(app, { persistence })
  if (import.meta.env.MODE !== "production" && import.meta.env.VITE_FIREBASE_EMULATOR) {
    connectAuthEmulator(instance, window.location.origin, { disableWarnings: true })
  }
  return instance
}

export const auth = createAuth()
