// The titles around the graph: main title, subtitle and the host's extra lines. A text may be divided into a
// left, a centred and a right part.
#include "chart/RBaseEnt.h"
#include "chart/Rounding.h"
#include "chart/text/Parts.h"

#include <algorithm>

namespace {

// An empty Charset makes CreateChartFont take the chart's own.
struct TitleRow {
    std::string Text = {};
    FontSetting Font;
    std::optional<int> Charset = {};
    CharSize Size = {};
    int Top = 0;
    HotSpotType Type = HotSpotMainTitle;
    int Line = 0;
    bool HotSpots = false;
};

class TitlePainter {
public:
    TitlePainter(RBaseEnt &target, DeviceContext &context) : chart(target), dc(context) {}

    // One part stands in the centre, two at the left and the centre, three also at the right. The
    // row's size must be fitted before, as no width is checked here.
    void Draw(const TitleRow &row)
    {
        dc.SelectFont(chart.CreateChartFont(row.Size, row.Font, 0, row.Charset));
        const auto parts = SplitText(row.Text, chart.SeparatorCharacter());
        const int center = chart.LogicalExtent.Width / 2;
        if (parts.size() == 1) {
            DrawPart(row, 0, parts[0], center, TA_CENTER);
            return;
        }
        DrawPart(row, 0, parts[0], chart.MarginRect.left, TA_LEFT);
        if (parts.size() == 2)
            return;
        DrawPart(row, 1, parts[1], center, TA_CENTER);
        // Everything behind the second separator belongs to the right part.
        const std::string_view text = row.Text;
        constexpr float rightGap = 0.002f;
        // The parts are views into row.Text, so the distance between the pointers is an offset in
        // it. With | as separator, A|B|C|D gives offset 4 and thus C|D.
        DrawPart(row, 2, text.substr(size_t(parts[2].data() - text.data())),
                 chart.MarginRect.right - Scaled(chart.LogicalExtent.Width, rightGap), TA_RIGHT);
    }

private:
    void DrawPart(const TitleRow &row, int part, std::string_view text, int x, unsigned align)
    {
        // An empty part gets no hot spot either, but the others keep their numbers: in |B the B is
        // still part 1.
        if (text.empty())
            return;
        const std::string copy(text);
        dc.SetTextAlign(TA_TOP | align);
        chart.DrawShadowedText(dc, x, row.Top, copy, row.Font.Bold);
        if (!row.HotSpots)
            return;
        const int width = chart.MeasureTextWidth({row.Size, row.Font, copy});
        // x is the point that the alignment refers to: at 500, a centred text 200 wide spans 400
        // to 600, a right-aligned one 300 to 500.
        const int left = align == TA_CENTER ? x - width / 2 : align == TA_RIGHT ? x - width : x;
        chart.HotSpotLists[TitlesAndNumbers].Add(
            {left, row.Top, left + width, row.Top + row.Size.Height, row.Type, row.Line, part});
    }

    RBaseEnt &chart;
    DeviceContext &dc;
};

} // namespace

void RBaseEnt::DrawTitles()
{
    DeviceContext *dc = LayerContext(FrameLayer);
    if (!dc)
        return;
    const StateGuard guard(*dc);
    dc->SetBkMode(TRANSPARENT);
    // DrawTextShadow chooses the shades by this stored colour, so it must be set before a row is
    // painted.
    SetTextColor(*dc, WorkingColors.DeskForeColor);
    TitlePainter painter(*this, *dc);

    constexpr float widestTitle = 0.98f;
    const int maxWidth = Scaled(LogicalExtent.Width, widestTitle);
    auto fit = [&](const TitleRow &row, CharSize size) {
        constexpr int spareCharacters = 2;
        return FitFontToWidth({size, row.Font, row.Text, spareCharacters}, maxWidth);
    };

    int y = MarginRect.top;
    CharSize largest = TitleSizes[1];
    if (!MainTitle.empty()) {
        TitleRow row = {.Text = ReadableMainTitle(*this),
                        .Font = WorkingStyle.MainTitleFont,
                        .Charset = OwnCharSetOfMainTitle(*this),
                        .HotSpots = TitleHotSpots != 0};
        // The face's name ends before the separator. This has to precede fit, which gets the font,
        // and relies on a separator being there: resize throws when find gives npos.
        if (row.Charset)
            row.Font.Face.resize(row.Font.Face.find(SeparatorCharacter()));
        row.Size = largest = fit(row, TitleSizes[0]);
        // A smaller title is centred in its planned height: 18 in 30 leaves 6 above. Since y still
        // advances by 30, what follows does not depend on the fit.
        row.Top = y + (TitleSizes[0].Height - row.Size.Height) / 2;
        painter.Draw(row);
        y += TitleSizes[0].Height;
    }
    if (!Subtitle.empty()) {
        TitleRow row = {.Text = Readable(*this, Subtitle),
                        .Font = WorkingStyle.SubtitleFont,
                        .Type = HotSpotSubtitle,
                        .HotSpots = TitleHotSpots != 0};
        row.Size = fit(row, TitleSizes[1]);
        // The subtitle never gets higher than the main title: if that shrank to 18 and the
        // subtitle would fit at 20, it takes 18 too.
        if (row.Size.Height > largest.Height)
            row.Size = largest;
        row.Top = y + (TitleSizes[1].Height - row.Size.Height) / 2;
        painter.Draw(row);
        y += TitleSizes[1].Height;
    }

    // Lines above follow the titles downward, lines below grow upward from the margin.
    auto drawLines = [&](size_t place, HotSpotType type, bool hotSpots) {
        const NCLabelArray &lines = ExtraTitleLines[place];
        const CharSize size = {Scaled(TextSize.Height, TitleLineScales[place]),
                               Scaled(TextSize.Width, TitleLineScales[place])};
        for (int line = 0; line < lines.GetSize(); ++line) {
            TitleRow row = {.Text = Readable(*this, lines.GetAt(line)),
                            .Font = WorkingStyle.SubtitleFont,
                            .Type = type,
                            .Line = line,
                            .HotSpots = hotSpots};
            row.Size = fit(row, size);
            row.Top = place == 0 ? y + line * size.Height : MarginRect.bottom - (line + 1) * size.Height;
            painter.Draw(row);
        }
    };
    drawLines(0, HotSpotTopLine, TopLineHotSpots != 0);
    drawLines(1, HotSpotBottomLine, BottomLineHotSpots != 0);
}
