// The dates that a Graph makes for its points from a start and an interval.
#pragma once

// How they follow one another.
struct DateRule {
    int Mode, Interval, PointsPerDay, SkipWeekends; // DateTimeMode and so on
    bool operator==(const DateRule &) const = default;
};

// Walks from date to date.
class DateSequence {
public:
    // Begins some steps behind the start.
    DateSequence(const DateRule &rule, double start, int steps = 0);
    double Next();
    double Last() const { return Date; }
    double TimeOfDay() const { return Time; }

    DateRule Rule;

private:
    double At(int step) const;
    double NextTime();
    void NextDay();
    void NextMonth();

    double Day;
    double Time;
    bool RunsThroughNight;
    double Date = 0;
    int DayOfMonth = 0; // of the first date
    int Step = 0;
};

class BaseGrph;

// Tells the dates of a stored chart from those of its host, which stay.
void RecognizeMadeDates(BaseGrph &chart);

// Whether the double X list holds nothing but what the chart has found out about the host's dates in the
// other one.
bool RepeatsHostDates(const BaseGrph &chart);

// While a running Graph gets new points, its dates go on with them.
void AppendMadeDates(BaseGrph &chart, int count);

// The host has dates of its own for points that it has just appended. False when the chart has made none for
// them.
bool TakeBackMadeDates(BaseGrph &chart, int count);
