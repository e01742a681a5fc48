// What the axis numbers of all charts have in common: the letter for a power of ten taken out of them, and
// the host's chance to rewrite each one.
#include "chart/RBaseEnt.h"
#include "platform/kernel/Characters.h"
#include "platform/kernel/Numbers.h"

#include <cstring>

std::string RBaseEnt::ExponentSuffix(int exponent) const
{
    // UnitPrefixes has one letter and a blank for each of the powers -12, -9, -6, -3, 3, 6, 9 and 12.
    constexpr int largest = 12, steps = 4;
    if (exponent == 0)
        return {};
    if (exponent % 3 == 0 && exponent >= -largest && exponent <= largest) {
        const int step = exponent / 3 + steps;
        const size_t place = size_t(exponent < 0 ? step : step - 1) * 2;
        const std::string prefixes = Readable(*this, UnitPrefixes);
        const std::string_view rest = std::string_view(prefixes).substr(CutText(prefixes, place).size());
        if (!rest.empty())
            return std::string(FirstLetter(rest));
    }
    return "e" + FormatInt(exponent);
}

std::string RBaseEnt::ExchangeGridNumber(int kind, int index, double value, const std::string &text)
{
    if (!HasWindow())
        return text;
    CustomGridNumberRec &record = CustomGridNumber;
    constexpr size_t room = sizeof record.Text - 1;
    record = {kind, index, value, {}};
    const std::string offered(CutHostTextToBytes(ForHost(*this, text), room, EncodingOf(*this)));
    std::memcpy(record.Text, offered.data(), offered.size());

    if (!NotifyParent(NotifyCustomGridNumber))
        return text;

    // A text that fills the field may have been cut, so the host cannot have meant it.
    constexpr size_t longestAnswer = 45;
    record.Text[room] = 0;
    const std::string answer = record.Text;
    return answer == offered || answer.size() > longestAnswer ? text : Readable(*this, answer);
}
