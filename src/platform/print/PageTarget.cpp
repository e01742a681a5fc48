/*
 * Collects a PDF document in memory while drawing calls are made on its pages. BeginDocument opens
 * a cairo surface that writes through Append into file, and sets the scale so that callers go on
 * counting in device pixels. The drawing methods get the page from PageWithin, which brings the
 * clip up to date and gives null when no document is open, in which case they do nothing. EndPage
 * closes a page, and EndDocument finishes the file and hands it over.
 */
#include "platform/print/PageTarget.h"

#include "platform/gdi/Surface.h"
#include "platform/kernel/HostText.h"
#include "platform/print/PageDrawing.h"

#include <cairo-pdf.h>

#include <QString>

#include <algorithm>
#include <new>
#include <string_view>
#include <utility>

namespace {

constexpr double PointsPerInch = 72; // the unit of the document

cairo_status_t Append(void *file, const unsigned char *bytes, unsigned count)
try {
    auto &written = *static_cast<std::vector<unsigned char> *>(file);
    written.insert(written.end(), bytes, bytes + count);
    return CAIRO_STATUS_SUCCESS;
} catch (const std::bad_alloc &) {
    // No exception may pass through cairo's C code. The status puts the surface into an error
    // state instead, which EndDocument finds.
    return CAIRO_STATUS_NO_MEMORY;
}

// The tiles of a background are one picture, which the document holds once.
void NamePixels(cairo_surface_t *image)
{
    size_t hash = 0;
    const unsigned char *const pixels = cairo_image_surface_get_data(image);
    const size_t rowBytes = size_t(cairo_image_surface_get_width(image)) * sizeof(uint32_t);
    for (int y = 0; y < cairo_image_surface_get_height(image); ++y) {
        const auto *const row =
            reinterpret_cast<const char *>(pixels) + ptrdiff_t(y) * cairo_image_surface_get_stride(image);
        // Only the visible part of a row is read, since the image may be cut from a wider surface
        // whose rows go on. The factor makes the order of the rows count.
        hash = hash * 31 + std::hash<std::string_view>()({row, rowBytes});
    }
    // Cairo writes images of the same name once. It takes over the string and deletes it through
    // end; if it refuses the name, the string is still ours to delete.
    auto *const name = new std::string(std::to_string(hash) + "." + std::to_string(rowBytes));
    const auto end = [](void *ended) { delete static_cast<std::string *>(ended); };
    if (cairo_surface_set_mime_data(image, CAIRO_MIME_TYPE_UNIQUE_ID,
                                    reinterpret_cast<const unsigned char *>(name->data()), name->size(), end,
                                    name) != CAIRO_STATUS_SUCCESS)
        delete name;
}

} // namespace

void PageTarget::Ender::operator()(cairo_t *ended) const
{
    cairo_destroy(ended);
}

void PageTarget::BeginDocument(const std::string &title, int charSet)
{
    // At 600 pixels per inch a pixel is 0.12 points, so 4800 pixels with margins make a page 576
    // points wide, which is 8 inches.
    const double perPixelX = PointsPerInch / metrics.PixelsPerInchX,
                 perPixelY = PointsPerInch / metrics.PixelsPerInchY;
    // Must come before the clearing: giving up an unfinished document makes cairo write the rest
    // of it into file.
    page.reset();
    file.clear();
    // Cairo keeps the address of file, so this object must stay where it is until the document has
    // ended.
    cairo_surface_t *const document = cairo_pdf_surface_create_for_stream(
        Append, &file, (margins.left + metrics.Width + margins.right) * perPixelX,
        (margins.top + metrics.Height + margins.bottom) * perPixelY);
    cairo_pdf_surface_restrict_to_version(document, CAIRO_PDF_VERSION_1_4); // JoinDocuments reads it
    cairo_pdf_surface_set_metadata(document, CAIRO_PDF_METADATA_TITLE,
                                   DecodeText(title, charSet).toUtf8().constData());
    page.reset(cairo_create(document));
    cairo_surface_destroy(document); // the page keeps it
    // Scaling comes first, so that the margins are taken in pixels. The point 0, 0 is then the
    // corner of the printable part.
    cairo_scale(page.get(), perPixelX, perPixelY);
    cairo_translate(page.get(), margins.left, margins.top);
    // The new page has no clip yet. A remembered one would make PageWithin skip setting it.
    visible.reset();
}

void PageTarget::EndPage()
{
    if (page)
        cairo_show_page(page.get());
}

std::vector<unsigned char> PageTarget::EndDocument()
{
    if (!page)
        return {};
    cairo_surface_t *const document = cairo_get_target(page.get());
    // Errors in drawing stay with the page, while errors in writing may show only once the surface
    // is finished, so both are asked. The page is given up last, since document is borrowed from
    // it.
    const bool isDrawn = cairo_status(page.get()) == CAIRO_STATUS_SUCCESS;
    cairo_surface_finish(document);
    const bool isWritten = cairo_surface_status(document) == CAIRO_STATUS_SUCCESS;
    page.reset();
    return isDrawn && isWritten ? std::exchange(file, {}) : std::vector<unsigned char>();
}

cairo_t *PageTarget::PageWithin(const Clip &clip)
{
    if (!page || AreSame(clip, visible))
        return page.get();
    visible = clip;
    // In cairo a clip can only shrink, so a new one starts from none. Bounds and ellipse then cut
    // one after the other, and what lies in both remains. Code that clips the page elsewhere has
    // to undo it, or visible would no longer match.
    cairo_reset_clip(page.get());
    cairo_new_path(page.get());
    if (clip) {
        AddBox(page.get(), clip->Bounds);
        cairo_clip(page.get());
    }
    if (clip && clip->Ellipse) {
        AddEllipse(page.get(), *clip->Ellipse);
        cairo_clip(page.get());
    }
    return page.get();
}

void PageTarget::Draw(const ContextState &state, const DrawingCall &call)
{
    if (cairo_t *const drawn = PageWithin(state.Clip))
        DrawOnPage(drawn, metrics.PixelsPerInchX, state, call);
}

void PageTarget::CopyPixels(const ContextState &state, const RECT &to, Surface &source, const RECT &from)
{
    cairo_t *const drawn = PageWithin(state.Clip);
    if (!drawn)
        return;
    // Cut to the pixels that the source has. When something is left, from is neither empty nor
    // reversed, so the divisions below cannot be by 0.
    const int left = std::max<int>(from.left, 0), right = std::min<int>(from.right, source.Width());
    const int top = std::max<int>(from.top, 0), bottom = std::min<int>(from.bottom, source.Height());
    if (left >= right || top >= bottom)
        return;
    // The image borrows the source's memory, and with the source's stride a part of it needs no
    // copying.
    auto *const first = reinterpret_cast<unsigned char *>(source.Row(top) + left);
    cairo_surface_t *const image = cairo_image_surface_create_for_data(
        first, CAIRO_FORMAT_RGB24, right - left, bottom - top, int(source.Stride() * sizeof(uint32_t)));
    NamePixels(image);
    cairo_save(drawn);
    cairo_translate(drawn, to.left, to.top);
    // The scale comes from the uncut areas, so what remains keeps its place. Taking 0 to 200 from
    // a source 150 wide to an area 400 wide doubles it and fills 300.
    cairo_scale(drawn, double(to.right - to.left) / (from.right - from.left),
                double(to.bottom - to.top) / (from.bottom - from.top));
    cairo_translate(drawn, left - from.left, top - from.top);
    cairo_set_source_surface(drawn, image, 0, 0);
    cairo_rectangle(drawn, 0, 0, right - left, bottom - top);
    cairo_fill(drawn);
    cairo_restore(drawn);
    cairo_surface_destroy(image);
}

void PageTarget::FillGradient(const ContextState &state, const RECT &area, COLORREF start, COLORREF end,
                              bool vertical)
{
    cairo_t *const drawn = PageWithin(state.Clip);
    if (!drawn)
        return;
    // Both ends share one coordinate, so the color changes along the other one alone.
    cairo_pattern_t *const gradient = cairo_pattern_create_linear(
        area.left, area.top, vertical ? area.left : area.right, vertical ? area.bottom : area.top);
    const auto addColor = [gradient](double place, COLORREF color) {
        constexpr double full = 255;
        cairo_pattern_add_color_stop_rgb(gradient, place, Red(color) / full, Green(color) / full,
                                         Blue(color) / full);
    };
    addColor(0, start);
    addColor(1, end);
    AddBox(drawn, area);
    cairo_set_source(drawn, gradient);
    cairo_fill(drawn);
    cairo_pattern_destroy(gradient);
}

void PageTarget::FillPartly(const ContextState &state, const RECT &area, COLORREF color, int cover)
{
    cairo_t *const drawn = PageWithin(state.Clip);
    if (!drawn)
        return;
    AddBox(drawn, area);
    // A cover of 0 leaves the area as it is, 255 hides it, and 51 gives an opacity of 0.2.
    SetColor(drawn, color, cover / 255.0);
    cairo_fill(drawn);
}
