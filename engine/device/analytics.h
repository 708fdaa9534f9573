#pragma once
// Usage statistics. On a desktop there is no such service: the log tells what would have been reported.
#include <map>
#include <string>

void prepareAnalytics(const std::string& key);
void startAnalytics(const std::string& key);
using AnalyticsValues = std::map<std::string, std::string>;
void reportLogin(const std::string& type, const std::string& status, const AnalyticsValues& values);
void reportRegistration(const std::string& type, const AnalyticsValues& values);
