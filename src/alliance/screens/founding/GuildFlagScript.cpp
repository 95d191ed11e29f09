/*
 * Draws an alliance's flag with up to three images, whose pictures come from the flag table.
 * SetGuildId takes the flag of the player's own alliance from GuildSystem; for another one it
 * sends a request, and the answer arrives later as an event. Both ways end in DoRefreshImage,
 * which empties the view and then loads the pictures that the type of flag needs.
 */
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

ENGINE_COMPONENT(GuildFlagScript);

void GuildFlagScript::OnStart() {
    HOTFIX(OnStart);
    RegisterListener(&GuildFlagScript::OnRecvGuildInfoResponse);
}

void GuildFlagScript::SetGuildId(int guildId) {
    HOTFIX(SetGuildId, guildId);
    // Kept before anything is requested, because the answer is matched against it.
    _guildId = guildId;
    auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds) return;
    if (!guilds->IsJoinGuild() || guilds->GuildInfo()->GuildId != guildId)
        return guilds->RequestGuildInfoByGuildId(guildId);
    if (guilds->GuildInfo()->Flag) DoRefreshImage(*guilds->GuildInfo()->Flag);
}

void GuildFlagScript::OnRecvGuildInfoResponse(const GuildInfoResponseEvent& event) {
    HOTFIX(OnRecvGuildInfoResponse, event);
    // An answer may belong to an earlier call: after SetGuildId(5) and then SetGuildId(7), the one
    // for 5 is dropped here.
    if (event.GuildId == _guildId && event.GuildInfo && event.GuildInfo->Flag) DoRefreshImage(*event.GuildInfo->Flag);
}

void GuildFlagScript::DoRefreshImage(const Wire::GuildFlag& flag) {
    HOTFIX(DoRefreshImage, flag);
    // The two types of flag use different images, so without this a ready-made flag would stay in
    // front of a normal one shown after it.
    for (auto* const image : {Background.Get(), Midground.Get(), Foreground.Get()}) image->SetEnabled(false);
    for (LatestSprite* const sprite : {&_logo, &_shape, &_frame}) sprite->Forget();
    if (flag.flagType == EGuildFlagType::eNormal)
        RefreshNormalImage(flag);
    else
        RefreshCustomImage(flag);
}

void GuildFlagScript::RefreshNormalImage(const Wire::GuildFlag& flag) {
    HOTFIX(RefreshNormalImage, flag);
    ShowElement(flag.flagShape, _shape, *Midground);
    ShowElement(flag.flagPattern, _logo, *Background);
}

void GuildFlagScript::RefreshCustomImage(const Wire::GuildFlag& flag) {
    HOTFIX(RefreshCustomImage, flag);
    ShowElement(flag.flagFrame, _frame, *Foreground);
}

void GuildFlagScript::ShowElement(int tableId, LatestSprite& loaded, Engine::Image& image) {
    HOTFIX(ShowElement, tableId, loaded, image);
    const auto* const row = TableManager::GuildFlagSettings::Get(tableId);
    // An unknown id leaves its image switched off, as DoRefreshImage has set it.
    if (!row) return;
    loaded.Load(row->IconResourcePath(), {this, [&image](std::shared_ptr<Engine::Sprite> sprite) {
                                              // The image comes on when its sprite is there, so no
                                              // empty or outdated picture shows during the load.
                                              image.SetEnabled(sprite != nullptr);
                                              if (sprite) image.SetSprite(std::move(sprite));
                                          }});
}
