#pragma once
// What the device offers beside its screen. Each call does nothing where the device lacks it.
#include <string>

void copyToClipboard(const std::string& text);
std::string clipboardText();

// In the system's browser. Web addresses only: the link may come from a server.
bool openInBrowser(const std::string& address);
void openStorePage();  // this app's, where a newer version waits

void vibrate();  // once, briefly

// Empty where it is unknown.
struct DeviceFacts {
    std::string model, name, type, id;  // the id is this app's own and says nothing about the device
    std::string system, memory;         // MB
    std::string processor, processorCount, processorFrequency;  // MHz
    std::string graphicsId, graphicsName, graphicsMemory, graphicsType, graphicsVersion;
    std::string graphicsVendor, graphicsVendorId, graphicsMultiThreaded, renderTargets;
    std::string screenWidth, screenHeight;  // real pixels
};
const DeviceFacts& deviceFacts();  // first asked when the window is open
constexpr bool isPhone() { return false; }
