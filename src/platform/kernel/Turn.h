// Threads take turns inside the library: what it shares among charts needs no other lock. Windows belong to
// one thread and need no turn; their functions let others have it while Qt runs the host's code.
#pragma once

// Held during a call from outside; calls within calls belong to the same turn.
class Turn {
public:
    Turn();
    ~Turn();
    Turn(const Turn &) = delete;
    Turn &operator=(const Turn &) = delete;
};

// Gives the turn away for a while: to let the host's code run, which may wait for other threads, or for a
// long step that touches nothing shared. Whoever comes meanwhile may do what a notified host may do.
class Interlude {
public:
    Interlude();
    ~Interlude();
    Interlude(const Interlude &) = delete;
    Interlude &operator=(const Interlude &) = delete;

private:
    const int before;
};
