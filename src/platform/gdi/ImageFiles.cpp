/*
 * Writes bitmaps as PNG, JPEG or BMP files in memory, and reads BMP and PNG files into red, green
 * and blue bytes. For PNG and JPEG, Encode finds the surface and hands it to the library's writer
 * as RgbRows, which converts one row at a time. The libraries report errors by a jump back into
 * the writer, which cleans up and returns false, and Encode then drops the partial file. BMP is
 * written and read by hand. The readers check sizes against a limit before they allocate pixels,
 * and return an empty image for a file they refuse.
 */
#include "platform/gdi/ImageFiles.h"

#include "platform/gdi/Bitmaps.h"
#include "platform/gdi/Surface.h"
#include "platform/kernel/Turn.h"

#include <png.h>

#include <cstdio> // jpeglib.h needs it

#include <jpeglib.h>

#include <algorithm>
#include <array>
#include <csetjmp>
#include <limits>
#include <memory>
#include <new>

namespace {

constexpr size_t MostPixels = size_t(1) << 26; // of a file; small ones can promise more than the memory holds

constexpr double InchesPerMetre = 1 / 0.0254;

// One row after the other as red, green and blue bytes: a copy of all pixels would need much memory, which
// the system hands out slowly.
class RgbRows {
public:
    explicit RgbRows(Surface &pixels) : surface(pixels), row(size_t(pixels.Width()) * 3) {}

    unsigned Width() const { return unsigned(surface.Width()); }
    unsigned Height() const { return unsigned(surface.Height()); }
    // The result points to the one row buffer, so it is overwritten by the next call. A pixel
    // 0x00336699 becomes the bytes 33, 66, 99 in hexadecimal; the top byte is ignored.
    unsigned char *Read(unsigned y)
    {
        const uint32_t *const pixels = surface.Row(int(y));
        unsigned char *out = row.data();
        for (int x = 0, width = surface.Width(); x < width; ++x, out += 3) {
            out[0] = static_cast<unsigned char>(pixels[x] >> 16);
            out[1] = static_cast<unsigned char>(pixels[x] >> 8);
            out[2] = static_cast<unsigned char>(pixels[x]);
        }
        return row.data();
    }

private:
    Surface &surface;
    std::vector<unsigned char> row;
};

// Rounds to the nearest whole number: 96 dots per inch are 3779.5 per metre and give 3780. The
// clamp turns negative values into 0 and keeps the product within an int.
int DotsPerMetre(int dotsPerInch)
{
    constexpr int highest = 1'000'000;
    return int(std::clamp(dotsPerInch, 0, highest) * InchesPerMetre + 0.5);
}

// The libraries leave a failed call by a jump, which must not pass over objects with destructors: those are
// made by the callers of the functions below.

void AppendPngBytes(png_structp png, png_bytep bytes, size_t count)
{
    auto &file = *static_cast<std::vector<unsigned char> *>(png_get_io_ptr(png));
    // The error is raised after the handler has ended, because png_error jumps away, and a jump
    // out of a catch block would skip the release of the exception.
    bool isFull = false;
    try {
        file.insert(file.end(), bytes, bytes + count);
    } catch (const std::bad_alloc &) {
        isFull = true;
    }
    if (isFull)
        png_error(png, "out of memory");
}

void IgnorePngWarning(png_structp, png_const_charp)
{
}

// The library expects its error handler not to return. The jump ends at the setjmp in WritePng,
// and the message is dropped.
void LeavePng(png_structp png, png_const_charp)
{
    png_longjmp(png, 1);
}

bool WritePng(RgbRows &image, int dotsPerInch, std::vector<unsigned char> &file)
{
    png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, LeavePng, IgnorePngWarning);
    png_infop info = png ? png_create_info_struct(png) : nullptr;
    // Reached a second time, with a value other than 0, when a later call fails. If there is no
    // info, the test stops before it touches the jump buffer, as png itself may be null then.
    if (!info || setjmp(png_jmpbuf(png))) {
        png_destroy_write_struct(&png, &info);
        return false;
    }
    png_set_write_fn(png, &file, AppendPngBytes, nullptr);
    png_set_IHDR(png, info, image.Width(), image.Height(), 8, PNG_COLOR_TYPE_RGB, PNG_INTERLACE_NONE,
                 PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
    // Without a positive density the file says nothing about its resolution.
    if (dotsPerInch > 0) {
        const auto density = png_uint_32(DotsPerMetre(dotsPerInch));
        png_set_pHYs(png, info, density, density, PNG_RESOLUTION_METER);
    }
    // Charts are flat areas and thin lines: what one row has in common with the row above is most of it.
    png_set_filter(png, PNG_FILTER_TYPE_BASE, PNG_FILTER_UP);
    // A low level of zlib's nine: speed counts for more than the last bytes of size.
    png_set_compression_level(png, 2);
    png_set_compression_mem_level(png, 6);
    png_write_info(png, info);
    for (unsigned y = 0; y < image.Height(); ++y)
        png_write_row(png, image.Read(y));
    png_write_end(png, info);
    png_destroy_write_struct(&png, &info);
    return true;
}

// What the library calls back for: the end after an error, and room for more bytes.
struct JpegCallbacks {
    jpeg_error_mgr Errors; // first: the library hands out a pointer to it
    std::jmp_buf Failed;
    jpeg_destination_mgr Output;
    // A pointer to the caller's vector, so that a jump out of WriteJpeg passes over no destructor.
    std::vector<unsigned char> *File;
    std::array<JOCTET, 32768> Buffer;
};

// The library knows just the error manager. As that is the first member, its address is also the
// address of the whole JpegCallbacks.
[[noreturn]] void LeaveJpeg(j_common_ptr jpeg)
{
    std::longjmp(reinterpret_cast<JpegCallbacks *>(jpeg->err)->Failed, 1);
}

void IgnoreJpegMessage(j_common_ptr)
{
}

// Moves the first count bytes of the buffer to the file and offers the library the whole buffer
// again. As with PNG, the jump waits until the catch block is over.
void EmptyJpegBuffer(j_compress_ptr jpeg, size_t count)
{
    auto &callbacks = *reinterpret_cast<JpegCallbacks *>(jpeg->err);
    bool isFull = false;
    try {
        callbacks.File->insert(callbacks.File->end(), callbacks.Buffer.data(),
                               callbacks.Buffer.data() + count);
    } catch (const std::bad_alloc &) {
        isFull = true;
    }
    if (isFull)
        LeaveJpeg(reinterpret_cast<j_common_ptr>(jpeg));
    callbacks.Output.next_output_byte = callbacks.Buffer.data();
    callbacks.Output.free_in_buffer = callbacks.Buffer.size();
}

// Nothing to save yet: a count of 0 merely sets up the pointer and the free space before the first
// byte is written.
void OpenJpegOutput(j_compress_ptr jpeg)
{
    EmptyJpegBuffer(jpeg, 0);
}

boolean ContinueJpegOutput(j_compress_ptr jpeg)
{
    // The library calls this when the buffer is full, and its free_in_buffer need not be up to
    // date then, so the full size is taken.
    EmptyJpegBuffer(jpeg, reinterpret_cast<JpegCallbacks *>(jpeg->err)->Buffer.size());
    return TRUE;
}

void CloseJpegOutput(j_compress_ptr jpeg)
{
    const auto &callbacks = *reinterpret_cast<JpegCallbacks *>(jpeg->err);
    // The last part is rarely a full buffer: with 30,000 of 32,768 bytes still free, 2,768 are
    // added.
    EmptyJpegBuffer(jpeg, callbacks.Buffer.size() - callbacks.Output.free_in_buffer);
}

bool WriteJpeg(RgbRows &image, const JpegOptions &options, std::vector<unsigned char> &file)
{
    jpeg_compress_struct jpeg = {};
    JpegCallbacks callbacks;
    jpeg.err = jpeg_std_error(&callbacks.Errors);
    // The error handler must be in place before jpeg_create_compress, which can fail itself. The
    // standard one would end the process.
    callbacks.Errors.error_exit = LeaveJpeg;
    callbacks.Errors.output_message = IgnoreJpegMessage;
    callbacks.File = &file;
    // Set before the first call that can fail; every later error comes back here, and what the
    // library holds is released.
    if (setjmp(callbacks.Failed)) {
        jpeg_destroy_compress(&jpeg);
        return false;
    }
    jpeg_create_compress(&jpeg);
    callbacks.Output.init_destination = OpenJpegOutput;
    callbacks.Output.empty_output_buffer = ContinueJpegOutput;
    callbacks.Output.term_destination = CloseJpegOutput;
    // Must follow jpeg_create_compress, which clears the structure except for a few fields such as
    // err.
    jpeg.dest = &callbacks.Output;
    jpeg.image_width = image.Width();
    jpeg.image_height = image.Height();
    jpeg.input_components = 3;
    jpeg.in_color_space = JCS_RGB;
    // Needs the colour space from the line above, and resets quality, sampling and density, so
    // those are set afterwards.
    jpeg_set_defaults(&jpeg);
    jpeg_set_quality(&jpeg, std::clamp(options.Quality, 1, 100), TRUE);
    // Thin coloured lines fade when neighbouring pixels share their colour.
    jpeg.comp_info[0].h_samp_factor = jpeg.comp_info[0].v_samp_factor = 1;
    if (options.DotsPerInch > 0) {
        constexpr int perInch = 1, highest = 65535;
        jpeg.density_unit = perInch;
        // The file has 16 bits for a density: 70,000 is written as 65,535 and does not wrap round.
        jpeg.X_density = jpeg.Y_density = UINT16(std::min(options.DotsPerInch, highest));
    }
    if (options.Progressive)
        jpeg_simple_progression(&jpeg);
    jpeg_start_compress(&jpeg, TRUE);
    // The library advances next_scanline itself as it takes rows.
    while (jpeg.next_scanline < jpeg.image_height) {
        JSAMPROW row = image.Read(jpeg.next_scanline);
        jpeg_write_scanlines(&jpeg, &row, 1);
    }
    // Calls CloseJpegOutput, so the file is complete only after this.
    jpeg_finish_compress(&jpeg);
    jpeg_destroy_compress(&jpeg);
    return true;
}

constexpr size_t BmpFileHeader = 14, BmpInfoHeader = 40;

// Rows are padded to a multiple of four bytes: 5 pixels of 24 bits are 120 bits, or 15 bytes, and
// take 16.
size_t BmpRowBytes(size_t width, size_t bitsPerPixel)
{
    return (width * bitsPerPixel + 31) / 32 * 4;
}

// Little-endian numbers of a file in memory; what lies beyond its end reads as missing.
class FileBytes {
public:
    explicit FileBytes(std::span<const unsigned char> content) : bytes(content) {}

    size_t Size() const { return bytes.size(); }
    // Does not check the offset, unlike Word and Long. Callers must have compared it with Size
    // first.
    const unsigned char *At(size_t offset) const { return bytes.data() + offset; }
    uint32_t Word(size_t offset) const { return Number(offset, 2); }
    uint32_t Long(size_t offset) const { return Number(offset, 4); }

private:
    // Bytes beyond the end count as 0, so a number that is cut off keeps its lower bytes.
    uint32_t Number(size_t offset, size_t size) const
    {
        uint32_t value = 0;
        for (size_t i = 0; i < size && offset + i < bytes.size(); ++i)
            value |= uint32_t(bytes[offset + i]) << (8 * i);
        return value;
    }
    std::span<const unsigned char> bytes;
};

// One colour of a pixel of 16 or 32 bits.
struct Channel {
    uint32_t Mask = 0;

    unsigned char Of(uint32_t pixel) const
    {
        // A channel without a mask is 0; counting the trailing zeros of 0 would be undefined.
        if (Mask == 0)
            return 0;
        const int shift = __builtin_ctz(Mask);
        const uint64_t most = Mask >> shift;
        // Stretches the channel's range to 0 to 255 and rounds. With mask 0x7C00, pixel 0x4000
        // holds 16 of 31, which gives (4080 + 15) / 31 = 132. The product needs 64 bits, as a mask
        // may cover all 32.
        return static_cast<unsigned char>((uint64_t((pixel & Mask) >> shift) * 255 + most / 2) / most);
    }
};

class BmpReader {
public:
    explicit BmpReader(std::span<const unsigned char> content) : file(content) {}

    RgbImage Read()
    {
        RgbImage image;
        if (!ReadHeader())
            return image;
        image.Width = int(width);
        image.Height = int(height);
        image.Pixels.resize(width * height * 3);
        for (size_t y = 0; y < height; ++y) {
            const size_t line = isTopDown ? y : height - 1 - y;
            ReadRow(file.At(pixels + line * BmpRowBytes(width, bits)), image.Pixels.data() + y * width * 3);
        }
        return image;
    }

private:
    // Settles everything that Read and its helpers rely on: a known depth, sizes of at least 1
    // within the limit, and all rows inside the file. ReadRow therefore has no checks of its own.
    bool ReadHeader()
    {
        constexpr uint32_t signature = 0x4D42, coreHeader = 12, uncompressed = 0, withMasks = 3;
        if (file.Size() < BmpFileHeader + coreHeader || file.Word(0) != signature)
            return false;
        pixels = file.Long(10);
        const size_t info = BmpFileHeader, size = file.Long(info);
        const bool isCore = size == coreHeader;
        // The subtraction cannot wrap, as the file was found to be longer than its first header.
        if (size > file.Size() - info || (!isCore && size < BmpInfoHeader))
            return false;
        // The short header has unsigned sizes of 16 bits, the others signed ones of 32. With 64
        // bits here, even the lowest negative height can be negated below.
        const int64_t columns = isCore ? int64_t(file.Word(info + 4)) : int32_t(file.Long(info + 4));
        const int64_t rows = isCore ? int64_t(file.Word(info + 6)) : int32_t(file.Long(info + 8));
        bits = file.Word(info + (isCore ? 10 : 14));
        const uint32_t compression = isCore ? uncompressed : file.Long(info + 16);
        const bool hasMasks = compression == withMasks && (bits == 16 || bits == 32);
        constexpr std::array<uint32_t, 6> depths = {1, 4, 8, 16, 24, 32};
        if (columns < 1 || rows == 0 || std::find(depths.begin(), depths.end(), bits) == depths.end() ||
            (compression != uncompressed && !hasMasks))
            return false;
        isTopDown = rows < 0;
        width = size_t(columns);
        height = size_t(isTopDown ? -rows : rows);
        // Divides where a product could overflow: a width of 8192 allows 8192 rows. The offset is
        // compared with the file's size before it is subtracted, and the last part makes sure that
        // the file holds all the rows it promises.
        if (height > MostPixels / width || pixels > file.Size() ||
            BmpRowBytes(width, bits) > (file.Size() - pixels) / height)
            return false;
        // The masks follow the first 40 bytes of the header, whether they belong to a longer one
        // or stand behind it. Without masks, 16 bits mean five per colour, and 32 bits use the
        // channels' initial values.
        if (hasMasks)
            channels = {{{file.Long(info + 40)}, {file.Long(info + 44)}, {file.Long(info + 48)}}};
        else if (bits == 16)
            channels = {{{0x7C00}, {0x03E0}, {0x001F}}};
        if (bits <= 8)
            ReadPalette(info + size, isCore ? 3 : 4, isCore ? 0 : file.Long(info + 32));
        return true;
    }

    // A pixel may name a colour that the file left out: it is black.
    void ReadPalette(size_t offset, size_t entrySize, size_t used)
    {
        const size_t most = size_t(1) << bits;
        // A count of 0 means the full palette for the depth, 16 colours for 4 bits. A larger count
        // than that is cut, so the writes stay inside the array.
        const size_t count = used == 0 ? most : std::min(used, most);
        for (size_t i = 0; i < count && offset + (i + 1) * entrySize <= file.Size(); ++i) {
            const unsigned char *entry = file.At(offset + i * entrySize);
            palette[i] = {entry[2], entry[1], entry[0]};
        }
    }

    void ReadRow(const unsigned char *in, unsigned char *out) const
    {
        for (size_t x = 0; x < width; ++x, out += 3) {
            if (bits <= 8) {
                const size_t bit = x * bits;
                // The leftmost pixel sits in the highest bits. With 4 bits, pixel 1 starts at bit
                // 4 of byte 0, is shifted by 8 - 4 - 4 = 0 and masked with 15. An index is thus
                // below 256 and fits the palette.
                const size_t index = size_t(in[bit / 8] >> (8 - bits - bit % 8)) & ((size_t(1) << bits) - 1);
                std::copy(palette[index].begin(), palette[index].end(), out);
                continue;
            }
            const unsigned char *pixel = in + x * bits / 8;
            if (bits == 24) {
                // The file stores blue first, the image red first.
                std::reverse_copy(pixel, pixel + 3, out);
                continue;
            }
            uint32_t value = uint32_t(pixel[0] | pixel[1] << 8);
            if (bits == 32)
                value |= uint32_t(pixel[2]) << 16 | uint32_t(pixel[3]) << 24;
            for (size_t i = 0; i < 3; ++i)
                out[i] = channels[i].Of(value);
        }
    }

    FileBytes file;
    size_t pixels = 0; // offset of the first row in the file
    size_t width = 0;
    size_t height = 0;
    uint32_t bits = 0;
    bool isTopDown = false;
    std::array<Channel, 3> channels = {{{0xFF0000}, {0x00FF00}, {0x0000FF}}};
    std::array<std::array<unsigned char, 3>, 256> palette = {};
};

// Empty when the bitmap has no pixels or they could not be written.
template <typename Write> std::vector<unsigned char> Encode(HBITMAP bitmap, Write write)
{
    std::vector<unsigned char> file;
    // Held for the whole call, so the pixels outlive the bitmap's handle if that is deleted during
    // the interlude.
    const std::shared_ptr<Surface> surface = FindBitmap(bitmap);
    if (!surface)
        return file;
    RgbRows rows(*surface);
    const Interlude others; // takes longer than drawing
    if (!write(rows, file))
        file.clear();
    return file;
}

} // namespace

std::vector<unsigned char> EncodePng(HBITMAP bitmap, int dotsPerInch)
{
    return Encode(bitmap, [&](RgbRows &rows, std::vector<unsigned char> &file) {
        return WritePng(rows, dotsPerInch, file);
    });
}

std::vector<unsigned char> EncodeJpeg(HBITMAP bitmap, const JpegOptions &options)
{
    return Encode(bitmap, [&](RgbRows &rows, std::vector<unsigned char> &file) {
        return WriteJpeg(rows, options, file);
    });
}

std::vector<unsigned char> EncodeBmp(HBITMAP bitmap, int dotsPerInch)
{
    std::vector<unsigned char> file;
    const std::shared_ptr<Surface> surface = FindBitmap(bitmap);
    if (!surface)
        return file;
    constexpr size_t headers = BmpFileHeader + BmpInfoHeader;
    const auto width = size_t(surface->Width()), height = size_t(surface->Height());
    const size_t stride = BmpRowBytes(width, 24);
    // Checked before anything is allocated, so that the total size stays within a signed 32-bit
    // number; a larger bitmap gives an empty file.
    if (stride * height > std::numeric_limits<int32_t>::max() - headers)
        return file;
    const size_t pixels = stride * height;
    file.reserve(headers + pixels);
    // Appends a number with its lowest byte first, in as many bytes as the field has.
    auto put = [&](size_t value, int size) {
        for (int i = 0; i < size; ++i)
            file.push_back(static_cast<unsigned char>(value >> (8 * i)));
    };
    const auto density = size_t(DotsPerMetre(dotsPerInch));
    put(0x4D42, 2);
    put(headers + pixels, 4);
    put(0, 4);
    put(headers, 4);
    put(BmpInfoHeader, 4);
    put(width, 4);
    // A positive height announces that the lowest row comes first, which the loop at the end must
    // match.
    put(height, 4);
    put(1, 2);  // planes
    put(24, 2); // bits per pixel
    put(0, 4);  // not compressed
    put(pixels, 4);
    put(density, 4);
    put(density, 4);
    put(0, 8); // no palette
    // Fills the pixel area with zeros, so the padding at the end of the rows needs no writing. The
    // memory was reserved above and does not move.
    file.resize(headers + pixels);
    unsigned char *out = file.data() + headers;
    for (int y = surface->Height() - 1; y >= 0; --y, out += stride) {
        const uint32_t *const row = surface->Row(y);
        for (size_t x = 0; x < width; ++x) {
            out[3 * x] = static_cast<unsigned char>(row[x]);
            out[3 * x + 1] = static_cast<unsigned char>(row[x] >> 8);
            out[3 * x + 2] = static_cast<unsigned char>(row[x] >> 16);
        }
    }
    return file;
}

RgbImage DecodeBmp(std::span<const unsigned char> file)
{
    return BmpReader(file).Read();
}

RgbImage DecodePng(std::span<const unsigned char> file)
{
    png_image reader = {};
    // The library refuses a structure whose version is not set.
    reader.version = PNG_IMAGE_VERSION;
    // Frees what it has read so far.
    const std::unique_ptr<png_image, decltype(&png_image_free)> ending(&reader, png_image_free);
    if (!png_image_begin_read_from_memory(&reader, file.data(), file.size()) ||
        size_t(reader.width) * reader.height > MostPixels)
        return {};
    // Must be set before PNG_IMAGE_SIZE, which works out the bytes from it: three per pixel here,
    // whatever the file holds.
    reader.format = PNG_FORMAT_RGB;
    RgbImage image = {int(reader.width), int(reader.height), {}};
    image.Pixels.resize(PNG_IMAGE_SIZE(reader));
    // The result has no transparency, so see-through parts are blended with black. The 0 in the
    // call below means rows without gaps.
    constexpr png_color black = {};
    return png_image_finish_read(&reader, &black, image.Pixels.data(), 0, nullptr) ? image : RgbImage{};
}
