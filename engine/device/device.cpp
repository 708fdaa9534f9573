#include "engine/device/device.h"

#include <SDL.h>
#include <epoxy/gl.h>
#include <sys/utsname.h>

#include <algorithm>
#include <fstream>
#include <iterator>
#include <thread>

#include "engine/base/clock.h"
#include "engine/base/hash.h"
#include "engine/base/log.h"
#include "engine/device/window.h"

namespace {
bool isWebAddress(const std::string& address) {
    std::string start = address.substr(0, 8);
    std::transform(start.begin(), start.end(), start.begin(),
                   [](unsigned char c) { return std::tolower(c); });
    bool clean =
        std::none_of(address.begin(), address.end(), [](unsigned char c) { return c <= ' ' || c == 127; });
    return clean && (start.starts_with("http://") || start == "https://");
}

// Files of the system don't know their size.
std::string readSystem(const std::string& path) {
    std::ifstream file(path);
    return {std::istreambuf_iterator<char>(file), {}};
}

std::string lineOf(const std::string& path) {
    std::string text = readSystem(path);
    return text.substr(0, text.find('\n'));
}

// The rest of the line after "name" and what stands between it and its value.
std::string valueOf(const std::string& text, const std::string& name) {
    size_t at = text.find(name);
    if (at == text.npos) return {};
    size_t begin = text.find_first_not_of("\t :=\"", at + name.size());
    return begin == text.npos ? "" : text.substr(begin, text.find_first_of("\"\n", begin) - begin);
}

std::string wholeNumber(const std::string& text) {
    return text.empty() ? "" : std::to_string(std::atoll(text.c_str()));
}

std::string hexNumber(const std::string& text) {
    return text.empty() ? "" : std::to_string(std::strtol(text.c_str(), nullptr, 16));
}

std::string glText(GLenum name) {
    auto text = reinterpret_cast<const char*>(glGetString(name));
    return text ? text : "";
}

DeviceFacts readFacts() {
    DeviceFacts facts;
    utsname system{};
    uname(&system);
    facts.model = lineOf("/sys/class/dmi/id/product_name");
    facts.name = system.nodename;
    facts.type = "Desktop";
    if (std::string machine = lineOf("/etc/machine-id"); !machine.empty())
        facts.id = digestText(Digest::sha256, "eyes " + machine).substr(0, 32);
    facts.system = valueOf(readSystem("/etc/os-release"), "PRETTY_NAME") + " " + system.release;
    facts.memory = std::to_string(SDL_GetSystemRAM());

    std::string processor = readSystem("/proc/cpuinfo");
    facts.processor = valueOf(processor, "model name");
    facts.processorCount = std::to_string(std::thread::hardware_concurrency());
    facts.processorFrequency = wholeNumber(valueOf(processor, "cpu MHz"));

    std::string card = "/sys/class/drm/card0/device/";
    facts.graphicsId = hexNumber(lineOf(card + "device"));
    facts.graphicsVendorId = hexNumber(lineOf(card + "vendor"));
    if (std::string bytes = lineOf(card + "mem_info_vram_total"); !bytes.empty())
        facts.graphicsMemory = std::to_string(std::atoll(bytes.c_str()) >> 20);
    facts.graphicsMultiThreaded = "False";
    if (windowOpen()) {
        GLint targets = 0;
        glGetIntegerv(GL_MAX_DRAW_BUFFERS, &targets);
        facts.graphicsName = glText(GL_RENDERER);
        facts.graphicsVendor = glText(GL_VENDOR);
        facts.graphicsVersion = glText(GL_VERSION);
        facts.graphicsType = "OpenGLES3";
        facts.renderTargets = std::to_string(targets);
    }
    facts.screenWidth = std::to_string(windowPixels().x);
    facts.screenHeight = std::to_string(windowPixels().y);
    return facts;
}
}  // namespace

void copyToClipboard(const std::string& text) { SDL_SetClipboardText(text.c_str()); }

std::string clipboardText() {
    std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

bool openInBrowser(const std::string& address) {
    std::string shown = address.substr(0, address.find_first_of("?#"));  // the rest may name the user
    if (!isWebAddress(address)) {
        logWarning("Not a web address: {}", shown);
        return false;
    }
    logInfo("Browser: {}", shown);
    return clockIsVirtual() || SDL_OpenURL(address.c_str()) == 0;
}

const DeviceFacts& deviceFacts() {
    static const DeviceFacts facts = readFacts();
    return facts;
}
