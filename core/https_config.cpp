/*
 * Gives the service addresses their first values, all on one local server. They are ordinary
 * strings set up at program start, so they can be assigned later, but other statics' constructors
 * can't count on them.
 */
#include "core/https_config.h"

// A macro, since only literals join with the text that follows them.
#define LOCAL_SERVER "https://127.0.0.1:9999"

std::string HttpsConfig::FormalUrl = LOCAL_SERVER;
std::string HttpsConfig::OnlineFormalUrl = LOCAL_SERVER;
std::string HttpsConfig::LocalFormalUrl = LOCAL_SERVER;
std::string HttpsConfig::ComFormalUrl = LOCAL_SERVER;
std::string HttpsConfig::ResourceUrl = LOCAL_SERVER "/VistaCoachPlus";
std::string HttpsConfig::FallbackUrl = LOCAL_SERVER "/VistaCoachPlus";
std::string HttpsConfig::FormClientLog = LOCAL_SERVER "/logstores/zov-qex-client-log/track?APIVersion=0.6.0&";
std::string HttpsConfig::TokenGetUidUrl = LOCAL_SERVER "/parents?appUid=";
std::string HttpsConfig::OfficialWebsiteUrl = LOCAL_SERVER "/about";
std::string HttpsConfig::OffOpenDouYInUrl = LOCAL_SERVER "/live";
