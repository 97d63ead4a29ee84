/**
 * Holds the whole privacy policy as plain text in Spanish, English and Italian and hands out one
 * language at a time. A lookup goes from a language code to one entry of a constant table, with
 * English standing in for every code the table lacks. The record type of that table demands all
 * three languages, so leaving one out is a compile error, but nothing compares their contents. A
 * change of meaning, version or date therefore has to be made in each text by hand. The lookup
 * keeps no state and can be called at any time, in any order.
 */
export interface PolicyText {
  /**
   * The name of the policy in its own language, in normal capitalisation and without a version.
   * The text repeats the name in capitals on its first line and adds the version there, as in
   * "Privacy Policy" beside "PRIVACY POLICY — VERSION 1.3". A new version therefore changes the
   * text and leaves the title alone, while a view that prints both shows the name twice.
   */
  title: string
  /**
   * Plain text, not markup: line breaks separate paragraphs, an empty line comes before each of
   * the nine numbered sections, and list items start with "• ". A view has to preserve the line
   * breaks, since HTML collapses them by default. Sections refer to each other by number, for
   * instance section 9 to the contact in section 1, so inserting or moving one means correcting
   * those references in every language. The 30 days for cancelling a deletion appear in both
   * section 5 and section 6 and must stay equal. The values are template literals, so a backtick
   * or a dollar sign followed by a brace needs escaping.
   */
  text: string
}

// What stands in square brackets only the company that runs the service can fill in.
const PRIVACY_POLICY_TEXTS: Record<"es" | "en" | "it", PolicyText> = {
  es: {
    title: "Política de Privacidad",
    text: `POLÍTICA DE PRIVACIDAD — VERSIÓN 1.3
Última actualización: 25/12/2026

Esta política explica qué datos personales trata Caldrimo cuando usas la aplicación para supervisar y controlar tus equipos de cultivo, para qué se usan, quién los recibe y qué derechos tienes. Se aplica a las versiones de la aplicación para teléfono, escritorio y navegador. Léela junto con los Términos de Uso, que regulan el uso de la aplicación. Si usas Caldrimo para una empresa, comparte esta información con los compañeros cuyos datos introduzcas. «Nosotros» es la empresa indicada en el apartado 1.

1. RESPONSABLE Y CONTACTO
La empresa responsable del tratamiento de tus datos personales es:
• Empresa: Caldrimo Systems
• Registro: [NÚMERO DE REGISTRO – A COMPLETAR POR EL OPERADOR]
• Domicilio social: [DIRECCIÓN POSTAL – A COMPLETAR POR EL OPERADOR]
• Contacto de privacidad: [CORREO ELECTRÓNICO – A COMPLETAR POR EL OPERADOR]
Puedes escribir a este contacto sobre cualquier punto de esta política. Para que nadie más conozca tus datos, podemos pedirte que confirmes tu identidad antes de responder. Las solicitudes sobre los datos de toda una organización debe hacerlas uno de sus administradores.

2. DATOS QUE TRATAMOS
Según las funciones que uses, tratamos los siguientes datos:
• Datos de la cuenta: tu nombre, correo electrónico, rol y organización, y la fecha en que te uniste.
• Datos de acceso: el identificador de tu acceso, el proveedor que usas y los tokens que mantienen la sesión abierta. Nunca recibimos la contraseña de tu cuenta de Google.
• Datos de dispositivos: nombres, ajustes, lecturas, órdenes y alarmas de los controladores de tu organización. Describen salas y equipos; cuando pueden vincularse contigo, los tratamos como datos personales.
• Preferencias y consentimientos: idioma, zona horaria, apariencia, niveles de aviso y lo que has aceptado o rechazado. Te acompañan en cada dispositivo en el que inicias sesión.
• Datos de avisos: el identificador con el que tu teléfono recibe notificaciones y las notificaciones que te hemos enviado. Puedes desactivar cada nivel en los ajustes.
• Datos del asistente: los mensajes que envías al asistente en la nube, el contexto que has confirmado para ellos y sus respuestas. Con un modelo en tu propio dispositivo, las preguntas y respuestas se quedan en él.
• Datos de créditos: tu saldo de créditos y los movimientos que lo forman.
Las áreas, los planos, las fotos, las notas y el registro local de actividad se guardan en tu propio dispositivo. Solo salen de él cuando los compartes, los copias a otro dispositivo o confirmas su envío al asistente. Los demás datos los recibimos de ti, de tu proveedor de acceso y de los administradores de tu organización. No necesitamos datos sensibles, como los de salud: no los escribas en nombres, notas ni mensajes.

3. FINALIDADES Y BASES JURÍDICAS
Tratamos los datos personales solo para estas finalidades, cada una con su base jurídica:
• Prestar el servicio: iniciar tu sesión, mostrar lecturas, enviar ajustes a los controladores y avisarte de alarmas (ejecución del contrato).
• Responder a tus preguntas con el asistente, una vez que has confirmado lo que se envía (ejecución del contrato y, cuando haga falta, tu consentimiento).
• Mantener seguro el servicio, encontrar fallos y evitar abusos (nuestro interés legítimo en un servicio fiable). Para ello registramos detalles técnicos, como la hora de una petición y la versión de la aplicación.
• Enviarte novedades y ofertas de marcas seleccionadas, solo si las has activado (tu consentimiento). Las enviamos nosotros y no damos tu correo a las marcas.
• Cumplir obligaciones legales, por ejemplo contables o ante una petición lícita de una autoridad (obligación legal).
Puedes retirar un consentimiento en cualquier momento en los ajustes. Retirarlo no afecta al tratamiento realizado antes. Rechazar novedades y ofertas no afecta a las funciones de la aplicación. Los datos que exige el contrato son necesarios: sin ellos no podemos abrir una cuenta ni conectar tus controladores.

4. DESTINATARIOS Y TRANSFERENCIAS INTERNACIONALES
No vendemos tus datos. Recurrimos a proveedores que los tratan por nuestra cuenta y según nuestras instrucciones:
• Autenticación: Firebase Authentication, de Google, comprueba tu acceso.
• Envío de notificaciones: Firebase Cloud Messaging, de Google, lleva los avisos a tu teléfono.
• Correo transaccional: un proveedor de envíos manda mensajes como confirmaciones de dirección y enlaces de contraseña.
• Alojamiento: un proveedor de alojamiento mantiene los servidores y las bases de datos del servicio.
Los miembros de tu organización pueden ver los dispositivos, lecturas y alarmas que compartes con ellos. Aparte de esto, solo comunicamos datos cuando la ley nos obliga, y únicamente en la medida necesaria.
Algunos proveedores pueden tratar datos fuera del Espacio Económico Europeo. En ese caso, la transferencia se basa en una decisión de adecuación o en las cláusulas contractuales tipo de la Comisión Europea. Puedes pedir al contacto del apartado 1 la lista actual de proveedores y una copia de las garantías.

5. CONSERVACIÓN
Conservamos los datos personales solo el tiempo que exige su finalidad:
• Datos de la cuenta, los dispositivos, el asistente y los créditos: mientras exista tu cuenta.
• Cuentas por eliminar: durante 30 días desde tu solicitud, para que puedas cambiar de opinión. Durante ese tiempo puedes cancelar la eliminación en los ajustes. Después se eliminan definitivamente.
• Registros que la ley nos obliga a guardar: hasta que termine el plazo legal y para ningún otro fin.
Los datos de tu propio dispositivo permanecen en él hasta que los borres o quites la aplicación. Cerrar la sesión no los borra, para que no pierdas nada al volver a entrar. Los archivos que hayas descargado o compartido siguen donde los pusiste.

6. TUS DERECHOS
Puedes ejercer estos derechos gratuitamente:
• Acceso y portabilidad: descarga un archivo con tus datos en «Privacidad y datos», en los ajustes. Contiene lo que el servicio sabe de tu cuenta.
• Rectificación: corrige tu nombre en tu perfil o pídenos que corrijamos otros datos.
• Supresión: elimina tu cuenta y tus datos en «Privacidad y datos», en los ajustes. Puedes cambiar de opinión durante 30 días.
• Limitación y oposición: pídenos que limitemos el tratamiento u oponte al que se basa en nuestro interés legítimo.
Respondemos en el plazo de un mes. Si la solicitud es compleja, podemos necesitar más tiempo y te lo diremos. Si no podemos atender una solicitud, por ejemplo porque la ley nos obliga a guardar los datos, te explicaremos los motivos. Escríbenos desde el correo de tu cuenta para que encontremos tus datos enseguida.
También puedes reclamar ante la autoridad de control: [NOMBRE Y DIRECCIÓN DE LA AUTORIDAD – A COMPLETAR POR EL OPERADOR]. Puedes hacerlo en el país donde vives, donde trabajas o donde creas que se produjo la infracción.

7. SEGURIDAD
Los datos viajan entre la aplicación y el servicio por conexiones cifradas, y acceder a ellos exige una sesión válida. Solo llegan a ellos las personas que los necesitan para su trabajo. Las órdenes a tus controladores solo se aceptan de miembros de tu organización. Revisamos estas medidas con regularidad y las adaptamos a nuevos riesgos.
Protege también tu dispositivo y tu contraseña. Usa una contraseña que no uses en otro sitio, cierra la sesión en los dispositivos que compartas y avísanos enseguida si sospechas que alguien más ha usado tu cuenta. Si una brecha pone tus derechos en alto riesgo, te informaremos sin dilación indebida.

8. DECISIONES AUTOMATIZADAS
No tomamos decisiones sobre ti basadas únicamente en un tratamiento automatizado que tengan efectos jurídicos o similares. No creamos ningún perfil tuyo con ese fin. El asistente solo propone acciones, y tú decides si se realizan. Las automatizaciones siguen las reglas que tú has definido. Las propuestas que no confirmas no afectan a tus equipos, y puedes desactivar cada regla cuando quieras.

9. CAMBIOS EN ESTA POLÍTICA
Podemos adaptar esta política cuando cambien el servicio o la ley. La versión y la fecha del principio indican qué texto se aplica. Puedes pedir versiones anteriores al contacto del apartado 1. No limitaremos tus derechos sin avisarte antes.
Si un cambio es importante, te informaremos en la aplicación antes de que entre en vigor y volveremos a pedirte el consentimiento cuando sea necesario. Si no estás de acuerdo con un cambio, puedes descargar tus datos y eliminar tu cuenta en cualquier momento.`,
  },
  en: {
    title: "Privacy Policy",
    text: `PRIVACY POLICY — VERSION 1.3
Last updated: 2026-12-25

This policy explains which personal data Caldrimo processes when you use the application to monitor and control your growing equipment, what the data is used for, who receives it and which rights you have. It applies to the phone, desktop and browser versions of the application. Please read it together with the Terms of Use, which govern the use of the application itself. If you use Caldrimo for a company, please pass this information on to the colleagues whose data you enter. “We” and “us” mean the company named in section 1.

1. CONTROLLER AND CONTACT
The company responsible for processing your personal data is:
• Company: Caldrimo Systems
• Registration: [REGISTRATION NUMBER – TO BE COMPLETED BY THE OPERATOR]
• Registered office: [POSTAL ADDRESS – TO BE COMPLETED BY THE OPERATOR]
• Contact for privacy matters: [E-MAIL ADDRESS – TO BE COMPLETED BY THE OPERATOR]
You can write to this contact about anything in this policy. So that nobody else learns about your data, we may ask you to confirm your identity before we answer. Requests about the data of a whole organisation should come from one of its administrators.

2. DATA WE PROCESS
Depending on the functions you use, we process the following data:
• Account data: your name, e-mail address, role and organisation, and the date on which you joined.
• Sign-in data: the identifier of your sign-in, the provider you use and the tokens that keep you signed in. We never receive the password of your Google account.
• Device data: the names, settings, readings, commands and alarms of the controllers that belong to your organisation. They describe rooms and equipment; where they can be linked to you, we treat them as personal data.
• Preferences and consents: language, time zone, appearance, notification levels, and what you have agreed to or refused. They follow you to every device on which you sign in.
• Notification data: the identifier with which your phone receives push notifications, and the notifications we have sent you. You can switch each level off in the settings.
• Assistant data: the messages you send to the cloud assistant, the context you have confirmed for them, and its answers. With a model on your own device, questions and answers stay there.
• Credit data: your credit balance and the movements that led to it.
Areas, plans, photos, notes and the local activity log are kept on your own device. They leave it only when you share them, copy them to another device or confirm that they are sent to the assistant. We receive the other data from you, from your sign-in provider and from the administrators of your organisation. We do not need sensitive data, such as health data: please do not enter any in names, notes or messages.

3. PURPOSES AND LEGAL BASES
We process personal data only for these purposes, each on its own legal basis:
• To provide the service: signing you in, showing readings, sending settings to controllers and warning you about alarms (performance of the contract).
• To answer your questions through the assistant, once you have confirmed what is sent (performance of the contract and, where it is required, your consent).
• To keep the service secure, find faults and prevent misuse (our legitimate interest in a service that works reliably). For this we record technical details, such as the time of a request and the version of the application.
• To send you news and offers from selected brands, only if you have switched them on (your consent). We send them ourselves and do not pass your e-mail address on to the brands.
• To meet legal obligations, for example in accounting or when an authority lawfully requests information (legal obligation).
You can withdraw a consent at any time in the settings. Withdrawing it does not affect the processing that took place before. Refusing news and offers has no effect on the functions of the application. The data that the contract requires is necessary: without it we cannot open an account or connect your controllers.

4. RECIPIENTS AND INTERNATIONAL TRANSFERS
We do not sell your data. We rely on service providers that process it for us and under our instructions:
• Authentication: Firebase Authentication, by Google, checks your sign-in.
• Push delivery: Firebase Cloud Messaging, by Google, carries notifications to your phone.
• Transactional e-mail: a delivery provider sends messages such as address confirmations and password links.
• Hosting: a hosting provider runs the servers and databases of the service.
Members of your organisation can see the devices, readings and alarms that you share with them. Beyond that, we pass data on only when the law obliges us to, and then only to the extent that is required.
Some providers may process data outside the European Economic Area. In that case the transfer is based on an adequacy decision or on the standard contractual clauses of the European Commission. You can ask the contact in section 1 for the current list of providers and for a copy of the safeguards.

5. RETENTION
We keep personal data only as long as its purpose requires:
• Account, device, assistant and credit data: for as long as your account exists.
• Accounts to be deleted: for 30 days after your request, so that you can still change your mind. During this time you can cancel the deletion in the settings. After that they are deleted for good.
• Records that the law obliges us to keep: until the legal period ends, and for no other purpose.
Data on your own device stays there until you delete it or remove the application. Signing out does not delete it, so that nothing is lost when you sign in again. Files that you have downloaded or shared stay where you put them.

6. YOUR RIGHTS
You can exercise these rights free of charge:
• Access and portability: download an archive of your data under “Privacy & data” in the settings. It holds what the service knows about your account.
• Rectification: correct your name in your profile, or ask us to correct other data.
• Erasure: delete your account and your data under “Privacy & data” in the settings. You can change your mind for 30 days.
• Restriction and objection: ask us to limit processing, or object to processing that rests on our legitimate interest.
We answer requests within one month. If a request is complex, we may need longer and will tell you so. If we cannot follow a request, for example because the law obliges us to keep the data, we will give you the reasons. Please write from the e-mail address of your account, so that we can find your data quickly.
You can also complain to the supervisory authority: [NAME AND ADDRESS OF THE AUTHORITY – TO BE COMPLETED BY THE OPERATOR]. You can do so in the country where you live, where you work or where you believe the breach took place.

7. SECURITY
Data travels between the application and the service over encrypted connections, and access to it requires a valid sign-in. Only people who need the data for their work can reach it. Commands to your controllers are accepted only from members of your organisation. We review these safeguards regularly and adapt them to new risks.
Please protect your device and your password too. Use a password that you use nowhere else, sign out on devices that you share, and tell us at once if you suspect that somebody else has used your account. If a breach puts your rights at high risk, we will inform you without undue delay.

8. AUTOMATED DECISION-MAKING
We take no decisions about you that are based solely on automated processing and have legal or similarly significant effects. We create no profile of you for such purposes. The assistant only proposes actions, and you decide whether they are carried out. Automations follow the rules that you have set up yourself. Proposals that you do not confirm have no effect on your equipment, and you can switch every rule off again.

9. CHANGES TO THIS POLICY
We may adapt this policy when the service or the law changes. The version and date at the top show which text applies. You can ask the contact in section 1 for earlier versions. We will not limit your rights under this policy without telling you first.
If a change is significant, we will inform you in the application before it takes effect and ask for your consent again where that is necessary. If you do not agree with a change, you can download your data and delete your account at any time.`,
  },
  it: {
    title: "Informativa sulla Privacy",
    text: `INFORMATIVA SULLA PRIVACY — VERSIONE 1.3
Ultimo aggiornamento: 25/12/2026

Questa informativa spiega quali dati personali tratta Caldrimo quando usi l'applicazione per controllare le tue attrezzature di coltivazione, a che cosa servono, chi li riceve e quali diritti hai. Vale per le versioni dell'applicazione per telefono, desktop e browser. Leggila insieme ai Termini di Utilizzo, che regolano l'uso dell'applicazione. Se usi Caldrimo per un'azienda, condividi queste informazioni con i colleghi di cui inserisci i dati. «Noi» è la società indicata nella sezione 1.

1. TITOLARE E CONTATTI
La società responsabile del trattamento dei tuoi dati personali è:
• Società: Caldrimo Systems
• Registro: [NUMERO DI REGISTRO – DA COMPLETARE A CURA DELL'OPERATORE]
• Sede legale: [INDIRIZZO POSTALE – DA COMPLETARE A CURA DELL'OPERATORE]
• Contatto per la privacy: [INDIRIZZO E-MAIL – DA COMPLETARE A CURA DELL'OPERATORE]
Puoi scrivere a questo contatto per qualsiasi punto di questa informativa. Perché nessun altro venga a conoscenza dei tuoi dati, possiamo chiederti di confermare la tua identità prima di rispondere. Le richieste sui dati di un'intera organizzazione devono arrivare da uno dei suoi amministratori.

2. DATI TRATTATI
A seconda delle funzioni che usi, trattiamo i seguenti dati:
• Dati dell'account: nome, indirizzo e-mail, ruolo e organizzazione, e la data in cui ti sei iscritto.
• Dati di accesso: l'identificativo del tuo accesso, il fornitore che usi e i token che mantengono aperta la sessione. Non riceviamo mai la password del tuo account Google.
• Dati dei dispositivi: nomi, impostazioni, letture, comandi e allarmi dei controller della tua organizzazione. Descrivono locali e apparecchi; quando possono essere collegati a te, li trattiamo come dati personali.
• Preferenze e consensi: lingua, fuso orario, aspetto, livelli di notifica e ciò che hai accettato o rifiutato. Ti seguono su ogni dispositivo su cui accedi.
• Dati delle notifiche: l'identificativo con cui il tuo telefono riceve le notifiche push e le notifiche che ti abbiamo inviato. Puoi disattivare ogni livello nelle impostazioni.
• Dati dell'assistente: i messaggi che invii all'assistente nel cloud, il contesto che hai confermato e le sue risposte. Con un modello sul tuo dispositivo, domande e risposte restano lì.
• Dati dei crediti: il tuo saldo di crediti e i movimenti che lo compongono.
Aree, planimetrie, foto, note e il registro locale delle attività restano sul tuo dispositivo. Ne escono solo quando li condividi, li copi su un altro dispositivo o confermi che vengano inviati all'assistente. Gli altri dati li riceviamo da te, dal tuo fornitore di accesso e dagli amministratori della tua organizzazione. Non ci servono dati sensibili, come quelli sulla salute: non scriverli in nomi, note o messaggi.

3. FINALITÀ E BASI GIURIDICHE
Trattiamo i dati personali solo per queste finalità, ciascuna con la propria base giuridica:
• Fornire il servizio: farti accedere, mostrare le letture, inviare le impostazioni ai controller e avvisarti degli allarmi (esecuzione del contratto).
• Rispondere alle tue domande con l'assistente, dopo che hai confermato ciò che viene inviato (esecuzione del contratto e, ove richiesto, il tuo consenso).
• Mantenere sicuro il servizio, trovare guasti e prevenire abusi (il nostro legittimo interesse a un servizio affidabile). A questo scopo registriamo dettagli tecnici, come l'ora di una richiesta e la versione dell'applicazione.
• Inviarti novità e offerte di marchi selezionati, solo se le hai attivate (il tuo consenso). Le inviamo noi e non diamo il tuo indirizzo ai marchi.
• Adempiere a obblighi di legge, per esempio contabili o su richiesta legittima di un'autorità (obbligo legale).
Puoi revocare un consenso in qualsiasi momento nelle impostazioni. La revoca non incide sul trattamento avvenuto prima. Rifiutare novità e offerte non incide sulle funzioni dell'applicazione. I dati richiesti dal contratto sono necessari: senza di essi non possiamo aprire un account né collegare i tuoi controller.

4. DESTINATARI E TRASFERIMENTI INTERNAZIONALI
Non vendiamo i tuoi dati. Ci affidiamo a fornitori che li trattano per nostro conto e secondo le nostre istruzioni:
• Autenticazione: Firebase Authentication, di Google, verifica il tuo accesso.
• Invio delle notifiche: Firebase Cloud Messaging, di Google, porta le notifiche sul tuo telefono.
• E-mail transazionali: un fornitore invia messaggi come le conferme dell'indirizzo e i link per la password.
• Hosting: un fornitore di hosting gestisce i server e i database del servizio.
I membri della tua organizzazione possono vedere i dispositivi, le letture e gli allarmi che condividi con loro. Per il resto comunichiamo dati solo quando la legge ci obbliga, e soltanto nella misura necessaria.
Alcuni fornitori possono trattare dati fuori dallo Spazio economico europeo. In tal caso il trasferimento si basa su una decisione di adeguatezza o sulle clausole contrattuali tipo della Commissione europea. Puoi chiedere al contatto indicato nella sezione 1 l'elenco aggiornato dei fornitori e una copia delle garanzie.

5. CONSERVAZIONE
Conserviamo i dati personali solo per il tempo richiesto dalla loro finalità:
• Dati dell'account, dei dispositivi, dell'assistente e dei crediti: finché esiste il tuo account.
• Account da eliminare: per 30 giorni dalla tua richiesta, così puoi ancora cambiare idea. In questo periodo puoi annullare l'eliminazione nelle impostazioni. Poi vengono eliminati definitivamente.
• Documenti che la legge ci obbliga a conservare: fino alla fine del periodo previsto e per nessun altro scopo.
I dati sul tuo dispositivo vi restano finché non li cancelli o non rimuovi l'applicazione. Uscire non li cancella, così non perdi nulla quando accedi di nuovo. I file che hai scaricato o condiviso restano dove li hai messi.

6. I TUOI DIRITTI
Puoi esercitare gratuitamente questi diritti:
• Accesso e portabilità: scarica un archivio dei tuoi dati in «Privacy e dati», nelle impostazioni. Contiene ciò che il servizio sa del tuo account.
• Rettifica: correggi il tuo nome nel profilo o chiedici di correggere altri dati.
• Cancellazione: elimina il tuo account e i tuoi dati in «Privacy e dati», nelle impostazioni. Puoi cambiare idea per 30 giorni.
• Limitazione e opposizione: chiedici di limitare il trattamento, o opponiti a quello basato sul nostro legittimo interesse.
Rispondiamo entro un mese. Se la richiesta è complessa può servirci più tempo, e in tal caso ti avviseremo. Se non possiamo accogliere una richiesta, per esempio perché la legge ci obbliga a conservare i dati, te ne spiegheremo i motivi. Scrivici dall'indirizzo del tuo account, così troviamo subito i tuoi dati.
Puoi anche presentare reclamo all'autorità di controllo: [NOME E INDIRIZZO DELL'AUTORITÀ – DA COMPLETARE A CURA DELL'OPERATORE]. Puoi farlo nel Paese in cui vivi, in cui lavori o in cui ritieni sia avvenuta la violazione.

7. SICUREZZA
I dati viaggiano tra l'applicazione e il servizio su connessioni cifrate, e per accedervi serve una sessione valida. Possono raggiungerli solo le persone che ne hanno bisogno per il loro lavoro. I comandi ai tuoi controller sono accettati solo da membri della tua organizzazione. Rivediamo regolarmente queste misure e le adattiamo a nuovi rischi.
Proteggi anche il tuo dispositivo e la tua password. Usa una password che non usi altrove, esci dai dispositivi che condividi e avvisaci subito se sospetti che qualcun altro abbia usato il tuo account. Se una violazione mette i tuoi diritti a rischio elevato, ti informeremo senza ingiustificato ritardo.

8. DECISIONI AUTOMATIZZATE
Non prendiamo decisioni che ti riguardano basate unicamente su un trattamento automatizzato e che abbiano effetti giuridici o simili. Non creiamo alcun tuo profilo a questo scopo. L'assistente propone soltanto azioni, e sei tu a decidere se eseguirle. Le automazioni seguono le regole che hai definito tu. Le proposte che non confermi non hanno effetto sui tuoi apparecchi, e puoi disattivare ogni regola quando vuoi.

9. MODIFICHE A QUESTA INFORMATIVA
Possiamo adattare questa informativa quando cambiano il servizio o la legge. La versione e la data in alto indicano quale testo si applica. Puoi chiedere le versioni precedenti al contatto indicato nella sezione 1. Non limiteremo i tuoi diritti senza avvisarti prima.
Se una modifica è importante, ti informeremo nell'applicazione prima che entri in vigore e ti chiederemo di nuovo il consenso ove necessario. Se non sei d'accordo con una modifica, puoi scaricare i tuoi dati ed eliminare il tuo account in qualsiasi momento.`,
  },
}

/**
 * Returns a policy for any string and never throws or gives undefined, so callers need no check of
 * their own. The code must match a table key exactly: "it" gives the Italian text, while "it-IT",
 * "IT", "de" and the empty string all give the English one. A caller that holds a regional code
 * has to cut it down to its language part first, or its user reads English although a translation
 * exists. Adding a language takes a new key in the record type and a matching entry; this function
 * then finds it without a change.
 */
export function getPrivacyPolicy(language: string): PolicyText {
  // The same object under a wider type, not a copy. The table's own type knows just three keys, so
  // strict TypeScript refuses to index it with an arbitrary string. Partial adds undefined to the
  // result of a lookup, which makes the compiler insist on a fallback below. Widening here rather
  // than at the table keeps the check there that all three languages are present, and keeps the
  // English entry typed as certain to exist.
  const texts: Partial<Record<string, PolicyText>> = PRIVACY_POLICY_TEXTS
  // Object.hasOwn restricts the lookup to the table's own keys. Without it, a code such as
  // "constructor" would find a function inherited from Object.prototype, which is truthy and would
  // be returned in place of a policy. For "de" the test gives false, so the || moves on to
  // English; for "es" it gives true, the && yields the Spanish entry, and the || stops there. The
  // spread builds a new object on each call, so a caller that changes the title or text of its
  // result does not alter the table. It also means that two results for one language are never
  // identical by reference, which matters if one is used as a memo or effect dependency.
  return { ...((Object.hasOwn(texts, language) && texts[language]) || PRIVACY_POLICY_TEXTS.en) }
}
