// The clock by which a date axis writes its labels.
#pragma once

#include "graph2d/BaseGrph.h"

// While it lives, days are written in one order everywhere, and the chart's own settings decide on 12 or 24
// hours; where they leave that open, the locale does. Its texts for the halves of the day become small
// letters and stay so: labels are short of room.
class LabelClock {
public:
    explicit LabelClock(BaseGrph &chart) : locale(chart.Locale), before(chart.Locale.TimeFormat24)
    {
        locale.TimeFormat24 = before && !chart.DateHourStyle ? int(LocaleSettings::HoursOnly24) : 0;
        for (std::string *text : {&locale.AmText, &locale.PmText}) {
            for (char &letter : *text)
                letter = letter >= 'A' && letter <= 'Z' ? char(letter - 'A' + 'a') : letter;
        }
    }
    ~LabelClock() { locale.TimeFormat24 = before; }
    LabelClock(const LabelClock &) = delete;
    LabelClock &operator=(const LabelClock &) = delete;

private:
    LocaleSettings &locale;
    const int before;
};
