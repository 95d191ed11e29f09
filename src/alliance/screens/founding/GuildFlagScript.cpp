#include "alliance/screens/founding/GuildFlagScript.h"

#include "alliance/GuildAnswerEvents.h"
#include "alliance/model/GuildInfo.h"
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Records.h"
#include "tables/growth/GuildSettings.h"
#include "ui/images/ImageLoader.h"

ENGINE_COMPONENT(GuildFlagScript);

namespace {

void ShowElementOfFlag(int tableId, Engine::Image& image) {
    if (const auto* const row = TableManager::GuildFlagSettings::Get(tableId))
        ImageLoader::Load(row->IconResourcePath(), &image);
}

}  // namespace

void GuildFlagScript::OnStart() {
    HOTFIX(OnStart);
    RegisterListener(&GuildFlagScript::OnRecvGuildInfoResponse);
}

void GuildFlagScript::SetGuildId(int guildId) {
    HOTFIX(SetGuildId, guildId);
    _guildId = guildId;
    auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds) return;
    if (!guilds->IsJoinGuild() || guilds->GuildInfo()->GuildId != guildId)
        return guilds->RequestGuildInfoByGuildId(guildId);
    if (guilds->GuildInfo()->Flag) DoRefreshImage(*guilds->GuildInfo()->Flag);
}

void GuildFlagScript::OnRecvGuildInfoResponse(const GuildInfoResponseEvent& event) {
    HOTFIX(OnRecvGuildInfoResponse, event);
    if (event.GuildId == _guildId && event.GuildInfo && event.GuildInfo->Flag) DoRefreshImage(*event.GuildInfo->Flag);
}

void GuildFlagScript::DoRefreshImage(const Wire::GuildFlag& flag) {
    HOTFIX(DoRefreshImage, flag);
    for (auto* const image : {Background.Get(), Midground.Get(), Foreground.Get()}) image->SetEnabled(false);
    if (flag.flagType == EGuildFlagType::eNormal)
        RefreshNormalImage(flag);
    else
        RefreshCustomImage(flag);
}

void GuildFlagScript::RefreshNormalImage(const Wire::GuildFlag& flag) {
    HOTFIX(RefreshNormalImage, flag);
    ShowElementOfFlag(flag.flagShape, *Midground);
    ShowElementOfFlag(flag.flagPattern, *Background);
}

void GuildFlagScript::RefreshCustomImage(const Wire::GuildFlag& flag) {
    HOTFIX(RefreshCustomImage, flag);
    ShowElementOfFlag(flag.flagFrame, *Foreground);
}
