// The Qt application behind windows. Charts without a window need none.
#pragma once

// Makes one unless the host program has its own. False when the host runs a Qt application without graphics:
// there are no windows then.
bool StartApplication();
// False, too, when the library had to start without a display that nobody had done without on purpose.
bool CanShowWindows();
// What was copied ends with the program that it came from, unless the Qt application ends first: it hands
// everything to the clipboard manager. A host's own application does so anyway.
void EndApplicationWithProcess();
// True once the process ends. What answers for the host, such as an interpreter, is gone then: none of its
// functions is called any more.
bool ProcessEnds();
void NoteProcessEnd();
// False then, too, and when Qt ends before: charts that a host leaves behind end later, and must not touch
// widgets any more.
bool HasWidgets();
