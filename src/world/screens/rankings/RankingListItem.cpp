/*
 * Draws one row of a ranking, for a player or an alliance, be it an entry of the list or the
 * viewer's own place. Each public way in calls ShowAs first, which resets the row and picks
 * portrait or flag, and then sets place, score and name. List entries come with an index from 0,
 * own places with a rank from 1, or 0 for none. Only list entries keep their record, so only they
 * lead on to a profile or alliance window.
 */
#include "world/screens/rankings/RankingListItem.h"

#include "alliance/flags/GuildFlagMixer.h"
#include "alliance/screens/members/OwnAlliance.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "player/screens/profile/PlayerWindows.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "ui/numbers/AmountText.h"
#include "ui/windows/UIManager.h"
#include "views/players/PlayerPortraitIconUI.h"
#include "world/screens/rankings/RankingUI.h"

ENGINE_COMPONENT(RankingListItem);

namespace {

constexpr int LastShownRank = 2500;

}  // namespace

void RankingListItem::ShowAs(bool isPlayer) {
    HOTFIX(ShowAs, isPlayer);
    _isPlayer = isPlayer;
    // Both records are cleared, so that a reused row cannot open the details of what it showed
    // before.
    _playerRankingInfo = nullptr;
    _guildRankingInfo = nullptr;
    guildFlag->GetObject().SetActive(!isPlayer);
    playerPortrait->GetObject().SetActive(isPlayer);
}

void RankingListItem::ShowPlace(int index) {
    HOTFIX(ShowPlace, index);
    constexpr int Others = 3;
    ranking->SetAmount(index + 1);
    // The first three places have colours 0 to 2 and the rest share the next: index 7 shows place
    // 8 in colour min(7, 3) = 3.
    const int color = std::min(index, Others);
    if (colorBg && bgColor.Get()) colorBg->SetColor(bgColor.Get()->GetColor(color));
    if (colorFb && fgColor.Get()) colorFb->SetColor(fgColor.Get()->GetColor(color));
}

void RankingListItem::SetPlayerInfo(int index, ENormalRankBoardType type, const PlayerInfo& info) {
    HOTFIX(SetPlayerInfo, index, type, info);
    ShowAs(true);
    ShowPlace(index);
    _playerRankingInfo = info;
    playerPortrait->ShowPhoto(info->photo);
    amountText->SetAmount(info->score.Value());
    const int home = NeedSubsystem<PlayerSystem>().PlayerPosition().Value().k;
    // The kingdom is passed only for a player from another one than the viewer's; for his own it
    // is 0.
    nameText->SetText(ORVUtility::NameWithKingdomAndGuild(info->kingdomId == home ? 0 : info->kingdomId.Value(),
                                                          info->guildShortName, info->playerName));
}

void RankingListItem::SetGuildInfo(int index, ENormalRankBoardType type, const GuildInfo& info) {
    HOTFIX(SetGuildInfo, index, type, info);
    ShowAs(false);
    ShowPlace(index);
    _guildRankingInfo = info;
    guildFlag->SetFlagData(info->flag);
    amountText->SetAmount(info->score.Value());
    const DetailGuildInfo* const own = OwnAlliance::Info();
    // A viewer without an alliance has nothing to compare with, so 0 is passed for every alliance
    // then.
    const bool isAbroad = own && info->kingdomId != own->KingdomId;
    nameText->SetText(ORVUtility::NameWithKingdomAndGuild(isAbroad ? info->kingdomId.Value() : 0, info->guildShortName,
                                                          info->guildName));
}

void RankingListItem::ShowOwnPlace(int rank, std::int64_t score) {
    HOTFIX(ShowOwnPlace, rank, score);
    ranking->SetMaxAmount(LastShownRank);
    ranking->SetShowMaxIfOverMax(true);
    // No rank becomes 2501, which lies over the maximum of 2500, so the text shows the maximum and
    // not a place of 0. A rank of 40 is shown as it is.
    ranking->SetAmount(rank == 0 ? LastShownRank + 1 : rank);
    amountText->SetAmount(score);
}

// Here index is a rank already, with 0 for none, and unlike in SetPlayerInfo nothing is added to
// it.
void RankingListItem::SetSelfRankInfo(int index, ENormalRankBoardType type, std::int64_t selfScore) {
    HOTFIX(SetSelfRankInfo, index, type, selfScore);
    ShowAs(true);
    ShowOwnPlace(index, selfScore);
    playerPortrait->ShowSelf();
    const DetailGuildInfo* const own = OwnAlliance::Info();
    nameText->SetText(
        ORVUtility::NameWithGuildName(own ? own->ShortName : "", NeedSubsystem<PlayerSystem>().PlayerName().Value()));
}

void RankingListItem::SetSelfGuildRankInfo(int selfRank, ENormalRankBoardType type, std::int64_t selfScore) {
    HOTFIX(SetSelfGuildRankInfo, selfRank, type, selfScore);
    ShowAs(false);
    ShowOwnPlace(selfRank, selfScore);
    const DetailGuildInfo* const own = OwnAlliance::Info();
    // Place and score are drawn by now; the flag and name need the viewer's alliance.
    if (!own) return;
    guildFlag->SetFlagData(own->Flag);
    nameText->SetText(ORVUtility::NameWithGuildName(own->ShortName, own->Name));
}

void RankingListItem::OnDetailClick() {
    HOTFIX(OnDetailClick);
    // Comes first, because both ways below lead away from the ranking.
    if (rankingUi) rankingUi->SaveInitData();
    // At most one of the two records is set, as ShowAs clears both and each setter fills no more
    // than its own.
    if (_playerRankingInfo) return PlayerWindows::ShowProfile(*this, _playerRankingInfo->playerName);
    if (_guildRankingInfo)
        UIManager::Instance()->Show(UIName::GuildUI, Engine::MakeData(_guildRankingInfo->packGuildId.Value()));
}
