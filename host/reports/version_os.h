#pragma once
#include "core/state/singletons.h"
#include "engine/base/json.h"

// The app and its device, for those who look into errors and clicks. Each text is a label with its value.
struct VersionOSConfig {
    std::string version, platform, productName, deviceModel, deviceName, deviceType, systemMemorySize,
        operatingSystem, deviceUniqueIdentifier, processorType, processorCount, processorFrequency,
        graphicsDeviceID, graphicsDeviceName, graphicsMemorySize, graphicsDeviceType, graphicsDeviceVendor,
        graphicsDeviceVendorID, graphicsDeviceVersion, graphicsMultiThreaded, supportedRenderTargetCount,
        screen;
    RECORD(version, platform, productName, deviceModel, deviceName, deviceType, systemMemorySize,
           operatingSystem, deviceUniqueIdentifier, processorType, processorCount, processorFrequency,
           graphicsDeviceID, graphicsDeviceName, graphicsMemorySize, graphicsDeviceType, graphicsDeviceVendor,
           graphicsDeviceVendorID, graphicsDeviceVersion, graphicsMultiThreaded, supportedRenderTargetCount,
           screen)
};

class VersionOSManager : public Singleton<VersionOSManager> {
public:
    static constexpr const char* productName = "星瞳乐园";

    VersionOSManager();
    std::string VersionStart() const;  // all of it, line by line, with the phone of whoever is logged in
    VersionOSConfig Config;

private:
    std::string lines;
};
