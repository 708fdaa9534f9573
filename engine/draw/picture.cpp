#include "engine/draw/picture.h"

#include <SDL_image.h>
#include <epoxy/gl.h>

#include "engine/base/json.h"
#include "engine/device/window.h"
#include "engine/draw/hidden.h"
#include "engine/draw/moving_picture.h"
#include "engine/draw/picture_data.h"
#include "engine/draw/picture_files.h"

namespace {
constexpr int placeholderSize = 128;
// A page takes 21 MB and lasts as long as the scene. What is larger or finds no room gets a texture of its
// own.
constexpr int mostPicturePages = 1;
constexpr float longestOnPages = 1024, largestOnPages = 360 * 360;  // pixels
constexpr int mostLetterPages = 1;                                  // that a new scene takes over
// A picture up to this size is quickly decoded again, and may be one of a long list that nobody scrolls
// through.
constexpr float quicklyDecoded = 512 * 512;
// A picture from this size on makes way for the next such one, unless it was drawn in the last seconds.
constexpr float large = 800 * 800;
constexpr double stillWanted = 2;

std::vector<std::weak_ptr<PictureSource>>& sources() {
    static std::vector<std::weak_ptr<PictureSource>> all;
    static std::shared_ptr<PictureSource> own = pictureFolder(contentFolder());
    if (all.empty()) all.push_back(own);
    return all;
}

std::unordered_map<std::string, std::shared_ptr<PictureData>>& known() {
    static std::unordered_map<std::string, std::shared_ptr<PictureData>> all;
    return all;
}

// Never destroyed: pictures that end with the program still report here.
std::vector<unsigned>& oldTextures() {
    static auto& all = *new std::vector<unsigned>;
    return all;
}

std::vector<std::unique_ptr<Offscreen>>& oldOffscreens() {
    static auto& all = *new std::vector<std::unique_ptr<Offscreen>>;
    return all;
}

// Those whose own texture can be made again from their file.
std::vector<std::weak_ptr<PictureData>> withTexture;

void dropTextures(bool (*unwanted)(const PictureData&)) {
    std::erase_if(withTexture, [&](const auto& one) {
        auto data = one.lock();
        if (!data || data->file.empty()) return true;
        if (!unwanted(*data)) return false;
        oldTextures().push_back(std::exchange(data->texture, 0));
        data->textureOld = true;
        return true;
    });
}

bool isLarge(const PictureData& data) {
    const Vec2 kept = data.whole / float(1 << data.halvings);
    return kept.x * kept.y >= large;
}

// Between two scenes: what only the old one showed is let go, and the host's pages wait as files.
void forgetUnused() {
    std::erase_if(known(), [](const auto& entry) { return entry.second.use_count() == 1; });
    dropTextures([](const PictureData&) { return true; });
    if (windowOpen()) deleteOldTextures();
    picturePages().clear();
    if (letterPages().pageCount() > mostLetterPages) letterPages().clear();
}
PhaseHook leaving(Phase::sceneLeft, 0, forgetUnused);

// Whoever reads one pixel mostly reads others at once, and then none for long.
std::vector<std::weak_ptr<PictureData>> readByGames;
PhaseHook afterReading(Phase::layout, 100, [] {
    std::erase_if(readByGames, [](const auto& one) {
        const auto data = one.lock();
        if (data && realTime() - data->pixelsReadAt < stillWanted) return false;
        if (data) data->pixelsRead = false, data->forgetPixels();
        return true;
    });
});

// A pink and white board, which nobody overlooks.
Pixels placeholder() {
    Pixels board(placeholderSize, placeholderSize);
    for (int y = 0; y < board.height; y++)
        for (int x = 0; x < board.width; x++) {
            bool white = (x / 32 + y / 32) % 2;
            uint8_t* pixel = board.at(x, y);
            pixel[0] = pixel[3] = 255;
            pixel[1] = pixel[2] = white ? 255 : 64;
        }
    return board;
}

void premultiply(uint8_t* pixel) {
    unsigned alpha = pixel[3];
    if (alpha == 255) return;
    for (int c = 0; c < 3; c++) pixel[c] = uint8_t((pixel[c] * alpha + 127) / 255);
}

int sideOnPages(float side) { return (int(side) + 7) / 8 * 8 + 2 * pageEdge; }

std::vector<uint8_t> withRim(const Pixels& pixels) {
    int width = pixels.width, height = pixels.height;
    int fullWidth = sideOnPages(float(width)), fullHeight = sideOnPages(float(height));
    std::vector<uint8_t> bytes(size_t(fullWidth) * fullHeight * 4);
    uint8_t* to = bytes.data();
    for (int y = 0; y < fullHeight; y++) {
        const uint8_t* row = pixels.at(0, std::clamp(y - pageEdge, 0, height - 1));
        for (int x = 0; x < fullWidth; x++, to += 4) {
            std::copy_n(row + size_t(std::clamp(x - pageEdge, 0, width - 1)) * 4, 4, to);
            if (!pixels.premultiplied) premultiply(to);
        }
    }
    return bytes;
}

void setPixels(PictureData& data, Pixels pixels) {
    const Vec2 size(pixels.width, pixels.height);
    data.opaque &= data.changing && data.whole == size;  // of one film, most are as see-through as the last
    data.file = {};
    data.pixels = std::move(pixels);
    data.whole = size;
    data.textureOld = true;
    data.placeFrom = 0;
}

// One entry of pictures.json; lists of four are left, bottom, right, top.
struct DrawnFacts {
    std::vector<float> border, margin, pivot;
    RECORD(border, margin, pivot)
};

Vec4 edges(const std::vector<float>& list) {
    return list.size() == 4 ? Vec4(list[0], list[1], list[2], list[3]) : Vec4(0);
}

class FolderPictures : public PictureSource {
public:
    explicit FolderPictures(std::string folder) : folder(std::move(folder)) {}

    std::optional<File> read(const std::string& name) override {
        std::string path = find(name);
        if (path.empty()) return {};
        if (!factsRead) {
            factsRead = true;
            if (std::string text = readText(folder + "/pictures.json"); !text.empty())
                facts = fromJson<OrderedMap<DrawnFacts>>(text);
        }
        File file{readBytes(path)};
        if (const DrawnFacts* found = facts.find(name)) {
            file.border = edges(found->border);
            file.margin = edges(found->margin);
            if (found->pivot.size() == 2) file.pivot = {found->pivot[0], found->pivot[1]};
        }
        return file;
    }
    bool has(const std::string& name) override { return !find(name).empty(); }

private:
    std::string find(const std::string& name) const {
        if (name.find("..") != name.npos) return {};
        for (const char* ending : {".webp", ".png", ".svg", ".jpg"})
            if (std::string path = folder + "/pictures/" + name + ending; fileExists(path)) return path;
        return {};
    }

    std::string folder;
    bool factsRead = false;
    OrderedMap<DrawnFacts> facts;
};

std::optional<PictureSource::File> readPicture(const std::string& name) {
    auto& all = sources();
    for (size_t i = all.size(); i-- > 0;)
        if (auto source = all[i].lock())
            if (auto file = source->read(name)) return file;
    return {};
}

// Not yet decoded, where the file tells its size: a scene names many pictures that it seldom shows.
std::shared_ptr<PictureData> named(const std::string& name, PictureSource::File file) {
    std::shared_ptr<PictureData> data;
    if (auto size = pictureSize(file.bytes)) {
        data = std::make_shared<PictureData>();
        data->name = name;
        data->whole = *size;
        data->file = std::move(file.bytes);
    } else if (!(data = pictureFromFile(std::move(file.bytes), name).data)) {
        return {};
    }
    data->border = file.border;
    data->margin = file.margin;
    data->pivot = file.pivot;
    return data;
}
}  // namespace

// ---- Handles

Picture Picture::fromPixels(Pixels pixels, std::string name) {
    Picture made;
    made.data = std::make_shared<PictureData>();
    made.data->name = std::move(name);
    setPixels(*made.data, std::move(pixels));
    return made;
}

Picture pictureFromFile(Bytes file, std::string name, bool shownSoon) {
    std::optional<Pixels> pixels = decodePicture(file);
    if (!pixels) return {};
    Picture made = Picture::fromPixels(std::move(*pixels), std::move(name));
    made.data->file = std::move(file);
    if (!shownSoon || made.data->whole.x * made.data->whole.y <= quicklyDecoded) made.data->forgetPixels();
    return made;
}

void Picture::update(Pixels pixels) {
    if (!data) data = std::make_shared<PictureData>();
    data->changing = true;
    setPixels(*data, std::move(pixels));
}

Pixels replacePixels(Picture& picture, Pixels pixels) {
    Pixels old = picture ? std::exchange(picture.data->pixels, {}) : Pixels();
    picture.update(std::move(pixels));
    return old;
}

Picture Picture::drawn(Vec2 size) {
    Picture made;
    made.data = std::make_shared<PictureData>();
    made.data->whole = size;
    made.data->offscreen = std::make_unique<Offscreen>();
    return made;
}

unsigned Picture::beginDrawing(bool smooth) {
    return data->offscreen->begin(glm::ivec2(data->whole), smooth);
}

void Picture::endDrawing() {
    data->offscreen->end();
    data->texture = data->offscreen->texture;
}

const std::string& Picture::name() const {
    static const std::string none;
    return data ? data->name : none;
}
Vec2 Picture::size() const {
    if (!data) return Vec2(0);
    return data->whole - Vec2(data->margin.x + data->margin.z, data->margin.y + data->margin.w);
}
Vec4 Picture::border() const { return data ? glm::max(data->border - data->margin, Vec4(0)) : Vec4(0); }
Vec4 Picture::margin() const { return data ? data->margin : Vec4(0); }
Vec2 Picture::pivot() const { return data ? data->pivot : Vec2(0.5f); }

const Pixels& Picture::pixels() const {
    static const Pixels none;
    if (!data) return none;
    if (!std::exchange(data->pixelsRead, true)) readByGames.push_back(data);
    data->pixelsReadAt = realTime();
    return data->decoded();
}

Color Picture::pixel(int x, int y) const {
    const Pixels& all = pixels();
    if (x < 0 || y < 0 || x >= all.width || y >= all.height) return Color::clear;
    const uint8_t* p = all.at(x, all.height - 1 - y);
    float whole = all.premultiplied && p[3] ? p[3] : 255.0f;
    return {p[0] / whole, p[1] / whole, p[2] / whole, p[3] / 255.0f};
}

// ---- By name

Picture findPicture(const std::string& name) {
    Picture found;
    if (name.empty()) return found;
    std::shared_ptr<PictureData>& data = known()[name];
    if (!data) {
        if (auto file = readPicture(name)) {
            data = named(name, std::move(*file));
            if (!data) logError("The picture {} can't be read", name);
        } else {
            logError("There is no picture {}", name);
        }
        if (!data) data = Picture::fromPixels(placeholder(), name).data;
    }
    found.data = data;
    return found;
}

bool pictureExists(const std::string& name) {
    for (auto& source : sources())
        if (auto alive = source.lock(); alive && alive->has(name)) return true;
    return false;
}

std::shared_ptr<void> addPictureSource(std::shared_ptr<PictureSource> source) {
    auto& all = sources();
    std::erase_if(all, [](auto& one) { return one.expired(); });
    all.push_back(source);
    return source;
}

std::shared_ptr<PictureSource> pictureFolder(const std::string& folder) {
    return std::make_shared<FolderPictures>(folder);
}

void FieldType<Picture>::read(Picture& field, const Node& node, ContentReader& reader) {
    const std::string& name = reader.readText(node);
    if (!reader.checking) field = findPicture(name);
    else if (!pictureExists(name)) reader.fail(node, "there is no picture " + name);
}

// ---- Files

Bytes encodePng(const Pixels& pixels) {
    Bytes file;
    SDL_Surface* surface =
        SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint8_t*>(pixels.bytes.data()), pixels.width,
                                           pixels.height, 32, pixels.width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_RWops* stream = SDL_AllocRW();
    stream->hidden.unknown.data1 = &file;
    stream->write = [](SDL_RWops* stream, const void* from, size_t size, size_t count) {
        auto& file = *static_cast<Bytes*>(stream->hidden.unknown.data1);
        file.insert(file.end(), static_cast<const uint8_t*>(from),
                    static_cast<const uint8_t*>(from) + size * count);
        return count;
    };
    stream->seek = [](SDL_RWops* stream, Sint64, int) {
        return Sint64(static_cast<Bytes*>(stream->hidden.unknown.data1)->size());
    };
    stream->close = [](SDL_RWops* stream) {
        SDL_FreeRW(stream);
        return 0;
    };
    IMG_SavePNG_RW(surface, stream, 1);
    SDL_FreeSurface(surface);
    return file;
}

Picture blurred(const Picture& picture, float radius) {
    Pixels pixels = picture.pixels();
    int reach = int(radius / 2 + 0.5f);  // three rounds of plain means come close to a true blur
    if (reach <= 0 || pixels.width == 0) return picture;
    if (!pixels.premultiplied)
        for (size_t i = 0; i < pixels.bytes.size(); i += 4) premultiply(&pixels.bytes[i]);
    pixels.premultiplied = true;
    std::vector<uint8_t> line;
    auto smooth = [&](uint8_t* start, int count, size_t step) {
        line.resize(size_t(count) * 4);
        for (int i = 0; i < count; i++) std::copy_n(start + size_t(i) * step, 4, &line[size_t(i) * 4]);
        for (int c = 0; c < 4; c++) {
            auto at = [&](int i) { return int(line[size_t(std::clamp(i, 0, count - 1)) * 4 + size_t(c)]); };
            int sum = 0;
            for (int i = -reach; i <= reach; i++) sum += at(i);
            for (int i = 0; i < count; i++) {
                start[size_t(i) * step + size_t(c)] = uint8_t(sum / (2 * reach + 1));
                sum += at(i + reach + 1) - at(i - reach);
            }
        }
    };
    for (int round = 0; round < 3; round++) {
        for (int y = 0; y < pixels.height; y++) smooth(pixels.at(0, y), pixels.width, 4);
        for (int x = 0; x < pixels.width; x++)
            smooth(pixels.at(x, 0), pixels.height, size_t(pixels.width) * 4);
    }
    return Picture::fromPixels(std::move(pixels), picture.name());
}

// ---- On the graphics card

AtlasPages& picturePages() {
    static AtlasPages pages(4, 4);
    return pages;
}
AtlasPages& letterPages() {
    static AtlasPages pages(1, 1);
    return pages;
}

PictureData::~PictureData() {
    if (offscreen) oldOffscreens().push_back(std::move(offscreen));
    else if (texture) oldTextures().push_back(texture);
}

void deleteOldTextures() {
    if (!oldTextures().empty()) glDeleteTextures(int(oldTextures().size()), oldTextures().data());
    oldTextures().clear();
    for (auto& old : oldOffscreens()) old->release();
    oldOffscreens().clear();
}

Pixels& PictureData::decoded() {
    if (!pixels.bytes.empty() || file.empty()) return pixels;
    std::optional<Pixels> read = decodePicture(file);
    bool good = read && Vec2(read->width, read->height) == whole;
    if (!good) logError("The picture {} can't be read", name);
    return pixels = good ? std::move(*read) : Pixels(int(whole.x), int(whole.y));
}

void PictureData::forgetPixels() {
    if (!file.empty() && !pixelsRead) pixels = Pixels();
}

bool PictureData::fitsPages() const {
    if (changing || offscreen || std::max(whole.x, whole.y) > longestOnPages ||
        whole.x * whole.y > largestOnPages)
        return false;
    return placeFrom == picturePages().generation ||
           picturePages().hasRoom(sideOnPages(whole.x), sideOnPages(whole.y), mostPicturePages);
}

const AtlasPages::Place& PictureData::onPages() {
    AtlasPages& pages = picturePages();
    if (placeFrom == pages.generation) return place;
    place = pages.add(sideOnPages(whole.x), sideOnPages(whole.y), [self = shared_from_this(), size = whole] {
        // It may have been given other pixels since, and then has no use for this place.
        std::vector<uint8_t> bytes =
            self->whole == size ? withRim(self->decoded()) : withRim(Pixels(int(size.x), int(size.y)));
        self->forgetPixels();
        return bytes;
    });
    placeFrom = pages.generation;
    return place;
}

bool isOpaque(const Picture& picture) { return picture && picture.data->opaque; }

void PictureData::readyTexture() {
    if (offscreen) return;
    drawnAt = realTime();
    if (!texture && isLarge(*this)) {
        dropTextures([](const PictureData& other) {
            return isLarge(other) && realTime() - other.drawnAt > stillWanted;
        });
        deleteOldTextures();
    }
    if (!texture && !file.empty()) withTexture.push_back(weak_from_this());
    if (!texture) glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    int edge = repeated ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, edge);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, edge);
    if (!textureOld) return;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, changing ? GL_LINEAR : GL_LINEAR_MIPMAP_LINEAR);
    uint8_t* bytes = decoded().bytes.data();
    std::vector<uint8_t> multiplied;
    if (!pixels.premultiplied) {
        if (!file.empty() && !pixelsRead) multiplied = std::move(pixels.bytes);
        else multiplied = pixels.bytes;
        for (size_t i = 0; i < multiplied.size(); i += 4) premultiply(&multiplied[i]);
        bytes = multiplied.data();
    }
    const size_t size = bytes ? size_t(pixels.width) * pixels.height : 0;
    const auto* points = reinterpret_cast<const uint32_t*>(bytes);
    uint32_t together = ~0u;
    for (size_t i = 0; i < size; i++) together &= points[i];
    opaque = size && together >> 24 == 255;
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    // The coarser copies are made here: a driver without a graphics card that has made them itself holds on
    // to the texture long after it is deleted.
    for (int level = 0, width = pixels.width, height = pixels.height;; level++) {
        if (level >= halvings)
            glTexImage2D(GL_TEXTURE_2D, level - halvings, GL_RGBA8, width, height, 0, GL_RGBA,
                         GL_UNSIGNED_BYTE, bytes);
        if (changing || !bytes || std::max(width, height) <= 1) break;
        multiplied = halved(bytes, width, height, 4);
        bytes = multiplied.data();
        width = std::max(width / 2, 1), height = std::max(height / 2, 1);
    }
    textureOld = false;
    forgetPixels();
}
