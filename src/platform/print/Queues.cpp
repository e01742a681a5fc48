#include "platform/print/Queues.h"

#include "platform/kernel/Files.h"
#include "platform/kernel/Numbers.h"

#include <cups/cups.h>
#include <cups/pwg.h>

#include <algorithm>
#include <memory>

namespace {

constexpr unsigned AnyMedia = CUPS_MEDIA_FLAGS_DEFAULT;

std::string ToText(const char *text)
{
    return text ? text : "";
}

// For a printer that has no words for its papers.
std::string CommonName(int width, int height)
{
    constexpr int perMillimetre = 100;
    const pwg_media_t *const common = pwgMediaForSize(width, height);
    return common && common->ppd
               ? common->ppd
               : FormatInt(width / perMillimetre) + " x " + FormatInt(height / perMillimetre) + " mm";
}

// A queue and what its printer said of itself.
class Queue {
public:
    explicit Queue(const std::string &name)
        : destination(cupsGetNamedDest(CUPS_HTTP_DEFAULT, name.c_str(), nullptr)),
          info(destination ? cupsCopyDestInfo(CUPS_HTTP_DEFAULT, destination.get()) : nullptr)
    {
    }

    bool IsThere() const { return info != nullptr; }

    // Each size once: most come with and without a border.
    std::vector<Paper> Papers() const
    {
        std::vector<Paper> papers;
        const int count = cupsGetDestMediaCount(CUPS_HTTP_DEFAULT, destination.get(), info.get(), AnyMedia);
        for (int i = 0; i < count; ++i) {
            cups_size_t size;
            const auto hasSize = [&size](const Paper &paper) {
                return paper.Width == size.width && paper.Height == size.length;
            };
            if (cupsGetDestMediaByIndex(CUPS_HTTP_DEFAULT, destination.get(), info.get(), i, AnyMedia,
                                        &size) &&
                std::ranges::none_of(papers, hasSize))
                papers.push_back(ToPaper(size));
        }
        return papers;
    }
    Paper UsualPaper() const
    {
        cups_size_t size;
        return cupsGetDestMediaDefault(CUPS_HTTP_DEFAULT, destination.get(), info.get(), AnyMedia, &size)
                   ? ToPaper(size)
                   : Paper();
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
        return sources.empty() ? PrinterChoice() : sources.front();
    }

    bool Print(const PageSetup &setup, const std::string &title,
               const std::vector<unsigned char> &document) const
    {
        int job = 0;
        if (!CreateJob(setup, title, job))
            return false;
        const bool isTaken =
            cupsStartDestDocument(CUPS_HTTP_DEFAULT, destination.get(), info.get(), job, title.c_str(),
                                  CUPS_FORMAT_PDF, 0, nullptr, 1) == HTTP_STATUS_CONTINUE &&
            cupsWriteRequestData(CUPS_HTTP_DEFAULT, reinterpret_cast<const char *>(document.data()),
                                 document.size()) == HTTP_STATUS_CONTINUE &&
            cupsFinishDestDocument(CUPS_HTTP_DEFAULT, destination.get(), info.get()) <=
                IPP_STATUS_OK_CONFLICTING;
        if (!isTaken)
            cupsCancelDestJob(CUPS_HTTP_DEFAULT, destination.get(), job);
        return isTaken;
    }

private:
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
        return paper;
    }

    std::vector<PrinterChoice> ToSources(ipp_attribute_t *keywords) const
    {
        std::vector<PrinterChoice> sources;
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
        cups_option_t *options = nullptr;
        int count = cupsAddOption(CUPS_MEDIA, setup.Paper.Keyword.c_str(), 0, &options);
        if (!setup.Source.Keyword.empty())
            count = cupsAddOption(CUPS_MEDIA_SOURCE, setup.Source.Keyword.c_str(), count, &options);
        const ipp_status_t status = cupsCreateDestJob(CUPS_HTTP_DEFAULT, destination.get(), info.get(), &job,
                                                      title.c_str(), count, options);
        cupsFreeOptions(count, options);
        return status <= IPP_STATUS_OK_CONFLICTING;
    }

    struct EndDestination {
        void operator()(cups_dest_t *ended) const { cupsFreeDests(1, ended); }
    };
    struct EndInfo {
        void operator()(cups_dinfo_t *ended) const { cupsFreeDestInfo(ended); }
    };
    const std::unique_ptr<cups_dest_t, EndDestination> destination;
    const std::unique_ptr<cups_dinfo_t, EndInfo> info;
};

} // namespace

PrinterList FindQueues()
{
    PrinterList queues;
    cups_dest_t *found = nullptr;
    KeepStandardStreams();
    const int count = cupsGetDests(&found);
    queues.Default = size_t(std::max(count, 0));
    for (int i = 0; i < count; ++i) {
        const cups_dest_t &queue = found[i];
        if (queue.is_default)
            queues.Default = queues.Names.size();
        const std::string maker =
            ToText(cupsGetOption("printer-make-and-model", queue.num_options, queue.options));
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
    return PrinterAbilities{queue.Papers(), queue.Sources(), {queue.UsualPaper(), queue.UsualSource()}};
}

bool SendToQueue(const std::string &queue, const PageSetup &setup, const std::string &title,
                 const std::vector<unsigned char> &document)
{
    const Queue taker(queue);
    return taker.IsThere() && taker.Print(setup, title, document);
}
