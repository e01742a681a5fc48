// The clock by which a date axis writes its labels.
#pragma once

#include "chart/ChartRecord.h"

// While it lives, the chart's own settings decide on 12 or 24 hours, not the locale. The locale's texts for
// the halves of the day become small letters and stay so: labels are short of room.
class LabelClock {
public:
    explicit LabelClock(LocaleSettings &settings) : locale(settings), before(settings.TimeFormat24)
    {
        locale.TimeFormat24 = 0;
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
