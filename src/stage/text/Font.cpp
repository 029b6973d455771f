#include "Font.h"

#include "Log.h"
#include "PictureCache.h"
#include "Resources.h"
#include "Typeface.h"
#include "Window.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <unordered_map>
#include <utility>

namespace stage
{

namespace fs = std::filesystem;

namespace
{

// Ours first, then widespread ones that know many letters.
constexpr const char* files[] = {
    "LXGWWenKai-Bold.ttf",       "LXGWWenKai-Regular.ttf", "NotoSerifCJK-Regular.ttc",
    "NotoSansCJK-Regular.ttc",   "wqy-microhei.ttc",       "wqy-zenhei.ttc",
    "DroidSansFallbackFull.ttf", "NotoSans-Regular.ttf",   "DejaVuSans.ttf"};
constexpr std::size_t ours = 2;

// The files in the machine's usual font folders, by name. They are sought only for a font that is neither
// among the game's files nor where the build found the game's font.
const std::map<std::string, std::string>& InstalledFonts()
{
    static const std::map<std::string, std::string> installed = []
    {
        std::map<std::string, std::string> found;
        const char* home = std::getenv("HOME");
        const fs::path own = home ? home : "";
        for (const fs::path& folder : {fs::path("/usr/share/fonts"), fs::path("/usr/local/share/fonts"),
                                       own / ".local/share/fonts", own / ".fonts"})
        {
            std::error_code error;
            fs::recursive_directory_iterator file(folder, fs::directory_options::skip_permission_denied,
                                                  error);
            for (; !error && file != fs::recursive_directory_iterator(); file.increment(error))
                found.emplace(file->path().filename().string(), file->path().string());
        }
        return found;
    }();
    return installed;
}

std::unique_ptr<Typeface> OpenFont(const std::string& name)
{
    const std::string own = Resources::Find("fonts/" + name);
    if (auto typeface = Typeface::Open(own.empty() ? FONT_FOLDER "/" + name : own))
        return typeface;
    // Later editions, as in Debian 13, call the bold one Medium.
    if (name == files[0])
        if (auto typeface = OpenFont("LXGWWenKai-Medium.ttf"))
            return typeface;
    const auto found = InstalledFonts().find(name);
    return found == InstalledFonts().end() ? nullptr : Typeface::Open(found->second);
}

// Where a letter's shape comes from.
struct Source
{
    enum class Kind
    {
        Blank,
        Glyph,
        Box
    };
    Kind kind = Kind::Blank;
    float advance = 0;
    const Typeface* typeface = nullptr;
    unsigned glyph = 0;
    float fatter = 0; // a share of the size, where a bold letter is made of a thin one
};

bool HasNoBody(char32_t letter)
{
    return letter < U' ' || (letter >= 0x7f && letter < 0xa0) || (letter >= 0x200b && letter < 0x2010) ||
           letter == 0x2060 || (letter >= 0xfe00 && letter < 0xfe10) || letter == 0xfeff;
}

Font::Glyph Shown(Pixels pixels, int left, int top)
{
    if (pixels.Empty())
        return {};
    return {Pictures::Make(std::move(pixels)), static_cast<float>(left), static_cast<float>(top)};
}

Font::Glyph Box(float advance, int size)
{
    const int width = std::max(3, static_cast<int>(advance * size * 0.8f)),
              height = std::max(3, size * 4 / 5);
    const int line = std::max(1, size / 20);
    Pixels pixels(width, height, 0xffffffff);
    for (int y = line; y < height - line; ++y)
        for (int x = line; x < width - line; ++x)
            pixels.At(x, y) = 0;
    return Shown(std::move(pixels), size / 10, -height * 9 / 10);
}

// Remembers which font knows a letter, and keeps the letters drawn already.
class GlyphCache
{
public:
    const Source& Of(char32_t letter, bool bold);
    const Font::Glyph& Drawn(char32_t letter, const Font::Cut& cut);

private:
    const Typeface* Face(std::size_t file);
    Source Seek(char32_t letter, bool bold);
    Font::Glyph Draw(char32_t letter, const Font::Cut& cut);

    std::array<std::optional<std::unique_ptr<Typeface>>, std::size(files)> faces;
    std::unordered_map<std::uint32_t, Source> sources;
    std::unordered_map<std::uint64_t, Font::Glyph> glyphs, older;
    int pixelsKept = 0; // of `glyphs`
};

const Typeface* GlyphCache::Face(std::size_t file)
{
    if (!faces[file])
    {
        faces[file] = OpenFont(files[file]);
        if (!*faces[file] && file < ours)
            Log::Error("font is missing: ", files[file]);
    }
    return faces[file]->get();
}

Source GlyphCache::Seek(char32_t letter, bool bold)
{
    constexpr float fatter = 1 / 28.f;
    if (letter == U'\t')
        letter = U'\u3000';
    if (HasNoBody(letter))
        return {};
    for (std::size_t file = bold ? 0 : 1; file < std::size(files); ++file)
        if (const Typeface* face = Face(file))
            if (const unsigned glyph = face->GlyphOf(letter))
                return {Source::Kind::Glyph, face->Advance(glyph), face, glyph,
                        bold && file > 0 ? fatter : 0};
    return {.kind = Source::Kind::Box, .advance = letter < 0x2e80 ? 0.6f : 1};
}

const Source& GlyphCache::Of(char32_t letter, bool bold)
{
    const std::uint32_t key = letter << 1 | bold;
    const auto found = sources.find(key);
    return found != sources.end() ? found->second : sources.emplace(key, Seek(letter, bold)).first->second;
}

Font::Glyph GlyphCache::Draw(char32_t letter, const Font::Cut& cut)
{
    const Source& source = Of(letter, cut.bold);
    if (source.kind == Source::Kind::Box)
        return Box(source.advance, cut.size);
    if (source.kind == Source::Kind::Blank)
        return {};
    auto [pixels, left, top] = source.typeface->Draw(source.glyph, {.size = cut.size,
                                                                    .fatter = source.fatter * cut.size,
                                                                    .outline = cut.outline / 4.f,
                                                                    .right = cut.shifted ? 0.5f : 0});
    return Shown(std::move(pixels), left, top);
}

const Font::Glyph& GlyphCache::Drawn(char32_t letter, const Font::Cut& cut)
{
    const std::uint64_t key =
        (((std::uint64_t{letter} << 1 | cut.bold) << 1 | cut.shifted) << 12 | cut.size) << 12 | cut.outline;
    if (const auto found = glyphs.find(key); found != glyphs.end())
        return found->second;
    // When the letters kept would fill a third of the window, the old ones are dropped: those that haven't
    // been drawn since letters were last dropped.
    if (const Vec2 window = Window::Size();
        static_cast<float>(pixelsKept) > window.x * window.y / 3 * idleRoomFactor)
    {
        older = std::exchange(glyphs, {});
        pixelsKept = 0;
    }
    const auto drawnBefore = older.find(key);
    const Font::Glyph glyph = drawnBefore != older.end() ? drawnBefore->second : Draw(letter, cut);
    if (glyph.picture)
        pixelsKept += glyph.picture->Width() * glyph.picture->Height();
    return glyphs.emplace(key, glyph).first->second;
}

// A scene that loads in the background may draw letters too, on a thread of its own.
std::mutex inUse;

GlyphCache& TheGlyphs()
{
    static GlyphCache letters;
    return letters;
}

} // namespace

float Font::Advance(char32_t letter, bool bold)
{
    const std::lock_guard lock(inUse);
    return TheGlyphs().Of(letter, bold).advance;
}

Font::Glyph Font::Of(char32_t letter, const Cut& cut)
{
    const std::lock_guard lock(inUse);
    return TheGlyphs().Drawn(letter, cut);
}

} // namespace stage
