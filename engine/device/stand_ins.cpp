// What only a phone has. Values stay out of the log: they hold phone numbers, keys and signatures.
#include "engine/device/analytics.h"
#include "engine/device/device.h"
#include "engine/device/payment.h"
#include "engine/world/pch.h"

namespace {
std::string namesOf(const AnalyticsValues& values) {
    std::string names;
    for (const auto& [name, value] : values) names += " " + name;
    return names;
}
}  // namespace

void openStorePage() { logInfo("Store: {}", "market://details?id=com.dorvekalin.zovapp"); }

void prepareAnalytics(const std::string&) { logInfo("Analytics: prepared"); }
void startAnalytics(const std::string&) { logInfo("Analytics: started"); }

void reportLogin(const std::string& type, const std::string& status, const AnalyticsValues& values) {
    logInfo("Analytics: login {} {} with{}", type, status, namesOf(values));
}
void reportRegistration(const std::string& type, const AnalyticsValues& values) {
    logInfo("Analytics: registration {} with{}", type, namesOf(values));
}

bool callPayment(const std::string& helper, const std::string& method,
                 const std::vector<std::string>& values) {
    logInfo("Payment: {}.{} with {} values", helper, method, int(values.size()));
    return false;
}
void answerPayment(const std::string& object, const std::string& operation, const std::string& text) {
    if (Ref<Object> receiver = findObject(object)) receiver->call(operation, text);
}
