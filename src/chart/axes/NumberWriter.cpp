/*
 * Measures and draws a number piece by piece along a level or turned line. Length and Draw take
 * the same pieces, fonts and gap, so a change to one belongs in the other too, or the measured
 * length no longer fits the drawn text.
 */
#include "chart/axes/NumberWriter.h"

#include <algorithm>

NumberWriter::NumberWriter(const RBaseEnt &chart, CharSize size, TextDirection textDirection)
    : direction(textDirection),
      numberFont(chart.CreateChartFont(size, chart.WorkingStyle.LabelFont, textDirection)),
      powerFont(chart.CreateChartFont(PowerSize(size), chart.WorkingStyle.LabelFont, textDirection))
{
}

// Along a turned number the raised exponent needs some air.
int NumberWriter::GapBeforePower(const NumberPieces &number) const
{
    // A mantissa 30 wide gets 3 + 4 = 7; from 40 on the gap stays 8.
    return direction == LevelText || number.Exponent.empty()
               ? 0
               : std::min(numberFont.TextWidth(number.Mantissa) / 10, 4) + 4;
}

int NumberWriter::Length(const NumberPieces &number) const
{
    return numberFont.TextWidth(number.Prefix) + numberFont.TextWidth(number.Mantissa) +
           GapBeforePower(number) + powerFont.TextWidth(number.Exponent) +
           numberFont.TextWidth(number.Suffix);
}

void NumberWriter::Draw(RBaseEnt &chart, DeviceContext &dc, POINT start, const NumberPieces &number) const
{
    // Moves this call's own copy of `start` past each piece, so the calls below must keep reading
    // order.
    const auto draw = [&](const std::string &text, const Font &font, int gap = 0) {
        if (text.empty())
            return;
        dc.SelectFont(font);
        chart.DrawLabelText(dc, start.x, start.y, text);
        const int length = font.TextWidth(text) + gap;
        if (direction == LevelText)
            start.x += length;
        else
            start.y += direction == UpwardText ? -length : length;
    };
    draw(number.Prefix, numberFont);
    draw(number.Mantissa, numberFont, GapBeforePower(number));
    // Top alignment is what raises the exponent: its smaller font starts at the mantissa's upper
    // edge.
    draw(number.Exponent, powerFont);
    draw(number.Suffix, numberFont);
}
