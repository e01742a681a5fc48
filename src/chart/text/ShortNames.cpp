#include "chart/text/ShortNames.h"

#include "chart/text/Parts.h"
#include "platform/kernel/Characters.h"

#include <algorithm>
#include <cctype>
#include <map>
#include <optional>
#include <set>

namespace {

constexpr std::string_view Dots = "...";

// What is left of a name: its beginning, a piece from its middle and its end, with dots between them.
struct Remains {
    std::string_view Beginning, Piece, End;

    std::string Text() const
    {
        std::string text(Beginning);
        text += Dots;
        if (!Piece.empty())
            text.append(Piece) += Dots;
        return text.append(End);
    }

    // Whether a reader may take it for the name: dots can stand for anything.
    bool CouldMean(std::string_view name) const
    {
        if (!name.starts_with(Beginning))
            return false;
        name.remove_prefix(Beginning.size());
        if (!name.ends_with(End))
            return false;
        name.remove_suffix(End.size());
        return name.find(Piece) != name.npos;
    }
};

// Numbers have points and commas.
bool IsInWord(char byte)
{
    return (byte & 0x80) || std::isalnum(static_cast<unsigned char>(byte)) || byte == '.' || byte == ',';
}

// The places at which one of the names stops being like another one.
std::set<size_t> FindDifferences(std::vector<std::string> names)
{
    std::sort(names.begin(), names.end());
    std::set<size_t> places;
    for (size_t i = 1; i < names.size(); ++i) {
        const std::string &name = names[i], &before = names[i - 1];
        const auto differing = std::mismatch(name.begin(), name.end(), before.begin(), before.end()).first;
        places.insert(size_t(differing - name.begin()));
    }
    return places;
}

class NameCutter {
public:
    NameCutter(const std::vector<std::string> &all, size_t index, const FitsName &fitsName)
        : Index(index), names(all), name(all[index]),
          fits([&fitsName, index](const std::string &text) { return fitsName(index, text); })
    {
    }

    bool Fits() const { return fits(std::string(name)); }
    Remains Beginning() const { return PieceFrom(0); }

    // The longest one that fits behind a beginning.
    Remains End(std::string_view beginning = {}) const
    {
        const std::string_view rest = name.substr(beginning.size());
        const auto without = [&](std::string_view cut) {
            return Remains{beginning, {}, rest.substr(cut.size())};
        };
        const std::string_view cut =
            LongestFitting(rest, [&](std::string_view longer) { return !fits(without(longer).Text()); });
        return without(rest.substr(0, cut.size() + FirstLetter(rest.substr(cut.size())).size()));
    }

    // What tells it from the others: its end, a word that they do not have there, or else any letters.
    std::optional<std::string> Difference(const std::set<size_t> &places) const
    {
        if (const Remains end = End(); IsClear(end))
            return end.Text();
        const std::set<size_t> words = WordsAt(places);
        for (const size_t start : words) {
            for (const Remains &text : {PieceFrom(start), PieceFrom(start, {}, true)}) {
                if (IsClear(text))
                    return text.Text();
            }
        }
        for (const size_t place : places) {
            if (const Remains text = PieceFrom(CutToBytes(name, place).size()); IsClear(text))
                return text.Text();
        }
        if (const std::string word = FirstWord(); !word.empty())
            return word;
        constexpr size_t longestBeginning = 6;
        for (size_t size = 1; size <= longestBeginning && size < name.size(); ++size) {
            const std::string_view beginning = CutText(name, size);
            if (const Remains text = End(beginning); IsClear(text))
                return text.Text();
            for (auto start = words.upper_bound(beginning.size()); start != words.end(); ++start) {
                if (const Remains text = PieceFrom(*start, beginning); IsClear(text))
                    return text.Text();
            }
        }
        return std::nullopt;
    }

    // It fits and can mean no other name.
    bool IsClear(const Remains &text) const
    {
        return fits(text.Text()) && std::ranges::none_of(names, [&](const std::string &other) {
                   return other != name && text.CouldMean(other);
               });
    }

    const size_t Index;

private:
    // Where they begin.
    std::set<size_t> WordsAt(const std::set<size_t> &places) const
    {
        std::set<size_t> starts;
        for (size_t start : places) {
            start = std::min(start, name.size());
            while (start > 0 && IsInWord(name[start - 1]))
                --start;
            starts.insert(start);
        }
        return starts;
    }

    // The longest piece that fits behind a beginning, and before an end of the same length.
    Remains PieceFrom(size_t start, std::string_view beginning = {}, bool withEnd = false) const
    {
        const std::string_view rest = name.substr(start);
        const auto with = [&](std::string_view piece) -> Remains {
            if (piece.size() == rest.size())
                return {beginning, {}, piece};
            const std::string_view end =
                withEnd ? name.substr(CutToBytes(name, name.size() - piece.size()).size()) : "";
            return start == 0 ? Remains{piece, {}, end} : Remains{beginning, piece, end};
        };
        return with(LongestFitting(rest, [&](std::string_view piece) { return fits(with(piece).Text()); }));
    }

    // Dots would take the last letters of a short one.
    std::string FirstWord() const
    {
        const std::string word(name.substr(0, name.find(' ')));
        const bool isWord = std::ranges::all_of(
            word, [](char byte) { return (byte & 0x80) || std::isalpha(static_cast<unsigned char>(byte)); });
        const auto hasIt = [&](const std::string &other) { return other != name && other.starts_with(word); };
        return isWord && fits(word) && std::ranges::none_of(names, hasIt) ? word : "";
    }

    const std::vector<std::string> &names;
    const std::string_view name;
    const std::function<bool(const std::string &)> fits;
};

} // namespace

void ShortenNames(std::vector<std::string> &names, const FitsName &fits)
{
    std::vector<std::string> cut = names;
    std::vector<NameCutter> alike; // for names that begin like others
    for (size_t i = 0; i < names.size(); ++i) {
        const NameCutter cutter(names, i, fits);
        if (cutter.Fits())
            continue;
        const Remains beginning = cutter.Beginning();
        cut[i] = beginning.Beginning.empty() ? "" : beginning.Text(); // dots alone say nothing
        if (!cut[i].empty() && !cutter.IsClear(beginning))
            alike.push_back(cutter);
    }
    const std::set<size_t> places = alike.empty() ? std::set<size_t>() : FindDifferences(names);
    for (const NameCutter &cutter : alike) {
        const Remains end = cutter.End();
        constexpr size_t fewLetters = 3; // which say nothing when others end like that, too
        const bool saysLittle = CountCharacters(end.End) < fewLetters;
        cut[cutter.Index] = cutter.Difference(places).value_or(saysLittle ? "" : end.Text());
    }
    // An end that several names share tells none of them.
    std::map<std::string, std::set<std::string_view>> meant;
    for (size_t i = 0; i < names.size(); ++i)
        meant[cut[i]].insert(names[i]);
    for (std::string &text : cut) {
        if (meant[text].size() > 1)
            text.clear();
    }
    names = std::move(cut);
}
