export {
  createOwnedStore,
  type OwnedStatus,
  type OwnedStore,
  type OwnedStoreDeps,
  StoreOwnerError,
} from "./ownedStore"
