#include "host/reports/version_os.h"

#include "core/state/game_static.h"
#include "core/tools/utility_tool.h"
#include "engine/device/device.h"

VersionOSManager::VersionOSManager() {
    const DeviceFacts& device = deviceFacts();
    Config = {
        .version = "软件版本号:" + UtilityTool::PlatformUtility::GetFullVersion(),
        .platform = "获取平台:" + UtilityTool::PlatformUtility::GetPlatform(),
        .productName = std::string("软件名称:") + productName,
        .deviceModel = "设备模型:" + device.model,
        .deviceName = "设备名称:" + device.name,
        .deviceType = "设备类型:" + device.type,
        .systemMemorySize = "系统内存（M）:" + device.memory,
        .operatingSystem = "操作系统:" + device.system,
        .deviceUniqueIdentifier = "设备唯一标识符:" + device.id,
        .processorType = "CPU类型:" + device.processor,
        .processorCount = "CPU处理核数:" + device.processorCount,
        .processorFrequency = "CPU处理器的频率:" + device.processorFrequency,
        .graphicsDeviceID = "显卡ID:" + device.graphicsId,
        .graphicsDeviceName = "显卡名称:" + device.graphicsName,
        .graphicsMemorySize = "显存（M）:" + device.graphicsMemory,
        .graphicsDeviceType = "显卡类型:" + device.graphicsType,
        .graphicsDeviceVendor = "显卡供应商:" + device.graphicsVendor,
        .graphicsDeviceVendorID = "显卡供应唯一ID:" + device.graphicsVendorId,
        .graphicsDeviceVersion = "显卡版本号:" + device.graphicsVersion,
        .graphicsMultiThreaded = "显卡是否支持多线程渲染:" + device.graphicsMultiThreaded,
        .supportedRenderTargetCount = "支持的渲染目标数量:" + device.renderTargets,
        .screen = "显卡分辨率:" + device.screenWidth + "*" + device.screenHeight,
    };
    for (const std::string* line : {&Config.productName,
                                    &Config.platform,
                                    &Config.version,
                                    &Config.operatingSystem,
                                    &Config.screen,
                                    &Config.deviceModel,
                                    &Config.deviceName,
                                    &Config.deviceType,
                                    &Config.systemMemorySize,
                                    &Config.deviceUniqueIdentifier,
                                    &Config.processorType,
                                    &Config.processorCount,
                                    &Config.processorFrequency,
                                    &Config.graphicsDeviceID,
                                    &Config.graphicsDeviceName,
                                    &Config.graphicsMemorySize,
                                    &Config.graphicsDeviceType,
                                    &Config.graphicsDeviceVendor,
                                    &Config.graphicsDeviceVendorID,
                                    &Config.graphicsDeviceVersion,
                                    &Config.graphicsMultiThreaded,
                                    &Config.supportedRenderTargetCount})
        lines += "\n" + *line;
}

std::string VersionOSManager::VersionStart() const {
    return "用户手机:" + (GameStatic::IsLogin ? GameStatic::User_phone : "") + lines;
}
