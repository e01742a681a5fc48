// The box turns by itself while a timer runs, and it is drawn with less detail while it moves.
#pragma once

class SGraph3D;

// Starts or stops the timer as the settings say, and brings the scroll bars to the view that the next image
// of the window shows. A build of that image begins with it.
void FollowViewSettings(SGraph3D &chart);

// After a step of the user or of the timer: draws the box anew and shows it.
void ShowNewView(SGraph3D &chart);

// The user is turning the box, until EndMovement. That comes by itself when no other step follows: the wheel
// has no end, and that of a scroll may get lost.
void BeginMovement(SGraph3D &chart);
void EndMovement(SGraph3D &chart);

void AnswerTimer(SGraph3D &chart, int timer);
// The next step of a box that turns by itself.
void TurnOneStep(SGraph3D &chart);
