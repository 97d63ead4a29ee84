export type EulaText = { title: string; text: string; checkboxLabel: string; button: string }

const EULA_TEXTS: Record<"es" | "en" | "it", EulaText> = {
  es: {
    title: "Términos de Uso",
    checkboxLabel: "He leído y acepto los Términos de Uso y la Política de Privacidad",
    button: "Continuar",
    text: `ACUERDO DE LICENCIA DE USUARIO FINAL, VERSIÓN 1.3

Este acuerdo se celebra entre Caldrimo Systems, titular de la aplicación Caldrimo, y la persona u organización que la usa (el «Usuario»). Al aceptarlo, el Usuario confirma que puede obligarse por él, también en nombre de su organización.

1. CONCESIÓN DE LICENCIA
Caldrimo Systems concede al Usuario una licencia limitada, no exclusiva, intransferible y revocable para instalar la aplicación en sus dispositivos y usarla para supervisar y controlar sus equipos de cultivo. No puede venderla, alquilarla, descompilarla ni eludir sus medidas de seguridad.

2. SERVICIO
La aplicación muestra lecturas, envía ajustes a los controladores y avisa de alarmas. El servicio depende de la red y de equipos de terceros y puede interrumpirse. No sustituye a las protecciones eléctricas ni a la revisión presencial de la instalación.

3. DATOS PERSONALES Y PRIVACIDAD
Tratamos los datos de la cuenta y de los dispositivos para prestar el servicio, conforme a la Política de Privacidad. Las notas y el historial local permanecen en el dispositivo. El Usuario puede pedir acceso, rectificación o supresión en privacy@caldrimo.example.

4. PROPIEDAD INTELECTUAL
La aplicación, su código, su diseño y sus marcas pertenecen a Caldrimo Systems o a sus licenciantes. El Usuario conserva todos los derechos sobre sus propios datos y contenidos, y puede exportarlos cuando quiera.

5. RESPONSABILIDAD
La aplicación se ofrece tal como está. En la medida en que la ley lo permita, Caldrimo Systems no responde de pérdidas de cosecha, de beneficios o de datos. Nada limita la responsabilidad que la ley no permite excluir.

6. DURACIÓN Y TERMINACIÓN
El acuerdo rige mientras se use la aplicación. El Usuario puede terminarlo eliminando su cuenta; Caldrimo Systems puede terminarlo si se incumplen estas condiciones.

7. LEY APLICABLE Y JURISDICCIÓN
Se aplica la ley del país donde Caldrimo Systems tiene su sede, sin perjuicio de los derechos que la ley de su residencia reconoce al consumidor.

Contacto: legal@caldrimo.example · www.caldrimo.example`,
  },
  en: {
    title: "Terms of Use",
    checkboxLabel: "I have read and accept the Terms of Use and Privacy Policy",
    button: "Continue",
    text: `END-USER LICENCE AGREEMENT, VERSION 1.3

This agreement is made between Caldrimo Systems, the owner of the Caldrimo application, and the person or organisation that uses it (the “User”). By accepting it, the User confirms that they may enter into it, also on behalf of their organisation.

1. LICENCE GRANT
Caldrimo Systems grants the User a limited, non-exclusive, non-transferable and revocable licence to install the application on their devices and to use it to monitor and control their growing equipment. The User may not sell, rent or decompile it, or get around its security measures.

2. SERVICE
The application shows readings, sends settings to controllers and warns about alarms. The service depends on networks and on equipment of third parties and can be interrupted. It does not replace electrical safety devices or checking the installation in person.

3. PERSONAL DATA AND PRIVACY
We process account and device data to provide the service, as described in the Privacy Policy. Notes and local history stay on the device. The User can ask for access, correction or deletion at privacy@caldrimo.example.

4. INTELLECTUAL PROPERTY
The application, its code, its design and its trade marks belong to Caldrimo Systems or its licensors. The User keeps all rights to their own data and content, and can export them at any time.

5. LIABILITY
The application is provided as it is. As far as the law permits, Caldrimo Systems is not liable for loss of harvest, profit or data. Nothing here limits liability that the law does not allow to be excluded.

6. TERM AND TERMINATION
The agreement applies for as long as the application is used. The User can end it by deleting their account; Caldrimo Systems can end it when these terms are breached.

7. GOVERNING LAW AND JURISDICTION
The law of the country where Caldrimo Systems has its registered office applies. Consumers keep the rights that the law of their place of residence gives them, and may bring a claim before the courts there.

Contact: legal@caldrimo.example · www.caldrimo.example`,
  },
  it: {
    title: "Termini di Utilizzo",
    checkboxLabel: "Ho letto e accetto i Termini di Utilizzo e l'Informativa sulla Privacy",
    button: "Continua",
    text: `CONTRATTO DI LICENZA CON L'UTENTE FINALE, VERSIONE 1.3

Questo contratto è concluso tra Caldrimo Systems, titolare dell'applicazione Caldrimo, e la persona o l'organizzazione che la usa (l'«Utente»). Accettandolo, l'Utente conferma di poterlo concludere, anche per conto della propria organizzazione.

1. CONCESSIONE DELLA LICENZA
Caldrimo Systems concede all'Utente una licenza limitata, non esclusiva, non trasferibile e revocabile per installare l'applicazione sui propri dispositivi e usarla per controllare le proprie attrezzature di coltivazione. Non può venderla, noleggiarla, decompilarla né aggirarne le misure di sicurezza.

2. SERVIZIO
L'applicazione mostra le letture, invia le impostazioni ai controller e segnala gli allarmi. Il servizio dipende dalla rete e da apparecchi di terzi e può interrompersi. Non sostituisce le protezioni elettriche né il controllo dell'impianto di persona.

3. DATI PERSONALI E PRIVACY
Trattiamo i dati dell'account e dei dispositivi per fornire il servizio, secondo l'Informativa sulla Privacy. Le note e lo storico locale restano sul dispositivo. L'Utente può chiedere accesso, rettifica o cancellazione a privacy@caldrimo.example.

4. PROPRIETÀ INTELLETTUALE
L'applicazione, il codice, il design e i marchi appartengono a Caldrimo Systems o ai suoi licenzianti. L'Utente conserva tutti i diritti sui propri dati e contenuti e può esportarli in ogni momento.

5. RESPONSABILITÀ
L'applicazione è fornita così com'è. Nei limiti consentiti dalla legge, Caldrimo Systems non risponde di perdite di raccolto, di guadagno o di dati. Resta ferma la responsabilità che la legge non permette di escludere.

6. DURATA E RISOLUZIONE
Il contratto vale finché si usa l'applicazione. L'Utente può terminarlo eliminando il proprio account; Caldrimo Systems può terminarlo se queste condizioni vengono violate.

7. LEGGE APPLICABILE E FORO
Si applica la legge del Paese in cui Caldrimo Systems ha sede, salvi i diritti che la legge del luogo di residenza riconosce al consumatore.

Contatti: legal@caldrimo.example · www.caldrimo.example`,
  },
}

export function getEulaText(language: string): EulaText {
  const texts: Partial<Record<string, EulaText>> = EULA_TEXTS
  return { ...((Object.hasOwn(texts, language) && texts[language]) || EULA_TEXTS.en) }
}
