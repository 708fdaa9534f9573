#include "core/web/https_config.h"

#include <cstdlib>

#include "core/state/game_static.h"
#include "engine/base/files.h"
#include "engine/base/folders.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/media/trust.h"
#include "engine/net/http.h"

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
std::string HttpsConfig::ClassicCaseSign = "LOCALSERVERSTANDIN001";

void HttpsConfig::readServers() {
    const char* chosen = std::getenv("EYES_SERVERS");
    std::string file = chosen ? chosen : contentFolder() + "/servers.json";
    std::string certificate = localServerFolder() + "/certificate.pem";
    try {
        if (std::string text = readText(file); !text.empty()) {
            certificate.clear();
            const std::pair<std::string_view, std::string*> fields[] = {
                {"OnlineFormalUrl", &OnlineFormalUrl},   {"LocalFormalUrl", &LocalFormalUrl},
                {"ComFormalUrl", &ComFormalUrl},         {"ResourceUrl", &ResourceUrl},
                {"FallbackUrl", &FallbackUrl},           {"FormClientLog", &FormClientLog},
                {"TokenGetUidUrl", &TokenGetUidUrl},     {"OfficialWebsiteUrl", &OfficialWebsiteUrl},
                {"OffOpenDouYInUrl", &OffOpenDouYInUrl}, {"AddWeCom", &GameStatic::AddWeCom},
                {"ClassicCaseSign", &ClassicCaseSign},   {"certificate", &certificate},
            };
            Json servers = Json::parse(text);
            for (auto& [name, field] : fields)
                if (const Json& value = servers[name]; !value.isNull()) *field = value.asText();
        }
        if (!certificate.empty() && fileExists(certificate)) {
            http().trust(readText(certificate));
            trustForMedia(certificate);
        }
    } catch (const std::exception& error) {
        logError("{}: {}", file, error.what());
    }
    FormalUrl = LocalFormalUrl;
}
