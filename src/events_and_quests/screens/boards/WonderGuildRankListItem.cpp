/*
 * Shows one alliance in a wonder's ranking with its flag, name and building progress, both in the
 * list and as the player's own row. SetData stores the entry first, and the colours, the button
 * and the click all work from that stored copy. A click moves the camera to the wonder and closes
 * the windows.
 */
#include "events_and_quests/screens/boards/WonderGuildRankListItem.h"

#include "alliance/flags/GuildFlagMixer.h"
#include "alliance/model/DetailGuildInfo.h"
#include "alliance/screens/widgets/Proportion.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "player/system/PlayerSystem.h"
#include "ui/switches/ColorSwitcher.h"
#include "ui/text/UITextHandler.h"
#include "ui/windows/UIManager.h"
#include "world/WorldSceneUtility.h"

ENGINE_COMPONENT(WonderGuildRankListItem);

void WonderGuildRankListItem::SetData(const ClientWonderRankInfo& info) {
    HOTFIX(SetData, info);
    // Must come first, because ShowColors and UpdateButtonView read the stored entry and not the
    // parameter.
    _clientWonderRankInfo = info;
    const Wire::WonderRankInfo& wonder = *info.WonderInfo;
    Rank->SetText(ORVUtility::RankString50(info.Rank));
    FlagMixer->SetFlagData(wonder.guildFlag);
    GuildName->SetText(ORVUtility::NameWithColoringGuildName(wonder.shortName, wonder.name));
    ShowColors();
    // Without a table setting the full amount is taken as 0.
    const Proportion built{wonder.hp, info.BuildingSetting ? info.BuildingSetting->HP : 0};
    Progress->SetFillAmount(built.Share());
    ProgressText->SetText(built.Text());
    UpdateButtonView();
}

void WonderGuildRankListItem::ShowColors() {
    const auto* const alliance = NeedSubsystem<GuildSystem>().GuildInfo();
    const bool isOwn = !alliance || _clientWonderRankInfo->WonderInfo->packGuildId == alliance->GuildId;
    // The player's alliance gets key 0 in first place and key 1 further down; other alliances get
    // key 2 whatever their rank.
    const int key = !isOwn ? 2 : _clientWonderRankInfo->Rank == FirstRank ? 0 : 1;
    // Colour fields that are not set are skipped, so a layout need not have all six.
    for (const auto* const color :
         {&RankColor, &GuildNameColor, &ProgressTextColor, &ProgressColor, &BgColor, &FgColor})
        if (*color) (*color)->Switch(key);
}

void WonderGuildRankListItem::UpdateButtonView() {
    HOTFIX(UpdateButtonView);
    const auto& info = _clientWonderRankInfo;
    // A wonder is complete when its hp equals the table's HP exactly, as 5000 of 5000. It can then
    // be visited in any phase, an unfinished one only when the stored status is eEXECUTION. Before
    // the first SetData there is no entry, so the button is hidden.
    const bool isComplete = info && info->BuildingSetting && info->WonderInfo->hp == info->BuildingSetting->HP;
    GotoButton->GetObject().SetActive(isComplete ||
                                      (info && info->ActivityStatus == Wire::EClientActivityStatus::eEXECUTION));
}

void WonderGuildRankListItem::OnClick() {
    HOTFIX(OnClick);
    if (!_clientWonderRankInfo) return Debug::LogError("ClientWonderRankInfo is null!");
    const Wire::WonderRankInfo& wonder = *_clientWonderRankInfo->WonderInfo;
    // The answer gives only x and y; the k part comes from the player's current position, so the
    // camera stays in the player's own k.
    WorldSceneUtility::MoveCameraToWorldScenePosition(
        {NeedSubsystem<PlayerSystem>().PlayerPosition().Value().k, wonder.positionX, wonder.positionY}, 1);
    UIManager::Instance()->DestroyAllBacktrack();
}
