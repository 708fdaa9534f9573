#pragma once
// Texts and numbers with one value for the whole app.

namespace GameConst {
inline constexpr float VRGameOverTime = 2;  // seconds that a game's end page stays in a headset
inline constexpr const char* MainPackageName = "HomePage";

// Keys of the settings.
inline constexpr const char* MyUserStatement = "MyUserStatement";
inline constexpr const char* BgmSelectDropdownBgm = "BgmSelectDropdownBgm";
// Names in the protected store.
inline constexpr const char* MyUserAutomaticLogin = "MyUserAutomaticLogin";
inline constexpr const char* MyUserAutomaticPhone = "MyUserAutomaticPhone";

// How a request went.
inline constexpr const char* WebInProgress = "网络无法访问,服务器响应慢";
inline constexpr const char* WebSuccess = "访问成功地址:";
inline constexpr const char* WebConnectionError = "网络连接无法请求,检测没有移动网络";
inline constexpr const char* WebProtocolError = "网络协议错误,刷新网络连接";
inline constexpr const char* WebDataProcessingError = "网络接收数据丢失,截图联系服务老师";
inline constexpr const char* WebNull = "无网络状态";

// Login.
inline constexpr const char* LoginChannelVip = "星瞳乐园";
inline constexpr const char* LoginSmsTemplateId = "JIN_25773365";
inline constexpr const char* LoginPhone = "检测手机号为空！";
inline constexpr const char* LoginCode = "检测验证码为空！";
inline constexpr const char* LoginPasswordNull = "检测密码为空！";

inline constexpr const char* TextTipFunctionWindow = "此功能暂正在努力开发中，敬请期待";
}  // namespace GameConst
