// Which slices of a pie stand out, or are drawn at all: a choice that only users have.
#include "dialogs/CustomizePages.h"
#include "dialogs/Pages.h"
#include "platform/kernel/Resources.h"
#include "types/pie/PieSettings.h"

#include <array>

namespace {

enum Control { ModeRadios = 1527, SliceList = 1524 };
constexpr int Modes = 3;

class CPropPgSlices : public ChartPage {
public:
    // The cast is not checked, so the page may be made only for a pie.
    explicit CPropPgSlices(RBaseEnt &chart) : ChartPage(144, chart), pie(static_cast<PieChart &>(chart)) {}

protected:
    void OnEnter() override
    {
        SetEntries(SliceList, pie.PointCount,
                   [this](int i) { return Readable(pie, pie.PointLabels.GetLabel(i)); });
        // Each mode has its own list, so switching the radio buttons back and forth loses no
        // selection. The chart keeps its lists until OnLeave commits these copies.
        chosen = {NCUIntArray(), pie.ExplodeSliceList, pie.ChartSliceList};
        for (int mode = 0; mode < Modes; ++mode)
            SetChecked(ModeRadios + mode, mode == pie.WorkingPieSet.SliceMode);
        ShowSlices();
    }
    void OnControl(int id, ControlEvent event) override
    {
        if (id == SliceList && event == ControlEvent::Selected)
            TakeSlices();
        else if (event == ControlEvent::Clicked)
            ShowSlices();
    }
    bool OnLeave() override;

private:
    // Not below AllSlices, even when no radio button is checked, so that it can index chosen.
    int Mode() const { return std::max(CheckedRadio(ModeRadios, Modes), int(AllSlices)); }
    void ShowSlices()
    {
        EnableControl(SliceList, Mode() != AllSlices);
        SelectAll(SliceList, SortedEntries(chosen[size_t(Mode())]));
    }
    void TakeSlices() { chosen[size_t(Mode())] = ListOf(AllSelected(SliceList)); }

    PieChart &pie;
    std::array<NCUIntArray, Modes> chosen; // by mode; the first stays empty
};

bool CPropPgSlices::OnLeave()
{
    constexpr size_t fewest = 2;
    // One charted slice or none is too few: Cancel keeps the user on the page, the other answer
    // goes back to AllSlices.
    const bool tooFew = Mode() == ChartedSlices && AllSelected(SliceList).size() < fewest;
    if (tooFew) {
        if (AskOkOrCancel(WindowHandle(), "", LoadString(62129)) == MessageAnswer::Cancel)
            return false;
        for (int mode = 0; mode < Modes; ++mode)
            SetChecked(ModeRadios + mode, mode == AllSlices);
        // Mode() reads the radio buttons, so from here on it gives AllSlices, to the list as well
        // as to the commit.
        ShowSlices();
    }
    Commit([&] {
        // After that step back the mode is written whatever IsChanged says, as the buttons were
        // set by code and not by the user.
        if (!tooFew && !IsChanged(SliceList) && !IsChanged(ModeRadios, Modes))
            return;
        ChangeSetting(pie, InPieSet<&PieSet::SliceMode>, Mode());
        pie.ExplodeSliceList = chosen[ExplodedSlices];
        pie.ChartSliceList = chosen[ChartedSlices];
    });
    return true;
}

} // namespace

std::unique_ptr<DialogPage> MakeSlicesPage(RBaseEnt &chart)
{
    return MakePage<CPropPgSlices>(chart);
}
