/*
 * Offers a printer's papers and sources and the two orientations, and writes the choice into the
 * caller's PageSetup only when OK is clicked. List and Take are a pair: the row number in a list
 * is the index in the vector of abilities, so both need the same vector in the same order.
 */
#include "dialogs/PrinterSetup.h"

#include <algorithm>

namespace {

enum Control {
    PaperChoice = 1074,
    SourceLabel = 1075,
    SourceChoice = 1077,
    Portrait = 1082,
    Landscape = 1083
};
constexpr int Template = 132;

class PrinterSetup : public Dialog {
public:
    PrinterSetup(const PrinterAbilities &printer, PageSetup &chosen)
        : Dialog(Template), abilities(printer), setup(chosen)
    {
    }

protected:
    void OnInit() override
    {
        List(PaperChoice, abilities.Papers, setup.Paper);
        List(SourceChoice, abilities.Sources, setup.Source);
        // A printer that names no sources shows neither the label nor the list.
        for (const int id : {SourceLabel, SourceChoice})
            ShowControl(id, !abilities.Sources.empty());
        SetChecked(setup.IsLandscape ? Landscape : Portrait, true);
    }

    void OnControl(int id, ControlEvent event) override
    {
        if (id == OkButton && event == ControlEvent::Clicked) {
            // Written before the base class handles the click, so that the set-up is complete when
            // Run returns OkButton.
            Take(PaperChoice, abilities.Papers, setup.Paper);
            Take(SourceChoice, abilities.Sources, setup.Source);
            setup.IsLandscape = IsChecked(Landscape);
        }
        Dialog::OnControl(id, event);
    }

private:
    template <class Choice> void List(int id, const std::vector<Choice> &choices, const Choice &chosen)
    {
        std::vector<ListEntry> entries;
        for (const Choice &choice : choices)
            entries.push_back({choice.Name});
        SetEntries(id, entries);
        const auto found = std::ranges::find(choices, chosen.Keyword, &Choice::Keyword);
        // A keyword that the printer lacks gives -1, no selection, and Take then keeps the old
        // value.
        Select(id, found == choices.end() ? -1 : int(found - choices.begin()));
    }
    template <class Choice> void Take(int id, const std::vector<Choice> &choices, Choice &chosen) const
    {
        if (const int entry = Selected(id); entry >= 0 && size_t(entry) < choices.size())
            chosen = choices[size_t(entry)];
    }

    const PrinterAbilities &abilities;
    PageSetup &setup;
};

} // namespace

bool ChoosePageSetup(HWND owner, const PrinterAbilities &abilities, PageSetup &setup)
{
    return std::make_shared<PrinterSetup>(abilities, setup)->Run(owner) == OkButton;
}
