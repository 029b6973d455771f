#include "Pixels.h"

#include "Picture.h"

#include <SDL_image.h>
#include <png.h>

#include <algorithm>
#include <bit>
#include <charconv>
#include <csetjmp>
#include <cstdio>
#include <filesystem>
#include <memory>
#include <system_error>

#include <jpeglib.h> // needs <cstdio> above it

namespace stage
{

namespace
{

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

std::uint32_t DivideAlpha(std::uint32_t pixel)
{
    const std::uint32_t alpha = pixel >> 24;
    if (alpha == 255 || alpha == 0)
        return pixel;
    const auto share = [&](int shift)
    {
        return std::min(255u, (((pixel >> shift) & 255) * 255 + alpha / 2) / alpha) << shift;
    };
    return alpha << 24 | share(16) | share(8) | share(0);
}

// Unpacks straight into the picture's memory: fresh memory for a copy in between costs more than unpacking
// does.
Pixels ReadPng(const std::string& file)
{
    png_image png{.version = PNG_IMAGE_VERSION};
    if (!png_image_begin_read_from_file(&png, file.c_str()))
        return {};
    png.format = std::endian::native == std::endian::little ? PNG_FORMAT_BGRA : PNG_FORMAT_ARGB;
    Pixels pixels = Picture::Blank(static_cast<int>(png.width), static_cast<int>(png.height));
    if (!png_image_finish_read(&png, nullptr, pixels.data.data(), 0, nullptr))
        return {};
    return pixels;
}

// By default libjpeg ends the program over a broken file. Here its errors jump back to `broken` instead.
// That skips destructors, so no object that needs one may be made between setjmp and the calls of libjpeg.
class JpegReader
{
public:
    explicit JpegReader(const std::string& path) : file(std::fopen(path.c_str(), "rb"))
    {
        jpeg.err = jpeg_std_error(&errors);
        jpeg.client_data = this;
        errors.error_exit = [](j_common_ptr failed)
        {
            std::longjmp(static_cast<JpegReader*>(failed->client_data)->broken, 1);
        };
        errors.output_message = [](j_common_ptr) {};
    }
    JpegReader(const JpegReader&) = delete;
    JpegReader& operator=(const JpegReader&) = delete;
    ~JpegReader()
    {
        jpeg_destroy_decompress(&jpeg);
        if (file)
            std::fclose(file);
    }

    bool Begin(float width)
    {
        if (!file || setjmp(broken))
            return false;
        jpeg_create_decompress(&jpeg);
        jpeg_stdio_src(&jpeg, file);
        jpeg_read_header(&jpeg, TRUE);
        jpeg.out_color_space = std::endian::native == std::endian::little ? JCS_EXT_BGRA : JCS_EXT_ARGB;
        while (jpeg.scale_denom < 8 && static_cast<float>(jpeg.image_width / (2 * jpeg.scale_denom)) >= width)
            jpeg.scale_denom *= 2;
        return jpeg_start_decompress(&jpeg);
    }
    int Width() const { return static_cast<int>(jpeg.output_width); }
    int Height() const { return static_cast<int>(jpeg.output_height); }
    bool Fill(std::uint32_t* pixels)
    {
        if (setjmp(broken))
            return false;
        while (jpeg.output_scanline < jpeg.output_height)
        {
            auto* row =
                reinterpret_cast<JSAMPROW>(pixels + std::size_t{jpeg.output_scanline} * jpeg.output_width);
            jpeg_read_scanlines(&jpeg, &row, 1);
        }
        return jpeg_finish_decompress(&jpeg);
    }

private:
    std::FILE* file;
    jpeg_decompress_struct jpeg{};
    jpeg_error_mgr errors{};
    std::jmp_buf broken{};
};

// Unpacks straight into the picture's memory, too.
Pixels ReadJpeg(const std::string& file, float width)
{
    JpegReader reader(file);
    if (!reader.Begin(width))
        return {};
    Pixels pixels = Picture::Blank(reader.Width(), reader.Height());
    if (!reader.Fill(pixels.data.data()))
        return {};
    return pixels;
}

} // namespace

std::uint32_t ToPixel(const Color& color)
{
    const float alpha = std::clamp(color.a, 0.f, 1.f);
    const auto channel = [](float share)
    {
        return static_cast<std::uint32_t>(std::clamp(share, 0.f, 1.f) * 255 + 0.5f);
    };
    return channel(alpha) << 24 | channel(color.r * alpha) << 16 | channel(color.g * alpha) << 8 |
           channel(color.b * alpha);
}

Color FromPixel(std::uint32_t pixel)
{
    if (pixel >> 24 == 0)
        return {0, 0, 0, 0};
    const float alpha = static_cast<float>(pixel >> 24);
    const auto share = [&](int shift)
    {
        return std::min(1.f, static_cast<float>((pixel >> shift) & 255) / alpha);
    };
    return {share(16), share(8), share(0), alpha / 255};
}

std::uint32_t MultiplyAlpha(std::uint32_t plain)
{
    const std::uint32_t alpha = plain >> 24;
    const auto times = [&](int shift)
    {
        return (((plain >> shift) & 255) * alpha + 127) / 255 << shift;
    };
    return alpha == 255 ? plain : alpha << 24 | times(16) | times(8) | times(0);
}

std::optional<Color> ReadColor(std::string_view digits)
{
    std::uint32_t value = 0;
    const char* end = digits.data() + digits.size();
    const auto [read, error] = std::from_chars(digits.data(), end, value, 16);
    if (error != std::errc{} || read != end || (digits.size() != 6 && digits.size() != 8))
        return std::nullopt;
    return digits.size() == 6 ? Color::Hex(value) : Color::Hex(value >> 8, (value & 255) / 255.f);
}

Pixels Pixels::Read(const std::string& file, float width)
{
    Pixels pixels = file.ends_with(".png") ? ReadPng(file) : ReadJpeg(file, width);
    std::ranges::transform(pixels.data, pixels.data.begin(), MultiplyAlpha);
    return pixels;
}

std::vector<std::uint32_t> Pixels::Plain() const
{
    std::vector<std::uint32_t> plain(data.size());
    std::transform(data.begin(), data.end(), plain.begin(), DivideAlpha);
    return plain;
}

bool Pixels::WritePng(const std::string& file) const
{
    if (Empty())
        return false;
    std::error_code ignored;
    std::filesystem::create_directories(std::filesystem::path(file).parent_path(), ignored);
    std::vector<std::uint32_t> plain = Plain();
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(plain.data(), width, height, 32, width * 4,
                                                             SDL_PIXELFORMAT_ARGB8888),
                          SDL_FreeSurface);
    return surface && IMG_SavePNG(surface.get(), file.c_str()) == 0;
}

} // namespace stage
