// A chart without a window that a test reaches as a host does, and the diagnostics that a call reported.
#pragma once

#include "frame/Charts.h"
#include "platform/kernel/Resources.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

class PropertyChart {
public:
    explicit PropertyChart(int objectType) : PropertyChart(MakeChart(objectType)) {}
    explicit PropertyChart(ChartOwner chart) : handle(RegisterChart(std::move(chart), {})) {}
    ~PropertyChart()
    {
        if (FindChart(handle))
            QCdestroy(handle);
    }
    PropertyChart(const PropertyChart &) = delete;
    PropertyChart &operator=(const PropertyChart &) = delete;

    operator int() const { return handle; }
    RBaseEnt &operator*() const { return *FindChart(handle); }
    RBaseEnt *operator->() const { return FindChart(handle); }

    // Whether a change marked the chart since the last question.
    bool TakeMark() const { return std::exchange(FindChart(handle)->NeedsReinitialize, 0) != 0; }

    template <typename T> T Cell(unsigned id, int index) const
    {
        T value{};
        EXPECT_EQ(QCvgetcell(handle, id, index, &value), 1) << id << " at " << index;
        return value;
    }

private:
    int handle = 0;
};

// Collects the diagnostics while it lives.
class Diagnostics {
public:
    Diagnostics()
    {
        Texts().clear();
        SetDebugOutput([](const char *text) { Texts().push_back(text); });
        Switch(1);
    }
    ~Diagnostics()
    {
        Switch(0);
        SetDebugOutput(nullptr);
    }
    // The single text reported since the last question; empty when there was none.
    static std::string Take()
    {
        EXPECT_LE(Texts().size(), 1u);
        std::string text = Texts().empty() ? "" : Texts().front();
        Texts().clear();
        return text;
    }

private:
    static void Switch(int on) { QCnset(PropertyChart(QCGRAPH), QCP_nDEBUGOUTPUT, on); }
    static std::vector<std::string> &Texts()
    {
        static std::vector<std::string> texts;
        return texts;
    }
};
