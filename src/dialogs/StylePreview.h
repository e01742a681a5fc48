// A chart that shows the style in which it will be printed, until that is over.
#pragma once

#include "chart/state/UserSettings.h"

class StylePreview {
public:
    explicit StylePreview(RBaseEnt &shown) : chart(shown) {}

    void Show(int viewingStyle);
    void End(); // nothing to do for a chart that is gone

private:
    struct Settings {
        SettingCopy Copy; // that holds the style
        int ViewingStyle;
        int MonochromeSymbols; // follow the style
    };
    RBaseEnt &chart;
    std::optional<Settings> before;
    int preview = 0; // the style that is shown meanwhile
};
