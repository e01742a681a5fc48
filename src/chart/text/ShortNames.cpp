#include "chart/text/ShortNames.h"

#include "chart/text/Parts.h"
#include "platform/kernel/Characters.h"

#include <algorithm>
#include <cctype>
#include <set>

namespace {

constexpr std::string_view Dots = "...";

// Whether a reader may take the text for the name: dots can stand for anything.
bool CouldMean(std::string_view text, std::string_view name)
{
    const size_t first = text.find(Dots), last = text.rfind(Dots);
    if (first == text.npos)
        return name.find(text) != name.npos;
    if (!name.starts_with(text.substr(0, first)))
        return false;
    name.remove_prefix(first);
    const std::string_view end = text.substr(last + Dots.size());
    if (!name.ends_with(end))
        return false;
    name.remove_suffix(end.size());
    return first == last ||
           name.find(text.substr(first + Dots.size(), last - first - Dots.size())) != name.npos;
}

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

    std::string Beginning() const { return ShortenText(name, fits); }
    std::string End() const
    {
        const auto end = [&](size_t from) { return "..." + name.substr(from); };
        const auto leavesTooMuch = [&](std::string_view cut) { return !fits(end(cut.size())); };
        const size_t cut = LongestFitting(name, leavesTooMuch).size();
        return end(cut + FirstLetter(std::string_view(name).substr(cut)).size());
    }
    // From a word on that others do not have there, or from a letter. Empty when that has no room.
    std::string Difference(const std::set<size_t> &places) const
    {
        std::string text;
        for (const size_t start : WordsAt(places)) {
            for (const Form form : {Form::Piece, Form::PieceAndEnd, Form::Words}) {
                if (text = CutFrom(start, form); IsClear(text))
                    return text;
            }
        }
        if (text = End(); IsClear(text))
            return text;
        for (const size_t place : places) {
            if (text = CutFrom(CutToBytes(name, place).size(), Form::Piece); IsClear(text))
                return text;
        }
        return {};
    }

    // It can mean no other name.
    bool IsClear(const std::string &text) const
    {
        return CouldMean(text, name) &&
               std::none_of(names.begin(), names.end(), [&](const std::string &other) {
                   return other != name && CouldMean(text, other);
               });
    }

    const size_t Index;

private:
    enum class Form { Piece, PieceAndEnd, Words };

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

    std::string CutFrom(size_t start, Form form) const
    {
        const std::string_view rest = std::string_view(name).substr(start);
        const auto shown = [&](std::string_view piece) {
            std::string text(piece);
            if (form == Form::Words)
                return text;
            text = (start > 0 ? "..." : "") + text + (piece.size() < rest.size() ? "..." : "");
            if (form == Form::PieceAndEnd)
                text += name.substr(CutToBytes(name, name.size() - piece.size()).size());
            return text;
        };
        std::string_view piece =
            LongestFitting(rest, [&](std::string_view longer) { return fits(shown(longer)); });
        if (form == Form::Words && piece.size() < rest.size()) {
            if (const size_t end = rest.rfind(' ', piece.size()); end != rest.npos)
                piece = rest.substr(0, end);
            else if (!piece.empty() && std::isdigit(static_cast<unsigned char>(piece.back())))
                return {}; // nobody would see that a number goes on
        }
        return piece.empty() ? "" : shown(piece);
    }

    const std::vector<std::string> &names;
    const std::string &name;
    const std::function<bool(const std::string &)> fits;
};

} // namespace

void ShortenNames(std::vector<std::string> &names, const FitsName &fits)
{
    std::vector<std::string> cut;
    std::vector<NameCutter> alike; // for names that begin like others
    for (size_t i = 0; i < names.size(); ++i) {
        const NameCutter cutter(names, i, fits);
        cut.push_back(cutter.Beginning());
        if (cut[i] == names[i])
            continue;
        if (cut[i] == Dots) // they say nothing
            cut[i].clear();
        else if (!cutter.IsClear(cut[i]))
            alike.push_back(cutter);
    }
    const bool endsDiffer = std::all_of(
        alike.begin(), alike.end(), [](const NameCutter &cutter) { return cutter.IsClear(cutter.End()); });
    const std::set<size_t> places = endsDiffer ? std::set<size_t>() : FindDifferences(names);
    for (const NameCutter &cutter : alike)
        cut[cutter.Index] = endsDiffer ? cutter.End() : cutter.Difference(places);
    names = std::move(cut);
}
