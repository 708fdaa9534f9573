/*
 * Turns a text into a QR code and returns it as the bytes of a PNG file, built wholly in memory.
 */
#include "server/api/qr_code.h"

#include <png.h>
#include <qrencode.h>

#include <memory>
#include <stdexcept>
#include <vector>

namespace server {
namespace {
constexpr int margin = 4;  // dots
constexpr int dotPixels = 12;
}  // namespace

std::string qrCodePng(const std::string& text) {
    std::unique_ptr<QRcode, decltype(&QRcode_free)> code(
        QRcode_encodeString8bit(text.c_str(), 0, QR_ECLEVEL_M), QRcode_free);
    if (!code) throw std::runtime_error("too long for a QR code");

    // The smallest code has 21 dots a side: (21 + 8) * 12 makes 348 pixels.
    const int side = (code->width + 2 * margin) * dotPixels;
    std::vector<png_byte> pixels(side * side, 255);
    // Goes through pixels, not dots: dividing by dotPixels finds the dot, whose lowest bit says
    // whether it is dark.
    for (int y = 0; y < code->width * dotPixels; y++)
        for (int x = 0; x < code->width * dotPixels; x++)
            if (code->data[y / dotPixels * code->width + x / dotPixels] & 1)
                pixels[(y + margin * dotPixels) * side + x + margin * dotPixels] = 0;

    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = image.height = side;
    image.format = PNG_FORMAT_GRAY;
    // An upper bound for the buffer. The write sets size to the bytes used, and the rest is cut
    // off.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string file(size, '\0');
    if (!png_image_write_to_memory(&image, file.data(), &size, 0, pixels.data(), 0, nullptr))
        throw std::runtime_error(image.message);
    file.resize(size);
    return file;
}

}  // namespace server
