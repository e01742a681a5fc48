// The sizes of an image: text, pens, shadows and margins follow from its extent and the font-size setting,
// and the titles take their strip of it.
#include "chart/RBaseEnt.h"
#include "chart/Rounding.h"
#include "chart/text/TextHeight.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int Settings = 9; // font-size settings 0-7, and one for all others

// Text height as a part of the base length, for fonts that grow with the image.
constexpr float proportional[Settings] = {0.039f, 0.028f, 0.02f,  0.014f, 0.009f,
                                          0.006f, 0.006f, 0.006f, 0.006f};
// Text height as a part of the image width, for fixed fonts on a page of unknown resolution.
constexpr float fixedOnPage[Settings] = {0.039581f,  0.027988f,  0.0197906f, 0.013994f, 0.0088506f,
                                         0.0062583f, 0.0062583f, 0.0062583f, 0.0062583f};
// Characters per inch, for fixed fonts at the resolution that the host gave, and at that of the device.
constexpr int perInchOfHost[Settings] = {12, 14, 18, 20, 22, 24, 30, 50, 60};
constexpr int perInchOfDevice[Settings] = {14, 18, 25, 30, 35, 40, 45, 50, 60};
// Character width in pixels, for fixed fonts in a window.
constexpr float fixedInWindow[Settings] = {8, 7, 6, 5, 4, 3, 2, 1, 0.1f};

template <typename T> T Choose(const T (&values)[Settings], int setting)
{
    return values[setting < 0 || setting >= Settings ? Settings - 1 : setting];
}

// Width and height count alike up to a point: a very wide image has the texts of one five times its height.
int BaseLength(Extent extent)
{
    const auto [width, height] = extent;
    if (width < height)
        return width + (height - width) / 2;
    if (width < 5 * height)
        return height + (width - height) / 2;
    return 3 * height;
}

struct FontSizer {
    const RBaseEnt &chart;
    int setting;

    CharSize Size() const
    {
        if (!chart.FixedFontSize)
            return Proportional();
        if (!chart.TargetImageSize.Width)
            return FixedInWindow();
        const POINT host = chart.ResolutionOverride;
        if (host.x && host.y)
            return FixedOnDevice(host, Choose(perInchOfHost, setting));
        const POINT device = chart.DevicePixelsPerInch;
        if (device.x && device.y)
            return FixedOnDevice(device, Choose(perInchOfDevice, setting));
        return TextOfHeight(
            TruncToInt(double(chart.LogicalExtent.Width) * Choose(fixedOnPage, setting) * chart.TextScale));
    }

    // Of texts that grow with the image.
    double ExactHeight() const
    {
        return double(BaseLength(chart.LogicalExtent)) * Choose(proportional, setting) * chart.TextScale;
    }

private:
    CharSize ByWidth(int width, double aspect = 1) const
    {
        return {TruncToInt(width / double(WidthPerHeight) * aspect), width};
    }

    CharSize Proportional() const
    {
        const int height = Scaled(BaseLength(chart.LogicalExtent), Choose(proportional, setting));
        return TextOfHeight(Scaled(height, chart.TextScale));
    }

    CharSize FixedInWindow() const
    {
        constexpr int largeExport = 3000;
        const int imageWidth = chart.ImageSize.Width;
        double pixels = Choose(fixedInWindow, setting);
        // A large export keeps the proportions of the window, a little smaller.
        if (chart.FixedFontReferenceWidth && imageWidth >= largeExport)
            pixels = TruncToInt(imageWidth * pixels / chart.FixedFontReferenceWidth * 0.9f);
        return ByWidth(TruncToInt(pixels * chart.TextScale));
    }

    CharSize FixedOnDevice(POINT perInch, int charactersPerInch) const
    {
        const double pixels = double(perInch.x) / charactersPerInch;
        const double perPixel = double(chart.LogicalExtent.Width) / chart.TargetImageSize.Width;
        return ByWidth(TruncToInt(perPixel * pixels * chart.TextScale), double(perInch.y) / perInch.x);
    }
};

} // namespace

CharSize RBaseEnt::TextSizeAt(int fontSizeSetting) const
{
    return FontSizer{*this, fontSizeSetting}.Size();
}

double ExactTextHeight(const RBaseEnt &chart)
{
    constexpr int mostRounded = 2; // more: the texts have another size for some reason
    const double exact = FontSizer{chart, chart.TextStep}.ExactHeight();
    return !chart.FixedFontSize && std::abs(exact - chart.TextSize.Height) < mostRounded
               ? exact
               : chart.TextSize.Height;
}

void RBaseEnt::ComputeFontSizes()
{
    const Extent extent = LogicalExtent;
    TextSize = TextSizeAt(TextStep);
    if (TextHeightLimit && TextHeightLimit < TextSize.Height)
        TextSize = {TextHeightLimit, TruncToInt(double(TextSize.Width) * TextHeightLimit / TextSize.Height)};

    auto shadowDepth = [&](int borderStyle) {
        if (borderStyle != ShadowBorder)
            return CharSize{};
        const int depth = TruncToInt(extent.Width * 0.035 / 7);
        return CharSize{depth, depth};
    };
    ShadowDepth = shadowDepth(GraphBorderStyle);
    for (TableAnnotation &table : Tables)
        table.ShadowDepth = shadowDepth(table.BorderStyle);

    constexpr int largeImage = 2000; // below it a thin line is one pixel
    const double lineUnit = extent.Width * double(0.0276759f);
    const bool isSmall = ImageSize.Width < largeImage && ImageSize.Height < largeImage;
    LineWidths.Thin = isSmall ? 1 : TruncToInt(lineUnit * 0.06f);
    LineWidths.Thick = TruncToInt(lineUnit * 0.11f);

    constexpr int largestMargin = 10000;
    for (int *margin : {&ImageMargins.Left, &ImageMargins.Right, &ImageMargins.Top, &ImageMargins.Bottom})
        if (*margin < -largestMargin || *margin > largestMargin)
            *margin = 0;
    // Margins are percentages of the nominal text height.
    const double textHeight = TextSize.Width / double(WidthPerHeight);
    auto across = [&](int percent) { return TruncToInt(textHeight * percent / 100); };
    auto down = [&](int percent) {
        return TruncToInt(std::int64_t(TextSize.Width) * percent / 100 / double(WidthPerHeight));
    };
    MarginRect = {across(ImageMargins.Left), down(ImageMargins.Top),
                  extent.Width - across(ImageMargins.Right), extent.Height - down(ImageMargins.Bottom)};
    GraphRect = MarginRect;
}

void RBaseEnt::ReserveTitleSpace()
{
    constexpr double mainTitleFactor = 1.5;
    auto scaled = [&](double factor) {
        return CharSize{TruncToInt(TextSize.Height * factor), TruncToInt(TextSize.Width * factor)};
    };
    TitleSizes = {scaled(mainTitleFactor * TitleScale), scaled(TitleScale)};

    auto lines = [&](int place) {
        return TruncToInt(double(TextSize.Height) * TitleLineScales[size_t(place)] *
                          ExtraTitleLines[size_t(place)].GetSize());
    };
    const int above = lines(0), below = lines(1);
    GraphRect.top += (MainTitle.empty() ? 0 : TitleSizes[0].Height) +
                     (Subtitle.empty() ? 0 : TitleSizes[1].Height) + above;
    GraphRect.bottom -= below;
    if (!MainTitle.empty() || !Subtitle.empty() || above || below)
        GraphRect.top += TitleSizes[1].Height / 4;
}

CharSize RBaseEnt::FitFontToWidth(const FontTextSpec &text, int maxWidth) const
{
    constexpr int rounds = 20;
    constexpr float shrink = 0.9f;
    FontTextSpec fitted = text;
    auto scale = [&](float factor) {
        fitted.Size = {Scaled(fitted.Size.Height, factor), Scaled(fitted.Size.Width, factor)};
        return MeasureTextWidth(fitted);
    };
    int width = MeasureTextWidth(fitted);
    if (width > maxWidth)
        width = scale(float(maxWidth) / float(width));
    for (int round = 0; round < rounds && width > maxWidth; ++round)
        width = scale(shrink);
    return fitted.Size;
}
