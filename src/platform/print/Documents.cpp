/*
 * Joins two PDF files into one by cutting each into its numbered objects, giving these new numbers
 * and writing one page list, table and trailer for all. JoinDocuments reads each input into a
 * Document, asks IsWhole before it hands it to JoinedFile::Add, and calls Finish once at the end.
 * A Document holds views into the caller's bytes, which must outlive it. Parsing is plain text
 * search, so it depends on a readable table and trailer and on objects that are not packed into
 * streams.
 */
#include "platform/print/Documents.h"

#include <algorithm>
#include <charconv>
#include <cstdio>
#include <string>
#include <string_view>

namespace {

constexpr std::string_view digits = "0123456789";

// 0 when there is none.
size_t ReadNumber(std::string_view text)
{
    // Text before the first digit is skipped, so " 12 0 R" gives 12 and "0000000015 00000 n" gives
    // 15. A number too large for size_t also leaves 0.
    size_t number = 0;
    text.remove_prefix(std::min(text.find_first_of(digits), text.size()));
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

std::string_view Behind(std::string_view text, std::string_view word)
{
    // The last occurrence counts, since the trailer stands at the end and data further up may hold
    // the same word. A missing word gives an empty text, which ReadNumber turns into 0.
    const size_t found = text.rfind(word);
    return found == text.npos ? std::string_view() : text.substr(found + word.size());
}

// A document as its numbered objects, which name each other as "7 0 R".
struct Document {
    std::vector<std::string_view> Objects; // number 0 is never used
    size_t Catalog = 0, Pages = 0, Info = 0;

    explicit Document(std::string_view file)
    {
        constexpr size_t entry = 20; // bytes for each object in the table at the end of the file
        const std::string_view trailer = Behind(file, "trailer");
        const size_t table = ReadNumber(Behind(trailer, "startxref")),
                     count = ReadNumber(Behind(trailer, "/Size"));
        // With a table at 500 that begins "xref", "0 7", the first 0 is found at 505, the line
        // ends at 508 and the entries start at 509.
        const size_t first = std::min(file.find(digits[0], table), file.size()); // "xref", "0 7", entries
        const size_t entries = file.find('\n', first) + 1;
        // Dividing first keeps count * entry from overflowing. Returning here leaves Objects
        // empty, so that IsWhole says no.
        if (table == 0 || count > file.size() / entry || entries + count * entry > file.size())
            return;
        std::vector<size_t> places;
        for (size_t i = 0; i < count; ++i)
            places.push_back(ReadNumber(file.substr(entries + i * entry, entry)));
        // An object ends where the next one in the file begins, whatever their numbers. Places 15,
        // 300 and 120 with the table at 500 give the ranges 15 to 120, 300 to 500 and 120 to 300.
        std::vector<size_t> ends = places;
        ends.push_back(table);
        std::ranges::sort(ends);
        for (const size_t place : places)
            Objects.push_back(place < table
                                  ? file.substr(place, *std::ranges::upper_bound(ends, place) - place)
                                  : std::string_view());
        Catalog = ReadNumber(Behind(trailer, "/Root"));
        Info = ReadNumber(Behind(trailer, "/Info"));
        if (Catalog < count)
            Pages = ReadNumber(Behind(Objects[Catalog], "/Pages"));
    }
    // Pages is above 0 only if the catalog was in range, so Add can use all three as indexes.
    bool IsWhole() const { return Pages > 0 && Pages < Objects.size() && Info < Objects.size(); }
};

class JoinedFile {
public:
    explicit JoinedFile(size_t size) { file.reserve(size); }

    void Add(const Document &document)
    {
        // Old numbers lead to new ones. Both page lists become object 1: if each file has objects
        // 1 to 6 with its list at 1, the others become 2 to 6 and then 7 to 11.
        std::vector<size_t> numbers(document.Objects.size());
        for (size_t i = 1; i < numbers.size(); ++i)
            numbers[i] = i == document.Pages ? AllPages : next++;
        if (catalog == 0) {
            catalog = numbers[document.Catalog];
            info = numbers[document.Info];
        }
        // Renumbered before the list is cut out, so the page references already fit the joined
        // file.
        const std::string tree = Renumbered(document.Objects[document.Pages], numbers);
        const std::string_view list = Behind(tree, "/Kids [");
        pages += list.substr(0, list.find(']'));
        pageCount += ReadNumber(Behind(tree, "/Count"));
        for (size_t i = 1; i < numbers.size(); ++i) {
            if (i != document.Pages)
                AddObject(numbers[i], document.Objects[i], numbers);
        }
    }

    std::vector<unsigned char> Finish()
    {
        // The page list is written last because its contents are known only after the last Add.
        // Its place must be noted before the text is appended.
        places.resize(next);
        places[AllPages] = file.size();
        file += std::to_string(AllPages) + " 0 obj\n<< /Type /Pages /Kids [" + pages + "] /Count " +
                std::to_string(pageCount) + " >>\nendobj\n";
        const size_t table = file.size();
        file += "xref\n0 " + std::to_string(next) + "\n0000000000 65535 f \n";
        for (size_t i = 1; i < next; ++i) {
            char entry[32];
            // Exactly 20 bytes, the size by which Document steps through the table when this file
            // is joined again.
            std::snprintf(entry, sizeof entry, "%010zu 00000 n \n", places[i]);
            file += entry;
        }
        file += "trailer\n<< /Size " + std::to_string(next) + " /Root " + std::to_string(catalog) +
                " 0 R /Info " + std::to_string(info) + " 0 R >>\nstartxref\n" + std::to_string(table) +
                "\n%%EOF\n";
        return {file.begin(), file.end()};
    }

private:
    static constexpr size_t AllPages = 1; // the object that lists them

    static std::string Renumbered(std::string_view text, const std::vector<size_t> &numbers)
    {
        std::string result;
        while (!text.empty()) {
            const size_t length = std::min(text.find_first_not_of(digits), text.size());
            const std::string_view rest = text.substr(length);
            // A number changes only before " 0 R" or " 0 obj". If 5 becomes 9, "5 0 obj << /W 5
            // >>" turns into "9 0 obj << /W 5 >>".
            const size_t number = length > 0 ? ReadNumber(text) : 0;
            if (number > 0 && number < numbers.size() &&
                (rest.starts_with(" 0 R") || rest.starts_with(" 0 obj")))
                result += std::to_string(numbers[number]);
            else
                result += text.substr(0, length);
            const size_t between = std::min(rest.find_first_of(digits), rest.size());
            result += rest.substr(0, between);
            text = rest.substr(between);
        }
        return result;
    }

    // Streams of data name no objects.
    void AddObject(size_t number, std::string_view object, const std::vector<size_t> &numbers)
    {
        places.resize(std::max(places.size(), number + 1));
        places[number] = file.size();
        // Bytes from the stream on are copied unchanged, as digits in them could look like
        // references. The object's own heading is part of the text before it and gets its new
        // number there.
        const size_t stream = std::min(object.find("\nstream"), object.size());
        file += Renumbered(object.substr(0, stream), numbers);
        file += object.substr(stream);
    }

    std::string file = "%PDF-1.4\n%\xB5\xED\xAE\xFB\n"; // bytes that tell a file from a text
    std::vector<size_t> places;
    size_t next = AllPages + 1;
    size_t catalog = 0, info = 0;
    std::string pages;
    size_t pageCount = 0;
};

} // namespace

std::vector<unsigned char> JoinDocuments(const std::vector<unsigned char> &file,
                                         const std::vector<unsigned char> &document)
{
    if (file.empty())
        return document;
    JoinedFile joined(file.size() + document.size());
    for (const std::vector<unsigned char> *bytes : {&file, &document}) {
        const Document part({reinterpret_cast<const char *>(bytes->data()), bytes->size()});
        if (!part.IsWhole())
            return {};
        joined.Add(part);
    }
    return joined.Finish();
}
