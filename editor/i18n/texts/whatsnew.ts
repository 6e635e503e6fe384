// Texts of the what's-new window: change notes and plans.
import type { Texts } from './entry';

export const whatsnewTexts = {
  'whatsnew.title': ['🎁 Co nowego i co w planach', "🎁 What's new & plans", '🎁 Novedades y planes'],
  'whatsnew.tabNew': ['📜 Co nowego', "📜 What's new", '📜 Novedades'],
  'whatsnew.tabPlans': ['🚀 W planach', '🚀 Coming up', '🚀 Próximamente'],
  'whatsnew.newLead': [
    'Najważniejsze zmiany w każdej wersji — w skrócie.',
    'The most important changes in each version — in short.',
    'Los cambios más importantes de cada versión — en pocas palabras.',
  ],
  'whatsnew.yours': ['Twoja wersja', 'Your version', 'Tu versión'],
  'whatsnew.months': [
    'styczeń,luty,marzec,kwiecień,maj,czerwiec,lipiec,sierpień,wrzesień,październik,listopad,grudzień',
    'January,February,March,April,May,June,July,August,September,October,November,December',
    'enero,febrero,marzo,abril,mayo,junio,julio,agosto,septiembre,octubre,noviembre,diciembre',
  ],
  'whatsnew.missionTitle': [
    'Program będzie się rozwijał — razem z Tobą',
    'The app will keep growing — together with you',
    'El programa seguirá creciendo — contigo',
  ],
  'whatsnew.missionText': [
    'Tavelo powstaje krok po kroku.',
    'Tavelo grows step by step.',
    'Tavelo crece paso a paso.',
  ],
  'whatsnew.missionAsk': [
    'Napisz, co spowalnia Ci montaż i czego brakuje Ci w programie — łatwiej będzie mi wybrać, co dalej.',
    'Tell me what slows your editing down and what you miss in the program — it helps me choose what comes next.',
    'Cuéntame qué te hace perder tiempo al editar y qué echas en falta en el programa: me ayuda a elegir lo siguiente.',
  ],
  'whatsnew.giftTitle': ['Prezenty dla użytkowników', 'Gifts for users', 'Regalos para los usuarios'],
  'whatsnew.giftText': [
    'Gdy pojawi się nowy prezent, przeczytasz o nim tutaj.',
    'When there is a new gift, you will read about it here.',
    'Cuando haya un regalo nuevo, lo verás aquí.',
  ],
  'whatsnew.plansNote': [
    'Plany mogą się zmienić — o każdej zmianie napiszę tutaj.',
    'Plans may change — I will post every update here.',
    'Los planes pueden cambiar — publicaré cada novedad aquí.',
  ],
  'whatsnew.plansSite': [
    'Przeczytasz o nich też na stronie internetowej.',
    'You will find them on the website too.',
    'También las encontrarás en el sitio web.',
  ],
  'whatsnew.ideaBtn': ['💡 Podziel się pomysłem', '💡 Share an idea', '💡 Compartir una idea'],
  'whatsnew.siteBtn': ['🌐 Zobacz na stronie', '🌐 See on the website', '🌐 Ver en el sitio web'],
  'whatsnew.status.regular': ['Regularnie', 'Regularly', 'Con regularidad'],
  'whatsnew.status.wip': ['W trakcie', 'In progress', 'En curso'],
  'whatsnew.status.planned': ['Planowane', 'Planned', 'Previsto'],
  'whatsnew.status.open': ['Zawsze otwarte', 'Always open', 'Siempre abierto'],
  'whatsnew.status.forever': ['Na zawsze', 'For good', 'Para siempre'],
  'whatsnew.plan.gifts.title': ['Prezenty', 'Gifts', 'Regalos'],
  'whatsnew.plan.gifts.desc': [
    'Dodatki, które przydają się przy montażu.',
    'Extras that come in handy when you edit.',
    'Extras que vienen bien al editar.',
  ],
  'whatsnew.plan.apps.title': ['Inne programy', 'Other apps', 'Otros programas'],
  'whatsnew.plan.apps.desc': [
    'Pomysły na programy, które uzupełnią Tavelo.',
    'Ideas for programs that go well with Tavelo.',
    'Ideas de programas que complementen Tavelo.',
  ],
  'whatsnew.plan.features.title': ['Nowe funkcje', 'New features', 'Nuevas funciones'],
  'whatsnew.plan.features.desc': [
    'Nowe narzędzia i ulepszenia tych, które już znasz.',
    'New tools, and improvements to the ones you already know.',
    'Herramientas nuevas y mejoras en las que ya conoces.',
  ],
  'whatsnew.plan.tutorials.title': ['Poradniki wideo', 'Video tutorials', 'Tutoriales en vídeo'],
  'whatsnew.plan.tutorials.desc': [
    'Filmy, które krok po kroku pokażą, jak coś zrobić w programie.',
    'Videos that show, step by step, how to do things in the program.',
    'Vídeos que muestran, paso a paso, cómo hacer cada cosa en el programa.',
  ],
  'whatsnew.plan.ideas.title': ['Twoje pomysły', 'Your ideas', 'Tus ideas'],
  'whatsnew.plan.ideas.desc': [
    'Brakuje Ci czegoś w programie? Napisz do mnie.',
    'Missing something in the program? Write to me.',
    '¿Echas algo en falta en el programa? Escríbeme.',
  ],
  'whatsnew.plan.promise.title': ['Twoje filmy są Twoje', 'Your videos are yours', 'Tus vídeos son tuyos'],
  'whatsnew.plan.promise.desc': [
    'Twoje nagrania i projekty zostają na Twoim komputerze.',
    'Your footage and projects stay on your computer.',
    'Tus grabaciones y proyectos se quedan en tu ordenador.',
  ],
  'whatsnew.v0_25.1': [
    'Nowa zakładka Widżety: gotowe animowane elementy, które wstawisz na oś czasu.',
    'The new Widgets tab: ready-made animated elements to put on the timeline.',
    'La nueva pestaña Widgets: elementos animados listos para poner en la línea de tiempo.',
  ],
  'whatsnew.v0_25.2': [
    'Stoper i odliczanie, które nałożysz na film.',
    'A stopwatch and a countdown to put on your video.',
    'Un cronómetro y una cuenta atrás para poner en tu vídeo.',
  ],
  'whatsnew.v0_25.3': [
    'Prędkościomierz odczytuje prędkość z cyfr widocznych na nagraniu.',
    'The speedometer reads the speed from the digits seen in your footage.',
    'El velocímetro lee la velocidad en las cifras que se ven en tu grabación.',
  ],
  'whatsnew.v0_25.4': [
    'Wklej tabelę z danymi, a powstanie z niej animowany wykres.',
    'Paste a table of data and it becomes an animated chart.',
    'Pega una tabla de datos y se convierte en un gráfico animado.',
  ],
  'whatsnew.v0_25.5': [
    'Animowany przycisk zachęci widzów do łapki w górę, subskrypcji i dzwonka.',
    'An animated button invites viewers to like, subscribe and hit the bell.',
    'Un botón animado invita a dar «me gusta», suscribirse y activar la campana.',
  ],
  'whatsnew.v0_25.6': [
    'Rozdziały na ekranie, a do tego znaczniki czasu gotowe do wklejenia do opisu filmu.',
    'Chapters on the screen, and timestamps ready to paste into the video description.',
    'Capítulos en pantalla y marcas de tiempo listas para pegar en la descripción del vídeo.',
  ],
  'whatsnew.v0_25.7': [
    'Tablica wyników z nazwami drużyn, punktami i zegarem meczu.',
    'A scoreboard with team names, points and a match clock.',
    'Un marcador con los nombres de los equipos, los puntos y el reloj del partido.',
  ],
  'whatsnew.v0_29.1': [
    'Cenzura, naklejka lub napis może podążać za obiektem, który porusza się w filmie.',
    'A censor, sticker or title can follow an object that moves in the video.',
    'Una censura, una pegatina o un título puede seguir a un objeto que se mueve en el vídeo.',
  ],
  'whatsnew.v0_29.2': [
    'Własne foldery z filmami, obrazami i dźwiękami masz pod ręką w każdym projekcie.',
    'Your own folders of videos, images and sounds are at hand in every project.',
    'Tus carpetas de vídeos, imágenes y sonidos están a mano en todos los proyectos.',
  ],
  'whatsnew.v0_29.3': [
    'Nowy wykres: kamera przelatuje od słupka do słupka i po kolei odsłania wyniki.',
    'A new chart: the camera flies from bar to bar and reveals the results one by one.',
    'Un gráfico nuevo: la cámara vuela de barra en barra y va descubriendo los resultados.',
  ],
  'whatsnew.v0_29.4': [
    'Nowy widżet: obracający się medal 3D z Twoimi obrazami po obu stronach.',
    'A new widget: a 3D medal that spins with your pictures on its front and back.',
    'Un widget nuevo: una medalla 3D que gira con tus imágenes en el anverso y el reverso.',
  ],
  'whatsnew.v0_29.5': [
    'Animowanym postaciom z wtyczek możesz dać własne klatki — program sam wytnie je z arkusza.',
    'Animated characters from plugins can use your own frames — the program cuts them out of a sheet.',
    'Los personajes animados de los plugins pueden usar tus fotogramas — el programa los recorta de una hoja.',
  ],
  'whatsnew.v0_29.6': [
    'Gotowe tła z krajobrazami: góry, las, łąka, morze i inne.',
    'Ready-made landscape backgrounds: mountains, forest, meadow, sea and more.',
    'Fondos de paisajes listos para usar: montañas, bosque, pradera, mar y más.',
  ],
  'whatsnew.v0_29.7': [
    'Nowe nakładki na obraz: fajerwerki, świetliki, płatki kwiatów i inne.',
    'New overlays for the picture: fireworks, fireflies, flower petals and more.',
    'Nuevas superposiciones para la imagen: fuegos artificiales, luciérnagas, pétalos y más.',
  ],
  'whatsnew.v0_29.8': [
    'Nowe przejścia, między innymi klaps filmowy, taśma filmowa i piorun.',
    'New transitions, among them a clapperboard, a film strip and lightning.',
    'Nuevas transiciones, entre ellas una claqueta, una tira de película y un rayo.',
  ],
  'whatsnew.v0_29.9': [
    'Cięcie w złym miejscu? Polecenie „Sklej” połączy części z powrotem w jeden klip.',
    'Cut in the wrong place? “Glue” joins the parts back into one clip.',
    '¿Un corte en mal sitio? «Unir» vuelve a juntar las partes en un solo clip.',
  ],
  'whatsnew.v0_29.10': [
    'Okno diagnostyki zbiera w jednym miejscu dane, które warto dołączyć do zgłoszenia błędu.',
    'The diagnostics window gathers what a bug report needs in one place.',
    'La ventana de diagnóstico reúne en un solo lugar los datos útiles para informar de un error.',
  ],
  'whatsnew.v0_28.1': [
    'Edytor klatek kluczowych możesz otworzyć w osobnym oknie, na przykład na drugim monitorze.',
    'The keyframe editor can have a window of its own, for example on a second monitor.',
    'El editor de fotogramas clave puede tener su propia ventana, por ejemplo en un segundo monitor.',
  ],
  'whatsnew.v0_28.2': [
    'Jednym kliknięciem dopasujesz kolory wielu ujęć do ujęcia wzorcowego.',
    'Match the colours of several shots to a chosen one with a single click.',
    'Iguala los colores de varios planos a los de uno elegido con un solo clic.',
  ],
  'whatsnew.v0_28.3': [
    'Teksty wpisujesz teraz wprost na podglądzie.',
    'You now type your texts right in the preview.',
    'Ahora los textos se escriben directamente en la vista previa.',
  ],
  'whatsnew.v0_28.4': [
    'Przeciągane na podglądzie obiekty przyciągają się do środka i krawędzi kadru.',
    'Objects you drag in the preview snap to the centre and edges of the frame.',
    'Los objetos que arrastras en la vista previa se ajustan al centro y a los bordes del encuadre.',
  ],
  'whatsnew.v0_28.5': [
    'Obiekty powiększysz i obrócisz uchwytami na podglądzie.',
    'Scale and rotate objects with handles in the preview.',
    'Escala y rota los objetos con los tiradores de la vista previa.',
  ],
  'whatsnew.v0_28.6': [
    'Kliknij klip prawym przyciskiem myszy — najpotrzebniejsze polecenia są w jednym menu.',
    'Right-click a clip — the commands you need most are in one menu.',
    'Haz clic derecho en un clip — los comandos más útiles están en un solo menú.',
  ],
  'whatsnew.v0_28.7': [
    'Operacje zbiorcze wykonują całą listę zmian na wielu klipach naraz.',
    'Batch operations run a whole list of changes on many clips at once.',
    'Las operaciones por lotes aplican una lista entera de cambios a muchos clips a la vez.',
  ],
  'whatsnew.v0_28.8': [
    'Z klipów na osi czasu zrobisz własny widżet — bez programowania.',
    'Turn clips on the timeline into a widget of your own — no programming needed.',
    'Convierte clips de la línea de tiempo en un widget propio — sin programar.',
  ],
  'whatsnew.v0_28.9': [
    'Dźwięki tła, takie jak deszcz, las czy ocean, zapętlają się bez słyszalnego łączenia.',
    'Background sounds such as rain, forest and ocean loop without an audible seam.',
    'Los sonidos de ambiente, como la lluvia, el bosque o el mar, se repiten sin que se note el corte.',
  ],
  'whatsnew.v0_28.10': [
    'Tryb twórcy pomaga autorom wtyczek: każda zmiana w plikach od razu działa w programie.',
    'Creator mode helps plugin authors: every file change shows up in the program at once.',
    'El modo creador ayuda a los autores de plugins: cada cambio en los archivos se ve al momento en el programa.',
  ],
  'whatsnew.v0_27.1': [
    'Nowy widżet Lupa powiększa fragment obrazu, który chcesz pokazać z bliska.',
    'The new Magnifier widget enlarges the part of the picture you want to show up close.',
    'El nuevo widget Lupa amplía la parte de la imagen que quieres mostrar de cerca.',
  ],
  'whatsnew.v0_27.2': [
    'Nowe ramki i zakreślacze: otocz, podkreśl lub skreśl to, na co widz ma spojrzeć.',
    'New frames and markers: circle, underline or cross out what viewers should notice.',
    'Nuevos marcos y marcadores: rodea, subraya o tacha lo que quieres que se vea.',
  ],
  'whatsnew.v0_27.3': [
    'Nagrania z kilku kamer program sam zsynchronizuje po dźwięku.',
    'Sync recordings from several cameras by their sound.',
    'El programa sincroniza por el sonido las grabaciones de varias cámaras.',
  ],
  'whatsnew.v0_27.4': [
    'Możesz dodawać własne skróty klawiszowe.',
    'You can add keyboard shortcuts of your own.',
    'Puedes añadir tus propios atajos de teclado.',
  ],
  'whatsnew.v0_27.5': [
    'Na małym ekranie ukryjesz wstążkę i użyjesz małego menu na górnym pasku.',
    'On a small screen you can hide the ribbon and use a compact menu instead.',
    'En pantallas pequeñas puedes ocultar la cinta y usar un menú compacto.',
  ],
  'whatsnew.v0_27.6': [
    'Nowe okno wyboru koloru ma pipetę, krycie i ostatnio używane kolory.',
    'The new colour picker has an eyedropper, opacity and your recent colours.',
    'El nuevo selector de color tiene cuentagotas, opacidad y los colores recientes.',
  ],
  'whatsnew.v0_27.7': [
    'Program zapamiętuje Twoje style tekstu — użyjesz ich też w następnym filmie.',
    'The program remembers your text styles, so you can use them in your next video too.',
    'El programa recuerda tus estilos de texto para que los uses también en el próximo vídeo.',
  ],
  'whatsnew.v0_27.8': [
    'Jednym kliknięciem wyrównasz głośność zaznaczonych klipów.',
    'Even out the loudness of the selected clips with one click.',
    'Iguala la sonoridad de los clips seleccionados con un clic.',
  ],
  'whatsnew.v0_27.9': [
    'Wczytaj plik LUT (.cube) i nadaj klipowi gotowy wygląd, na przykład filmowy.',
    'Load a LUT file (.cube) to give a clip a ready-made look, a cinematic one for example.',
    'Carga un archivo LUT (.cube) para dar a un clip un aspecto ya preparado, por ejemplo de cine.',
  ],
  'whatsnew.v0_27.10': [
    'Program sam da znać o nowej wersji i zainstaluje ją, gdy się zgodzisz.',
    'The program tells you about a new version and installs it when you agree.',
    'El programa te avisa de las versiones nuevas y las instala cuando tú quieras.',
  ],
  'whatsnew.v0_26.1': [
    'Szybki podgląd pomija podczas montażu ciężkie efekty — eksport ma zawsze pełną jakość.',
    'Fast preview skips heavy effects while you edit — the export always has full quality.',
    'La vista previa rápida omite los efectos pesados mientras editas — la exportación siempre tiene la calidad completa.',
  ],
  'whatsnew.v0_26.2': [
    'Przed eksportem program sprawdza, czy na dysku wystarczy miejsca.',
    'Before an export the program checks that there is enough room on the disk.',
    'Antes de exportar, el programa comprueba que haya espacio suficiente en el disco.',
  ],
  'whatsnew.v0_26.3': [
    'Nowy widżet ze statystykami trasy: dystans, czas, prędkość średnia i maksymalna.',
    'A new trip widget shows distance, time, average and top speed.',
    'Un widget nuevo con los datos del trayecto: distancia, tiempo, velocidad media y máxima.',
  ],
  'whatsnew.v0_26.4': [
    'Nowy widżet Lista kontrolna odhacza kolejne pozycje w wybranych momentach filmu.',
    'The new Checklist widget ticks off its items at the moments you choose.',
    'El nuevo widget Lista de control marca cada elemento en el momento que elijas.',
  ],
  'whatsnew.v0_26.5': [
    'Nowy licznik: liczba rośnie na ekranie do podanej wartości.',
    'A new counter: the number on the screen climbs to the value you set.',
    'Un contador nuevo: el número sube en pantalla hasta el valor que indiques.',
  ],
  'whatsnew.v0_26.6': [
    'Mgła, dym i drobinki kurzu dodadzą ujęciu nastroju.',
    'Fog, smoke and dust in the air add atmosphere to a shot.',
    'La niebla, el humo y las motas de polvo dan ambiente a un plano.',
  ],
  'whatsnew.v0_26.7': [
    'Wtyczki: zainstaluj paczkę, a w programie pojawią się nowe widżety.',
    'Plugins: install a package and new widgets appear in the program.',
    'Plugins: instala un paquete y aparecerán widgets nuevos en el programa.',
  ],
  'whatsnew.v0_26.8': [
    'Pliki, których nie da się montować od razu, program konwertuje przy imporcie.',
    'Files in formats that cannot be edited directly are converted on import.',
    'Los archivos que no se pueden editar directamente se convierten al importarlos.',
  ],
  'whatsnew.v0_24.1': [
    'Program sam znajdzie ujęcia w długim nagraniu i potnie je na sceny.',
    'The program finds the shots in a long recording and splits it into scenes.',
    'El programa encuentra los planos de una grabación larga y la divide en escenas.',
  ],
  'whatsnew.v0_24.2': [
    'Biblioteka gotowych efektów dźwiękowych — od kliknięć po oklaski i grzmot.',
    'A library of ready-made sound effects, from clicks to applause and thunder.',
    'Una biblioteca de efectos de sonido, desde clics hasta aplausos y truenos.',
  ],
  'whatsnew.v0_24.3': [
    'Śnieg, iskry, konfetti i inne nakładki dodasz do klipu jednym kliknięciem.',
    'Add snow, sparks, confetti and other overlays to a clip with one click.',
    'Añade nieve, chispas, confeti y otras superposiciones a un clip con un solo clic.',
  ],
  'whatsnew.v0_24.4': [
    'Teksty mogą mieć pulsującą poświatę albo połysk, który po nich przebiega.',
    'Texts can have a pulsing glow or a shine that sweeps across them.',
    'Los textos pueden tener un resplandor pulsante o un brillo que los recorre.',
  ],
  'whatsnew.v0_24.5': [
    'Dziesiątki gotowych stylów tekstu do tytułów, podpisów i napisów.',
    'Dozens of ready-made text styles for titles, captions and subtitles.',
    'Decenas de estilos de texto listos para títulos, rótulos y subtítulos.',
  ],
  'whatsnew.v0_24.6': [
    'Kafelki przejść pokazują na żywo, jak jedno ujęcie zmienia się w drugie.',
    'Transition tiles show live how one shot turns into the next.',
    'Las miniaturas de las transiciones muestran en movimiento cómo un plano da paso al siguiente.',
  ],
  'whatsnew.v0_24.7': [
    'Kreator miniaturek z gotowymi szablonami.',
    'A thumbnail creator with ready-made templates.',
    'Un creador de miniaturas con plantillas listas para usar.',
  ],
  'whatsnew.v0_24.8': [
    'To okno: tutaj przeczytasz, co nowego i co w planach.',
    'This window: read here what is new and what is planned.',
    'Esta ventana: aquí verás las novedades y los planes.',
  ],
  'whatsnew.v0_23.1': [
    'Stare filmy z DVD możesz teraz importować i montować.',
    'You can now import and edit your old DVD films.',
    'Ya puedes importar y editar tus antiguos vídeos en DVD.',
  ],
  'whatsnew.v0_23.2': [
    'Białe tło wokół logo lub rysunku zniknie jednym kliknięciem.',
    'Remove the white background around a logo or drawing with one click.',
    'Quita con un clic el fondo blanco de un logo o un dibujo.',
  ],
  'whatsnew.v0_23.3': [
    'Gdy program nagle się zamknie, przy następnym uruchomieniu odzyskasz niezapisany projekt.',
    'If the program is interrupted, you can recover your unsaved project at the next start.',
    'Si el programa se cierra de golpe, podrás recuperar el proyecto sin guardar al volver a abrirlo.',
  ],
  'whatsnew.v0_23.4': [
    'Nagrania zrobione w programie trafiają do folderu projektu.',
    'Recordings made in the program are kept in the project folder.',
    'Las grabaciones hechas en el programa se guardan en la carpeta del proyecto.',
  ],
  'whatsnew.v0_23.5': [
    'Zablokuj ścieżkę, aby przypadkiem niczego na niej nie przesunąć.',
    'Lock a track so that nothing on it moves by accident.',
    'Bloquea una pista para que nada se mueva en ella por accidente.',
  ],
  'whatsnew.v0_22.1': [
    'AI usuwa tło za osobą — zielone tło nie jest potrzebne.',
    'AI removes the background behind a person — no green screen needed.',
    'La IA elimina el fondo detrás de una persona — sin pantalla verde.',
  ],
  'whatsnew.v0_22.2': [
    'Folder projektu i folder eksportu otworzysz jednym kliknięciem.',
    'Open the project folder and the export folder with one click.',
    'Abre con un clic la carpeta del proyecto y la de exportación.',
  ],
  'whatsnew.v0_21.1': [
    'Stabilizacja uspokaja drgający obraz.',
    'Stabilisation steadies shaky footage.',
    'La estabilización corrige las grabaciones movidas.',
  ],
  'whatsnew.v0_21.2': [
    'Znak „?” przy ustawieniach wyjaśnia, do czego służą.',
    'The “?” next to the settings explains what they do.',
    'El signo «?» junto a los ajustes explica para qué sirven.',
  ],
  'whatsnew.v0_21.3': [
    'Redukcja szumów usuwa z nagrania szum, wiatr i przydźwięk.',
    'Noise reduction clears hiss, wind and hum from your recordings.',
    'La reducción de ruido limpia el siseo, el viento y los zumbidos de tus grabaciones.',
  ],
  'whatsnew.v0_21.4': [
    'Kilka klipów połączysz w jeden klip złożony i będziesz edytować je razem.',
    'Combine several clips into one compound clip and edit them together.',
    'Combina varios clips en un clip compuesto y edítalos juntos.',
  ],
  'whatsnew.v0_20.1': [
    'Ekran i głos nagrasz bez wychodzenia z programu.',
    'Record your screen and your voice without leaving the program.',
    'Graba la pantalla y tu voz sin salir del programa.',
  ],
  'whatsnew.v0_20.2': [
    'Klatki kluczowe animują pozycję, rozmiar i krycie klipu.',
    'Keyframes animate the position, size and opacity of any clip.',
    'Los fotogramas clave animan la posición, el tamaño y la opacidad de cualquier clip.',
  ],
  'whatsnew.v0_20.3': [
    'Podgląd pokazuje, jak film będzie wyglądał po eksporcie.',
    'The preview shows your video just as it will be exported.',
    'La vista previa muestra el vídeo tal como se exportará.',
  ],
  'whatsnew.v0_20.4': [
    'Klip możesz przyspieszyć albo płynnie zwolnić.',
    'Speed a clip up or slow it down smoothly.',
    'Acelera un clip o ralentízalo con fluidez.',
  ],
  'whatsnew.v0_24.9': [
    'Przed zamknięciem program pyta o niezapisane zmiany.',
    'The program asks about unsaved changes before it closes.',
    'Antes de cerrarse, el programa pregunta por los cambios sin guardar.',
  ],
} satisfies Texts;
