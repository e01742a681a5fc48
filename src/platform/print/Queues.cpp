/*
 * Asks CUPS for its queues, for the papers, trays and usual settings of one of them, and hands it
 * documents. Each of the three entry calls goes through ServerAnswers first, because the CUPS
 * calls behind it would wait for a silent server. AskQueue and SendToQueue make a Queue for the
 * length of one call; it holds the destination with the user's saved options and what the printer
 * said of itself. The keywords given out with papers and sources come back in a PageSetup, from
 * which CreateJob makes the options of a job.
 */
#include "platform/print/Queues.h"

#include "platform/kernel/Files.h"
#include "platform/kernel/Numbers.h"

#include <cups/cups.h>
#include <cups/pwg.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <memory>
#include <span>

namespace {

// Counting, fetching by index and naming must use the same flags, since an index only fits the
// count made with them.
constexpr unsigned AnyMedia = CUPS_MEDIA_FLAGS_DEFAULT;

std::string ToText(const char *text)
{
    // CUPS gives null for an option or text it does not have, and a std::string must not be made
    // from null.
    return text ? text : "";
}

// A print server that takes connections and never answers would hold up the program for minutes. Where none
// can be reached, CUPS says so at once, or knows printers that make themselves known in the network.
bool ServerAnswers()
{
    using Clock = std::chrono::steady_clock;
    constexpr std::chrono::seconds patience(10);
    const auto begin = Clock::now();
    KeepStandardStreams();
    http_t *const server = httpConnect2(cupsServer(), ippPort(), nullptr, AF_UNSPEC, cupsEncryption(), 1,
                                        int(std::chrono::milliseconds(patience).count()), nullptr);
    if (server) {
        // Returning 0 from the callback gives up after the timeout instead of waiting on.
        httpSetTimeout(
            server, double(patience.count()), [](http_t *, void *) { return 0; }, nullptr);
        // The reply is thrown away unread. Even a refusal is an answer; only the time counts.
        ippDelete(cupsDoRequest(server, ippNewRequest(IPP_OP_CUPS_GET_DEFAULT), "/"));
        httpClose(server);
    }
    // Connecting and asking share one limit: 6 seconds for the one and 5 for the other make 11,
    // and the server counts as silent. A connection refused at once counts as an answer.
    return Clock::now() - begin < patience;
}

// For a printer that has no words for its papers.
std::string CommonName(int width, int height)
{
    constexpr int perMillimetre = 100;
    // A size without a PPD name is written in whole millimetres, with the rest dropped: 12345 by
    // 23456 becomes 123 x 234 mm.
    const pwg_media_t *const common = pwgMediaForSize(width, height);
    return common && common->ppd
               ? common->ppd
               : FormatInt(width / perMillimetre) + " x " + FormatInt(height / perMillimetre) + " mm";
}

// A queue and what its printer said of itself.
class Queue {
public:
    explicit Queue(const std::string &name)
        : destination(Find(name)),
          info(destination ? cupsCopyDestInfo(CUPS_HTTP_DEFAULT, destination.get()) : nullptr)
    {
    }

    // Has to be true before anything else is asked: the other methods use destination and info
    // without a check. Info is null, too, when there is no destination.
    bool IsThere() const { return info != nullptr; }

    // Each size once, with its widest margins: most come without a border, too, but have one unless asked.
    std::vector<Paper> Papers() const
    {
        std::vector<Paper> papers;
        const int count = cupsGetDestMediaCount(CUPS_HTTP_DEFAULT, destination.get(), info.get(), AnyMedia);
        for (int i = 0; i < count; ++i) {
            cups_size_t size;
            if (!cupsGetDestMediaByIndex(CUPS_HTTP_DEFAULT, destination.get(), info.get(), i, AnyMedia,
                                         &size))
                continue;
            // A size that comes again replaces the known one in its place if its top and left
            // margins add up to more: a borderless A4 with 0 gives way to one with 300 and 300.
            // Equal sums keep the first.
            const auto known = std::ranges::find_if(papers, [&size](const Paper &paper) {
                return paper.Width == size.width && paper.Height == size.length;
            });
            if (known == papers.end())
                papers.push_back(ToPaper(size));
            else if (size.top + size.left > known->Margins.top + known->Margins.left)
                *known = ToPaper(size);
        }
        return papers;
    }
    // What the user has saved for the queue, else what the queue has, else what the printer has.
    Paper UsualPaper(const std::vector<Paper> &papers) const
    {
        // Without such a default the text is null and becomes an empty name below.
        const auto *const ofQueue = ippGetString(
            cupsFindDestDefault(CUPS_HTTP_DEFAULT, destination.get(), info.get(), CUPS_MEDIA), 0, nullptr);
        // The first name that fits a listed paper wins. Of "iso_a4_210x297mm,tray-1" only the part
        // before the comma is looked up.
        for (const std::string &name : {Option(CUPS_MEDIA), Option("PageSize"), ToText(ofQueue)}) {
            const auto named = FindPaper(papers, name.substr(0, name.find(','))); // a tray may follow
            if (named != papers.end())
                return *named;
        }
        // If the printer names no default either, an unnamed A4 without margins is the answer.
        cups_size_t size;
        return cupsGetDestMediaDefault(CUPS_HTTP_DEFAULT, destination.get(), info.get(), AnyMedia, &size)
                   ? ToPaper(size)
                   : Paper();
    }
    bool IsUsuallyLandscape() const
    {
        // 5 is the IPP number for landscape turned the other way. The landscape option counts with
        // any value but false and no.
        const std::string turn = Option(CUPS_ORIENTATION), landscape = Option("landscape");
        return turn == CUPS_ORIENTATION_LANDSCAPE || turn == "5" ||
               (!landscape.empty() && landscape != "false" && landscape != "no");
    }

    std::vector<PrinterChoice> Sources() const
    {
        return ToSources(
            cupsFindDestSupported(CUPS_HTTP_DEFAULT, destination.get(), info.get(), CUPS_MEDIA_SOURCE));
    }
    PrinterChoice UsualSource() const
    {
        const auto sources = ToSources(
            cupsFindDestDefault(CUPS_HTTP_DEFAULT, destination.get(), info.get(), CUPS_MEDIA_SOURCE));
        // The default may hold several values; the first one is taken.
        return sources.empty() ? PrinterChoice() : sources.front();
    }

    bool Print(const PageSetup &setup, const std::string &title,
               const std::vector<unsigned char> &document) const
    {
        int job = 0;
        if (!CreateJob(setup, title, job))
            return false;
        // Each step runs only when the one before went well. The 1 marks this as the last document
        // of the job.
        const bool isTaken =
            cupsStartDestDocument(CUPS_HTTP_DEFAULT, destination.get(), info.get(), job, title.c_str(),
                                  CUPS_FORMAT_PDF, 0, nullptr, 1) == HTTP_STATUS_CONTINUE &&
            cupsWriteRequestData(CUPS_HTTP_DEFAULT, reinterpret_cast<const char *>(document.data()),
                                 document.size()) == HTTP_STATUS_CONTINUE &&
            cupsFinishDestDocument(CUPS_HTTP_DEFAULT, destination.get(), info.get()) <=
                IPP_STATUS_OK_CONFLICTING;
        // The job exists by now, so without this an unfinished one would be left in the queue.
        if (!isTaken)
            cupsCancelDestJob(CUPS_HTTP_DEFAULT, destination.get(), job);
        return isTaken;
    }

private:
    static cups_dest_t *Find(const std::string &name)
    {
        // A silent server and an unknown name both give null, which makes IsThere false.
        return ServerAnswers() ? cupsGetNamedDest(CUPS_HTTP_DEFAULT, name.c_str(), nullptr) : nullptr;
    }

    std::string Option(const char *name) const
    {
        return ToText(cupsGetOption(name, destination->num_options, destination->options));
    }

    // By the printer's own name or a common one, which users begin with a small letter, too.
    static std::vector<Paper>::const_iterator FindPaper(const std::vector<Paper> &papers, std::string name)
    {
        // The printer's own keyword goes before every common name. It is looked up first, while
        // name still has its small letter.
        const auto byKeyword = std::ranges::find(papers, name, &Paper::Keyword);
        const pwg_media_t *size = pwgMediaForPWG(name.c_str());
        size = size ? size : pwgMediaForLegacy(name.c_str());
        // Only the PPD names need the capital: "letter" is looked up as "Letter".
        if (!name.empty() && name[0] >= 'a' && name[0] <= 'z')
            name[0] = char(name[0] - 'a' + 'A');
        size = size ? size : pwgMediaForPPD(name.c_str());
        if (byKeyword != papers.end() || !size)
            return byKeyword;
        // Less than 1 mm either way. An A4 of 595 by 842 points is about 20990 by 29704, which
        // still finds 21000 by 29700.
        constexpr int inexact = 100; // drivers count in other units
        return std::ranges::find_if(papers, [size](const Paper &paper) {
            return std::abs(paper.Width - size->width) < inexact &&
                   std::abs(paper.Height - size->length) < inexact;
        });
    }

    Paper ToPaper(cups_size_t &size) const
    {
        Paper paper;
        paper.Name =
            ToText(cupsLocalizeDestMedia(CUPS_HTTP_DEFAULT, destination.get(), info.get(), AnyMedia, &size));
        if (paper.Name.empty())
            paper.Name = CommonName(size.width, size.length);
        paper.Keyword = size.media;
        paper.Width = size.width;
        paper.Height = size.length;
        paper.Margins = {size.left, size.top, size.right, size.bottom};
        return paper;
    }

    std::vector<PrinterChoice> ToSources(ipp_attribute_t *keywords) const
    {
        std::vector<PrinterChoice> sources;
        // A missing attribute has a count of 0, so a printer without a choice of sources gives an
        // empty list.
        for (int i = 0; i < ippGetCount(keywords); ++i) {
            const char *const keyword = ippGetString(keywords, i, nullptr);
            if (keyword)
                sources.push_back({ToText(cupsLocalizeDestValue(CUPS_HTTP_DEFAULT, destination.get(),
                                                                info.get(), CUPS_MEDIA_SOURCE, keyword)),
                                   keyword});
        }
        return sources;
    }

    bool CreateJob(const PageSetup &setup, const std::string &title, int &job) const
    {
        // With what the user has saved for the queue, but for what the page decides.
        cups_option_t *options = nullptr;
        int count = 0;
        // cupsAddOption may move the array and returns its new length, so count and options have
        // to be carried on together.
        for (const cups_option_t &saved : std::span(destination->options, size_t(destination->num_options)))
            count = cupsAddOption(saved.name, saved.value, count, &options);
        // A saved size would compete with the paper chosen below, and a saved orientation would
        // turn pages that are already laid out.
        for (const char *decided : {"PageSize", "PageRegion", "media-col", CUPS_ORIENTATION, "landscape"})
            count = cupsRemoveOption(decided, count, &options);
        count = cupsAddOption(CUPS_MEDIA, setup.Paper.Keyword.c_str(), count, &options);
        // Without a chosen source, the one saved by the user stays among the options.
        if (!setup.Source.Keyword.empty())
            count = cupsAddOption(CUPS_MEDIA_SOURCE, setup.Source.Keyword.c_str(), count, &options);
        const ipp_status_t status = cupsCreateDestJob(CUPS_HTTP_DEFAULT, destination.get(), info.get(), &job,
                                                      title.c_str(), count, options);
        cupsFreeOptions(count, options);
        // The successful states are the lowest numbers, up to this one, so a job also counts as
        // made when CUPS has ignored or replaced some options.
        return status <= IPP_STATUS_OK_CONFLICTING;
    }

    struct EndDestination {
        void operator()(cups_dest_t *ended) const { cupsFreeDests(1, ended); }
    };
    struct EndInfo {
        void operator()(cups_dinfo_t *ended) const { cupsFreeDestInfo(ended); }
    };
    // The order matters: info is made from destination, so it must be declared after it, and is
    // then freed before it.
    const std::unique_ptr<cups_dest_t, EndDestination> destination;
    const std::unique_ptr<cups_dinfo_t, EndInfo> info;
};

} // namespace

PrinterList FindQueues()
{
    PrinterList queues;
    cups_dest_t *found = nullptr;
    const int count = ServerAnswers() ? cupsGetDests(&found) : 0;
    // With three queues and no default this stays 3. If the second one is the default, the loop
    // sets it to 1.
    queues.Default = size_t(std::max(count, 0));
    for (int i = 0; i < count; ++i) {
        const cups_dest_t &queue = found[i];
        if (queue.is_default)
            queues.Default = queues.Names.size();
        const std::string maker =
            ToText(cupsGetOption("printer-make-and-model", queue.num_options, queue.options));
        // The name must stay the device, since AskQueue and SendToQueue find the queue by it.
        queues.Names.push_back({queue.name, maker.empty() ? "CUPS" : maker, queue.name});
    }
    cupsFreeDests(count, found);
    return queues;
}

std::optional<PrinterAbilities> AskQueue(const std::string &name)
{
    const Queue queue(name);
    if (!queue.IsThere())
        return std::nullopt;
    const std::vector<Paper> papers = queue.Papers();
    // UsualPaper gets the same list, so that the usual paper is one of its entries wherever a name
    // fits.
    return PrinterAbilities{
        papers, queue.Sources(), {queue.UsualPaper(papers), queue.UsualSource(), queue.IsUsuallyLandscape()}};
}

bool SendToQueue(const std::string &queue, const PageSetup &setup, const std::string &title,
                 const std::vector<unsigned char> &document)
{
    // Looked up again, as the queue may have gone since it was last asked.
    const Queue taker(queue);
    return taker.IsThere() && taker.Print(setup, title, document);
}
