const RETRY = "Pulsa Reintentar o «Empezar de nuevo»."

/** Codes of the flow and of the phone's plugins, with what the user reads. */
const MESSAGES: [codes: string, text: string][] = [
  [
    "WIFI_LOCATION_PERMISSION_REQUIRED",
    "La app necesita el permiso de ubicación para conectar con el equipo. Pulsa Reintentar y elige «Mientras se usa la app».",
  ],
  [
    "WIFI_PERMISSION_REQUIRED",
    "La app necesita permiso para usar el Wi-Fi y conectar con el equipo. Pulsa Reintentar y acéptalo.",
  ],
  [
    "WIFI_SETTINGS_REQUIRED WIFI_SETTINGS_UNAVAILABLE",
    "Activa el Wi-Fi del móvil y pulsa Reintentar.",
  ],
  [
    "WIFI_NETWORK_UNAVAILABLE WIFI_SELECTED_NOT_FOUND",
    "No se pudo conectar con la red del equipo. Acércate al equipo y acepta la conexión si el móvil la pide. Si ya estaba dado de alta, pulsa «Reset Wi-Fi» en su display y vuelve a intentarlo.",
  ],
  [
    "WIFI_NETWORK_REQUEST_FAILED WIFI_NETWORK_SPECIFIER_UNAVAILABLE",
    "El móvil no pudo pedir la conexión con la red del equipo. Pulsa Reintentar; si se repite, apaga y enciende el Wi-Fi del móvil.",
  ],
  [
    "WIFI_NETWORK_SPECIFIER_SECURITY_ERROR",
    "Android no dejó a la app conectarse a la red del equipo. Revisa los permisos de Wi-Fi y ubicación de la app y pulsa Reintentar.",
  ],
  [
    "WIFI_BIND_FAILED",
    "El móvil se conectó a la red del equipo pero no pudo usarla. Pulsa Reintentar.",
  ],
  [
    "WIFI_OBSERVATION_FAILED",
    "El móvil no pudo comprobar su conexión con el equipo. Pulsa Reintentar.",
  ],
  ["WIFI_REQUEST_CANCELLED", "Se canceló la conexión con la red del equipo. Pulsa Reintentar."],
  [
    "WIFI_NETWORK_LOST WIFI_BOUND_REQUIRED",
    "El móvil se desconectó de la red del equipo. Acércate al equipo y pulsa Reintentar.",
  ],
  ["WIFI_RELEASE_REQUIRED", `El móvil no pudo volver a su Wi-Fi normal. ${RETRY}`],
  ["WIFI_PASSWORD_INVALID", "La contraseña del Wi-Fi debe tener entre 8 y 63 caracteres."],
  [
    "WIFI_CONFIGURED_UNCLAIMED",
    "El equipo ya tiene una Wi-Fi guardada pero no terminó el alta. Pulsa Reintentar.",
  ],
  ["AUTH_FAILED", "La contraseña del Wi-Fi no es correcta. Escríbela de nuevo."],
  [
    "TIMEOUT",
    "El equipo no llegó al router. Revisa la contraseña y que el router esté cerca y encendido.",
  ],
  [
    "RECOVERY_REQUIRED",
    "El equipo necesita recuperar su configuración. Pulsa «Reset Wi-Fi» en su display y empieza de nuevo.",
  ],
  [
    "SECURITY2_FAILED V3_INFO_MISMATCH",
    "El equipo que responde no es el del QR. Acércate al equipo correcto y pulsa Reintentar.",
  ],
  [
    "SECURITY2_SESSION_REQUIRED SESSION_INVALID",
    `Se perdió la conexión segura con el equipo. ${RETRY}`,
  ],
  [
    "V3_INFO_INVALID V3_LOCAL_REQUEST_FAILED V3_STATUS_INVALID V3_STATUS_ATTEMPT_MISMATCH V3_APPLY_ACK_INVALID UNKNOWN_REQUEST",
    `El equipo no respondió como se esperaba. ${RETRY}`,
  ],
  ["V3_SCAN_INVALID", "El equipo no pudo buscar las redes Wi-Fi. Pulsa Reintentar."],
  ["V3_LOCAL_TIMEOUT", `El equipo tardó demasiado en responder. ${RETRY}`],
  ["V3_APPLY_INVALID", "Elige una red de la lista y escribe su contraseña."],
  ["V3_APPLY_TOO_LARGE", "El nombre de la red o la contraseña son demasiado largos."],
  [
    "V3_APPLY_BUSY",
    "El equipo está terminando un intento anterior. Espera unos segundos y pulsa Reintentar.",
  ],
  [
    "V3_APPLY_REJECTED",
    "El equipo no aceptó la red. Pulsa Reintentar para conectar de nuevo con él.",
  ],
  ["LOCAL_SESSION_REQUIRED", `Se perdió la conexión con el equipo. ${RETRY}`],
  ["IDENTIFICATION_REQUIRED", "Escanea primero el QR del equipo."],
  ["IDENTIFICATION_RETIRED", "Este QR ya se usó en este intento. Escanéalo de nuevo."],
  ["QR_CANCELLED", "Se canceló la lectura del QR."],
  ["CODE_ENTRY_CANCELLED", "Se canceló la entrada del código."],
  ["LABEL_INVALID", "La etiqueta no es de un equipo Caldrimo válido."],
  [
    "CONFIG_UNAVAILABLE CLAIM_ENV_MISMATCH CLAIM_DESTINATION_INVALID",
    "Este equipo es de otro entorno y no se puede dar de alta con esta app.",
  ],
  ["PLATFORM_UNSUPPORTED", "Esta función solo está disponible en la app del móvil."],
  [
    "V3_ATTEMPT_PENDING V3_ATTEMPT_REQUIRED CLAIM_ATTEMPT_MISMATCH CLAIM_CLOSE_REQUIRED CLAIM_NOT_TERMINAL",
    "Hay un alta anterior guardada en este móvil. Pulsa «Empezar de nuevo».",
  ],
  ["V3_ATTEMPT_DEVICE_MISMATCH", "El alta guardada es de otro equipo. Pulsa «Empezar de nuevo»."],
  [
    "V3_ATTEMPT_PERSIST_FAILED V3_ATTEMPT_STORE_INVALID V3_ATTEMPT_STORE_TRUNCATED V3_ATTEMPT_STORE_UNAVAILABLE",
    "El móvil no pudo guardar el alta. Pulsa «Empezar de nuevo».",
  ],
  [
    "V3_ATTEMPT_CLOSE_FAILED",
    "No se pudo descartar el alta guardada. Vuelve a pulsar «Empezar de nuevo».",
  ],
  [
    "CLAIM_ACCOUNT_REQUIRED CLAIM_AUTH_REQUIRED CLAIM_AUTH_EXPIRED",
    "Tu sesión caducó. Vuelve a iniciar sesión y empieza de nuevo.",
  ],
  [
    "CLAIM_ACCOUNT_CHANGED CLAIM_ACCOUNT_MISMATCH",
    "La cuenta cambió durante el alta. Pulsa «Empezar de nuevo».",
  ],
  ["CLAIM_ALREADY_OWNED", "Este equipo ya quedó dado de alta en tu cuenta."],
  ["CLAIM_CONFLICT OWNERSHIP_REJECTED", "Este equipo ya está dado de alta en otra cuenta."],
  ["CLAIM_EXPIRED", "El alta caducó (dura 15 minutos). Pulsa «Empezar de nuevo»."],
  [
    "CLAIM_DEVICE_MISMATCH",
    "El servidor registró otro equipo distinto del QR. Pulsa «Empezar de nuevo».",
  ],
  [
    "CLAIM_DEVICE_NOT_FOUND",
    "El servidor no encuentra el equipo registrado. Pulsa «Empezar de nuevo».",
  ],
  [
    "CLAIM_NOT_CREATED CLAIM_NETWORK CLAIM_TIMEOUT CLAIM_REQUEST_FAILED CLAIM_RESPONSE_INVALID CLAIM_STATUS_INVALID CLAIM_STATUS_REQUEST_FAILED CLAIM_STATUS_TIMEOUT CLAIM_STATUS_UNAVAILABLE CLAIM_CANCEL_FAILED CLAIM_CANCEL_INVALID OWNERSHIP_UNAVAILABLE OWNERSHIP_RESPONSE_INVALID",
    `No hay conexión con el servidor. Comprueba Internet. ${RETRY}`,
  ],
  [
    "CLAIM_IN_PROGRESS CLAIM_STATUS_IN_PROGRESS CLAIM_CANCEL_IN_PROGRESS",
    "El alta sigue en curso. Espera unos segundos.",
  ],
  ["CLAIM_STATUS_NOT_FOUND", "El servidor no encuentra este alta. Pulsa «Empezar de nuevo»."],
  ["CLAIM_CANCELLED V3_CANCELLED", "El alta se canceló."],
  ["CLAIM_WITHDRAWN", "Esta alta se anuló. Pulsa «Empezar de nuevo»."],
  ["CLAIM_GONE", "Esta alta ya no es válida: caducó o se anuló. Pulsa «Empezar de nuevo»."],
  ["CLAIM_CANCEL_NOT_FOUND", "El servidor no encuentra esta alta. Pulsa «Empezar de nuevo»."],
  [
    "OWNERSHIP_RATE_LIMITED",
    "Demasiados intentos seguidos. Espera un minuto y vuelve a intentarlo.",
  ],
  [
    "DEVICE_NOT_ONLINE",
    "El equipo todavía no está en línea. Espera a que se conecte e inténtalo de nuevo.",
  ],
  ["DEVICE_NAME_INVALID", "Escribe un nombre de 1 a 32 caracteres."],
  ["DEVICE_NAME_NOT_CONFIRMED", `No se pudo guardar el nombre. ${RETRY}`],
  ["AREA_NOT_FOUND", "Esa zona ya no existe. Elige otra."],
  ["AREA_ASSIGNMENT_NOT_CONFIRMED", "No se pudo guardar la zona. Vuelve a intentarlo."],
  [
    "AREAS_REPOSITORY_UNAVAILABLE",
    "Las zonas del móvil no están disponibles ahora. Puedes saltar este paso.",
  ],
  ["V3_FINAL_STEPS_INCOMPLETE", "Completa primero el nombre y la zona."],
  [
    "V3_NOTIFICATIONS_CONTRACT_MISSING",
    "Las notificaciones aún no se pueden configurar desde aquí. Puedes saltar este paso.",
  ],
  ["V3_OPERATION_STALE", `Este paso ya no es el actual. ${RETRY}`],
  ["V3_OPERATION_NOT_IMPLEMENTED", "Esta acción todavía no está disponible."],
]

const TEXT_BY_CODE = new Map(
  MESSAGES.flatMap(([codes, text]) => codes.split(" ").map((code) => [code, text] as const)),
)

export const OWNED_BY_OTHER = "Este equipo ya está dado de alta en otra cuenta."

export function v3ErrorMessage(error: unknown): string {
  const text = error instanceof Error ? error.message.trim() : ""
  if (!text) return `No se pudo completar este paso. ${RETRY}`
  if (!/^[A-Z][A-Z0-9_]*$/.test(text)) return text
  return TEXT_BY_CODE.get(text) ?? `No se pudo completar este paso (código ${text}). ${RETRY}`
}
