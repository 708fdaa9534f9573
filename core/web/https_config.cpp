#include "core/web/https_config.h"

#include <cstdlib>

#include "core/state/game_static.h"
#include "engine/base/files.h"
#include "engine/base/folders.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/media/trust.h"
#include "engine/net/http.h"

namespace {
const std::string localServer = "https://127.0.0.1:" + std::to_string(localServerPort());
}

std::string HttpsConfig::FormalUrl = localServer;
std::string HttpsConfig::OnlineFormalUrl = localServer;
std::string HttpsConfig::LocalFormalUrl = localServer;
std::string HttpsConfig::ComFormalUrl = localServer;
std::string HttpsConfig::ResourceUrl = localServer + "/VistaCoachPlus";
std::string HttpsConfig::FallbackUrl = localServer + "/VistaCoachPlus";
std::string HttpsConfig::FormClientLog =
    localServer + "/logstores/zov-qex-client-log/track?APIVersion=0.6.0&";
std::string HttpsConfig::TokenGetUidUrl = localServer + "/parents?appUid=";
std::string HttpsConfig::OfficialWebsiteUrl = localServer + "/about";
std::string HttpsConfig::OffOpenDouYInUrl = localServer + "/live";
std::string HttpsConfig::ClassicCaseSign = "LOCALSERVERSTANDIN001";

void HttpsConfig::readServers() {
    const char* chosen = std::getenv("EYES_SERVERS");
    std::string file = chosen ? chosen : contentFolder() + "/servers.json";
    // One that is damaged must not keep the app from its other servers.
    const auto trust = [](const std::string& certificate) {
        try {
            if (fileExists(certificate)) trustForMedia(http().trust(readText(certificate)));
        } catch (const std::exception& error) {
            logError("{}: {}", certificate, error.what());
        }
    };
    try {
        trust(localServerFolder() + "/certificate.pem");
        if (std::string text = readText(file); !text.empty()) {
            std::string certificate;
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
            trust(certificate);
        }
    } catch (const std::exception& error) {
        logError("{}: {}", file, error.what());
    }
    FormalUrl = LocalFormalUrl;
}
