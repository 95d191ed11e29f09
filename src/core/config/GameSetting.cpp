#include "core/config/GameSetting.h"

#include <algorithm>

#include "engine/template/AssetFields.h"

namespace {

/// The fields of a server, for a visitor that takes a name and the field.
template <class Server, class Visit>
void VisitFields(Server& server, const Visit& visit) {
    visit("serverName", server.serverName);
    visit("serverType", server.serverType);
    visit("host", server.host);
    visit("port", server.port);
    visit("serverId", server.serverId);
}

}  // namespace

Engine::Value Engine::Convert<Utility::ServerHost>::To(const Utility::ServerHost& server) {
    Value::Map group;
    VisitFields(server, [&](const char* name, const auto& field) { group.emplace(name, ToValue(field)); });
    return Value(std::move(group));
}

Utility::ServerHost Engine::Convert<Utility::ServerHost>::From(const Value& value) {
    const auto* group = value.As<Value::Map>();
    if (!group) throw WrongValue(value, "a server");
    Utility::ServerHost server;
    std::size_t known = 0;
    VisitFields(server, [&](const char* name, auto& field) {
        const auto found = group->find(name);
        if (found == group->end()) return;
        field = FromValue<std::remove_cvref_t<decltype(field)>>(found->second);
        ++known;
    });
    if (known != group->size()) throw WrongValue("a server has a field that is unknown");
    return server;
}

namespace Utility {

ENGINE_ASSET(GameSetting);

const ServerHost* GameSetting::GetServerData(RemoteServerType type) const {
    const auto found = std::ranges::find(_serverData.Get(), type, &ServerHost::serverType);
    return found == _serverData->end() ? nullptr : &*found;
}

int GameSetting::UpdateServerList(std::span<const ServerHost> remoteServerList) {
    int changes = 0;
    for (const ServerHost& server : remoteServerList) {
        const auto known = std::ranges::find(_serverData.Get(), server.serverType, &ServerHost::serverType);
        if (known == _serverData->end()) {
            _serverData->push_back(server);
        } else {
            if (*known == server) continue;
            known->host = server.host;
            known->port = server.port;
            known->serverName = server.serverName;
        }
        ++changes;
    }
    return changes;
}

std::string GameSetting::GetPrivacyPolicyUrl(std::string_view languageCode) const {
    if (languageCode == "zh-TW") return _privacyPolicyUrl1.Get() + "?lang=tw";
    if (languageCode == "zh-CN") return _privacyPolicyUrl2.Get() + "?lang=cn";
    return _privacyPolicyUrl1;
}

}  // namespace Utility
