// The faces and styles of the texts in a chart.
#include "chart/HelpTopics.h"
#include "dialogs/CustomizePages.h"
#include "dialogs/Pages.h"
#include "platform/gdi/Objects.h"

#include <algorithm>
#include <array>

namespace {

enum Control { TableLabel = 1022, TableFaces = 1021, Sample = 1084 };

// A face may carry the number of its character set: "Arial|238", with the separator character of the chart.
struct NamedFace {
    std::string Name;
    std::string CharSet; // with the separator before it; empty: that of the chart
};
// "Arial|238" gives "Arial" and "|238". The separator stays with the number so that TakeFace can
// simply append it to another name.
NamedFace SplitFace(const std::string &text, char separator)
{
    const size_t end = text.find(separator);
    return end == std::string::npos ? NamedFace{text, ""} : NamedFace{text.substr(0, end), text.substr(end)};
}

// Ties the controls of one text to its font in a StyleSet. The member pointer lets the same loops
// show and store all three fonts.
struct FontRow {
    int Faces;
    std::array<int, 3> Styles; // bold, italic, underlined
    FontSetting StyleSet::*Font;
};
constexpr FontRow fontRows[] = {
    {1009, {1010, 1011, 1012}, &StyleSet::MainTitleFont},
    {1013, {1014, 1015, 1016}, &StyleSet::SubtitleFont},
    {1017, {1018, 1019, 1020}, &StyleSet::LabelFont},
};
// The order must be that of FontRow::Styles, as both are read with the same index. ShowSample
// relies on it too, with 0 for bold, 1 for italic and 2 for underlined.
constexpr int FontSetting::*styleFields[] = {&FontSetting::Bold, &FontSetting::Italic,
                                             &FontSetting::Underline};

constexpr HelpTopics helpTopics = {110, 200, 280, 515};

class CPropPgFont : public ChartPage {
public:
    explicit CPropPgFont(RBaseEnt &chart) : ChartPage(141, chart), installed(InstalledFaces()) {}

protected:
    void OnInit() override
    {
        // Other charts have no table, so its face is hidden. It is still filled in OnEnter, and as
        // a hidden list is not changed by the user, OnLeave leaves its setting alone.
        const bool hasTable = Chart.ObjectType == QCGRAPH;
        ShowControl(TableLabel, hasTable);
        ShowControl(TableFaces, hasTable);
        SetText(Sample, "AaBbCcDdEeFfGg");
        SetHelpTopic(helpTopics.Of(Chart.ObjectType));
    }
    void OnEnter() override
    {
        for (const FontRow &row : fontRows) {
            const FontSetting &font = Chart.WorkingStyle.*row.Font;
            ShowFace(row.Faces, font.Face);
            for (size_t i = 0; i < row.Styles.size(); ++i)
                SetChecked(row.Styles[i], font.*styleFields[i] != 0);
        }
        ShowFace(TableFaces, Chart.WorkingStyle.TableDataFace);
        ShowSample(fontRows[0].Faces);
    }
    void OnControl(int id, ControlEvent event) override
    {
        if (event != ControlEvent::Selected && event != ControlEvent::Clicked)
            return;
        // A click on a style shows the face of its own row, so the sample follows the text that
        // was touched last.
        for (const FontRow &row : fontRows) {
            if (id == row.Faces || std::ranges::count(row.Styles, id))
                ShowSample(row.Faces);
        }
        if (id == TableFaces)
            ShowSample(TableFaces);
    }
    bool OnLeave() override;
    void KeepUsersSettings() override
    {
        // Just the fonts of this page are copied into the defaults; other settings of the style
        // set are not touched.
        for (const FontRow &row : fontRows)
            Chart.DefaultStyleSet.*row.Font = Chart.CustomStyleSet.*row.Font;
        Chart.DefaultStyleSet.TableDataFace = Chart.CustomStyleSet.TableDataFace;
    }

private:
    // A face of the chart that this machine lacks is in the list, too, so that it can stay.
    void ShowFace(int id, const std::string &face)
    {
        std::vector<ListEntry> entries;
        for (const std::string &name : installed)
            entries.push_back({name});
        const std::string name = SplitFace(face, Chart.SeparatorCharacter()).Name;
        // The search needs the installed faces in sorted order. A missing face is put in at its
        // sorted place, and the iterator is renewed because inserting makes the old one invalid.
        auto at = std::ranges::lower_bound(entries, name, {}, &ListEntry::Text);
        if (at == entries.end() || at->Text != name)
            at = entries.insert(at, {name});
        // The position is worked out before the entries are moved away, after which the iterator
        // would be of no use.
        const int selected = int(at - entries.begin());
        SetEntries(id, std::move(entries));
        Select(id, selected);
    }
    void ShowSample(int facesId)
    {
        FontSpec font;
        constexpr int height = 22, normal = 400, bold = 800;
        font.Height = height;
        font.Face = GetText(facesId);
        font.Weight = normal;
        // No row matches the face of the table, which has no styles, so its sample stays normal.
        for (const FontRow &row : fontRows) {
            if (row.Faces == facesId) {
                font.Weight = IsChecked(row.Styles[0]) ? bold : normal;
                font.Italic = IsChecked(row.Styles[1]);
                font.Underline = IsChecked(row.Styles[2]);
            }
        }
        SetTextFont(Sample, font);
    }
    // The texts stay in their character set when the user gives them another face.
    void TakeFace(int id, std::string &face) const
    {
        // The list shows names without a character set, so the old one is appended: "Arial|238"
        // changed to "Verdana" becomes "Verdana|238". An unchanged face keeps its text exactly.
        if (IsChanged(id))
            face = GetText(id) + SplitFace(face, Chart.SeparatorCharacter()).CharSet;
    }

    const std::vector<std::string> installed;
};

bool CPropPgFont::OnLeave()
{
    Commit([this] {
        StyleSet &kept = StyleSetForChanges(Chart);
        for (const FontRow &row : fontRows) {
            FontSetting &font = kept.*row.Font;
            TakeFace(row.Faces, font.Face);
            for (size_t i = 0; i < row.Styles.size(); ++i) {
                // Only what the user changed is written, so a style he did not touch keeps its
                // stored number, even one other than 0 or 1.
                if (IsChanged(row.Styles[i]))
                    font.*styleFields[i] = IsChecked(row.Styles[i]);
            }
        }
        TakeFace(TableFaces, kept.TableDataFace);
    });
    return true;
}

} // namespace

std::unique_ptr<DialogPage> MakeFontPage(RBaseEnt &chart)
{
    return MakePage<CPropPgFont>(chart);
}
