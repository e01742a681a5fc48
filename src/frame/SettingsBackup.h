// A change of a whole chart happens altogether or not at all: unless it is finished, the chart becomes what
// it was. That takes no memory, which may be what the change has failed for.
#pragma once

#include "chart/RBaseEnt.h"
#include "graph2d/Graph2DRecord.h"
#include "types/graph3d/Graph3DRecord.h"
#include "types/pie/PieRecord.h"
#include "types/polar/PolarRecord.h"

#include <optional>
#include <tuple>
#include <type_traits>
#include <utility>

class SettingsBackup {
public:
    explicit SettingsBackup(RBaseEnt &chart)
        : copies(CopyOf<ChartRecord>(chart), CopyOf<Graph2DRecord>(chart), CopyOf<PolarRecord>(chart),
                 CopyOf<PieRecord>(chart), CopyOf<Graph3DRecord>(chart))
    {
    }
    ~SettingsBackup()
    {
        if (!isFinished)
            std::apply([](auto &...copy) { (copy.PutBack(), ...); }, copies);
    }
    SettingsBackup(const SettingsBackup &) = delete;
    SettingsBackup &operator=(const SettingsBackup &) = delete;

    void Finish() { isFinished = true; }

private:
    // Of the part that some types of charts have.
    template <typename Record> struct CopyOf {
        explicit CopyOf(RBaseEnt &chart) : Place(dynamic_cast<Record *>(&chart))
        {
            if (Place)
                Before = *Place;
        }
        void PutBack()
        {
            static_assert(std::is_nothrow_move_assignable_v<Record>);
            if (Place)
                *Place = std::move(*Before);
        }
        Record *Place;
        std::optional<Record> Before;
    };

    std::tuple<CopyOf<ChartRecord>, CopyOf<Graph2DRecord>, CopyOf<PolarRecord>, CopyOf<PieRecord>,
               CopyOf<Graph3DRecord>>
        copies;
    bool isFinished = false;
};
