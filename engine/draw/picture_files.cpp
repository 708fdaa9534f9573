#include "engine/draw/picture_files.h"

#include <SDL_image.h>
#include <gif_lib.h>

#include <cstring>
#include <span>

namespace {
constexpr size_t mostPixels = 32 << 20;    // of one picture: a phone's photo fits
constexpr size_t mostGifPixels = 1 << 30;  // of all frames together: they are decoded one by one

bool beginsWith(const Bytes& file, std::string_view mark) {
    return file.size() >= mark.size() && std::memcmp(file.data(), mark.data(), mark.size()) == 0;
}

// The decoder doesn't notice the file's end, and would skip a chunk that is too long for ever.
bool pngChunksAreWhole(const Bytes& file) {
    constexpr size_t signature = 8, aroundChunk = 12;
    for (size_t at = signature; at + aroundChunk <= file.size();) {
        if (std::memcmp(&file[at + 4], "IEND", 4) == 0) return true;
        at += aroundChunk + (size_t(file[at]) << 24 | file[at + 1] << 16 | file[at + 2] << 8 | file[at + 3]);
    }
    return false;
}

// SDL can't be asked how large a picture will be. So while it decodes, it is refused the memory for one that
// is too large, whatever its format.
class MemoryLimit {
public:
    MemoryLimit() { largest = mostPixels * 4 + (1 << 20); }
    ~MemoryLimit() { largest = SIZE_MAX; }

private:
    inline static thread_local size_t largest = SIZE_MAX;
    inline static const int inPlace = SDL_SetMemoryFunctions(
        [](size_t size) { return size <= largest ? std::malloc(size) : nullptr; },
        [](size_t count, size_t size) {
            return !size || count <= largest / size ? std::calloc(count, size) : nullptr;
        },
        [](void* old, size_t size) { return size <= largest ? std::realloc(old, size) : nullptr; },
        std::free);
};

// Only the formats that the app needs: the library knows a dozen more, and is less careful with those.
SDL_Surface* loadSurface(const Bytes& file) {
    SDL_RWops* stream = SDL_RWFromConstMem(file.data(), int(file.size()));
    if (!stream) return nullptr;
    MemoryLimit limit;
    SDL_Surface* read = nullptr;
    if (IMG_isPNG(stream)) read = pngChunksAreWhole(file) ? IMG_LoadPNG_RW(stream) : nullptr;
    else if (IMG_isWEBP(stream)) read = IMG_LoadWEBP_RW(stream);
    else if (IMG_isJPG(stream)) read = IMG_LoadJPG_RW(stream);
    else if (IMG_isSVG(stream)) read = IMG_LoadSVG_RW(stream);
    SDL_RWclose(stream);
    bool fits = read && read->w > 0 && read->h > 0 && size_t(read->w) * read->h <= mostPixels;
    if (fits && read->format->format == SDL_PIXELFORMAT_RGBA32) return read;
    SDL_Surface* plain = fits ? SDL_ConvertSurfaceFormat(read, SDL_PIXELFORMAT_RGBA32, 0) : nullptr;
    SDL_FreeSurface(read);
    return plain;
}

}  // namespace

class GifFrames::Reader {
public:
    explicit Reader(const Bytes& file) : left(file) {
        int error = 0;
        gif = DGifOpen(
            &left,
            [](GifFileType* gif, GifByteType* to, int wanted) {
                auto& left = *static_cast<std::span<const uint8_t>*>(gif->UserData);
                size_t count = std::min(size_t(wanted), left.size());
                std::copy_n(left.begin(), count, to);
                left = left.subspan(count);
                return int(count);
            },
            &error);
    }
    Reader(const Reader&) = delete;
    ~Reader() {
        if (gif) DGifCloseFile(gif, nullptr);
    }

    const GifFrame* next() {
        fresh = false;
        damaged = damaged || !readOn();
        return fresh ? &frame : nullptr;
    }
    bool damaged = false;

private:
    bool readOn() {
        size_t size = gif ? size_t(gif->SWidth) * gif->SHeight : 0;
        if (size == 0 || size > mostPixels) return false;
        if (canvas.bytes.empty()) canvas = Pixels(gif->SWidth, gif->SHeight);
        canvas.premultiplied = true;
        while (!fresh && !left.empty()) {  // many a good file lacks its last mark
            GifRecordType type;
            if (!DGifGetRecordType(gif, &type)) return false;
            if (type == TERMINATE_RECORD_TYPE) left = {};
            if (type == EXTENSION_RECORD_TYPE && !readExtension()) return false;
            if (type == IMAGE_DESC_RECORD_TYPE && (++count * size > mostGifPixels || !readFrame()))
                return false;
        }
        return true;
    }

    static constexpr GraphicsControlBlock plainFrame{DISPOSAL_UNSPECIFIED, false, 0, NO_TRANSPARENT_COLOR};

    bool readExtension() {
        int code = 0;
        GifByteType* block = nullptr;
        if (!DGifGetExtension(gif, &code, &block)) return false;
        if (block && code == GRAPHICS_EXT_FUNC_CODE) DGifExtensionToGCB(block[0], block + 1, &control);
        while (block)
            if (!DGifGetExtensionNext(gif, &block)) return false;
        return true;
    }

    bool readFrame() {
        if (!DGifGetImageDesc(gif)) return false;
        const GifImageDesc& part = gif->Image;
        const ColorMapObject* colors = part.ColorMap ? part.ColorMap : gif->SColorMap;
        if (!colors || part.Width <= 0 || part.Height <= 0 || size_t(part.Width) * part.Height > mostPixels)
            return false;
        dispose();
        if (control.DisposalMode == DISPOSE_PREVIOUS) before = canvas;
        int shownWidth = std::min(part.Width, canvas.width - part.Left);  // it may stick out

        struct Pass {
            int first, step;
        };
        std::vector<GifPixelType> row(part.Width);
        for (Pass pass :
             part.Interlace ? std::vector<Pass>{{0, 8}, {4, 8}, {2, 4}, {1, 2}} : std::vector<Pass>{{0, 1}}) {
            for (int y = pass.first; y < part.Height; y += pass.step) {
                if (!DGifGetLine(gif, row.data(), part.Width)) return false;
                for (int x = 0; x < shownWidth && part.Top + y < canvas.height; x++) {
                    if (row[x] == control.TransparentColor || row[x] >= colors->ColorCount) continue;
                    const GifColorType& color = colors->Colors[row[x]];
                    const uint8_t pixel[] = {color.Red, color.Green, color.Blue, 255};
                    std::copy_n(pixel, 4, canvas.at(part.Left + x, part.Top + y));
                }
            }
        }
        frame.milliseconds = control.DelayTime * 10;
        fresh = true;
        drawn = {part.Left, part.Top, shownWidth, std::min(part.Top + part.Height, canvas.height)};
        disposal = std::exchange(control, plainFrame).DisposalMode;
        return true;
    }

    // What the last frame leaves behind for the next one.
    void dispose() {
        if (disposal == DISPOSE_PREVIOUS) std::swap(canvas, before);
        if (disposal == DISPOSE_BACKGROUND && drawn.width > 0)
            for (int y = drawn.top; y < drawn.end; y++)
                std::fill_n(canvas.at(drawn.left, y), drawn.width * 4, 0);
    }

    std::span<const uint8_t> left;
    GifFileType* gif = nullptr;
    GraphicsControlBlock control = plainFrame;  // of the next frame
    GifFrame frame;
    Pixels& canvas = frame.pixels;
    bool fresh = false;  // the frame was not handed out yet
    struct {
        int left, top, width, end;
    } drawn{};  // by the last frame
    int disposal = DISPOSAL_UNSPECIFIED;
    Pixels before;  // that frame, if it is to vanish again
    size_t count = 0;
};

GifFrames::GifFrames(const Bytes& file) : reader(std::make_unique<Reader>(file)) {}
GifFrames::~GifFrames() = default;
const GifFrame* GifFrames::next() { return reader->next(); }
bool GifFrames::damaged() const { return reader->damaged; }

std::optional<glm::ivec2> pictureSize(const Bytes& file) {
    constexpr size_t kindAt = 12, head = 30;
    if (file.size() < head) return {};
    auto highFirst = [&](size_t at) {
        return uint32_t(file[at]) << 24 | file[at + 1] << 16 | file[at + 2] << 8 | file[at + 3];
    };
    auto lowFirst = [&](size_t at) { return uint32_t(file[at] | file[at + 1] << 8 | file[at + 2] << 16); };
    const std::string kind(&file[kindAt], &file[kindAt + 4]);
    uint64_t width = 0, height = 0;
    if (kind == "IHDR") width = highFirst(16), height = highFirst(20);
    else if (kind == "VP8X") width = lowFirst(24) + 1, height = lowFirst(27) + 1;
    if (width * height == 0 || width * height > mostPixels) return {};
    return glm::ivec2(width, height);
}

std::optional<Pixels> decodePicture(const Bytes& file) {
    if (beginsWith(file, "GIF")) {
        GifFrames frames(file);
        const GifFrame* first = frames.next();
        return first ? std::optional(first->pixels) : std::nullopt;
    }
    SDL_Surface* plain = loadSurface(file);
    if (!plain) {
        SDL_TLSCleanup();  // the error text, which SDL would keep for a worker that is about to end
        return {};
    }
    const size_t row = size_t(plain->w) * 4;
    Pixels pixels;
    pixels.width = plain->w, pixels.height = plain->h;
    pixels.bytes.reserve(row * plain->h);
    for (int y = 0; y < plain->h; y++) {
        const auto* from = static_cast<const uint8_t*>(plain->pixels) + size_t(y) * plain->pitch;
        pixels.bytes.insert(pixels.bytes.end(), from, from + row);
    }
    SDL_FreeSurface(plain);
    return pixels;
}
