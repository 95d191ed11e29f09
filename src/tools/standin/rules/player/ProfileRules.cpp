// The player's own profile: attributes, VIP, portrait, bookmarks and small rewards.

#include "core/text/ParseInteger.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/Store.h"
#include "protocol/messages/WorldMap.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "tables/world/StorySettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/player/Profile.h"

namespace Standin {

namespace {

using Bookmarks = Wire::MSG_GS2CL_LOAD_BOOKMARK_RESPONSE;
using Compensation = Wire::MSG_GS2CL_INSTANT_COMPENSATE_INFO_RESPONSE;
using LevelShown = Wire::MSG_GS2CL_LEVEL_UP_REWARD_INFO_RESPONSE;
using Binding = Wire::MSG_GS2CL_UTILITY_GET_ACCOUNT_BIND_RESPONSE;

// Gold that RewardBinding pays out, once for an account.
constexpr int BindingRewardGold = 200;

// Writes the starting values straight into the kept messages and notifies nobody. The functions
// below rely on some of them: AddBookmark on the limit, RewardLevels on the shown level.
void MakeProfile(Player& player) {
    const auto& constants = TableManager::ParameterSettings::SingleSetting();
    Wire::PlayerBaseAttribute& profile = ProfileOf(player);
    profile.Name = "Sailor" + std::to_string(player.Id());
    // Level 1 matches the shown level of 1 set further down, so a new player has no level reward
    // waiting.
    profile.Level = profile.VipLevel = profile.PhotoHeadId = profile.PhotoRoleId = 1;
    profile.Exp = profile.VipExp = profile.GuildCoin = profile.Antimatter = 0;
    profile.Food = profile.Metal = 20'000;
    profile.Oil = 10'000;
    profile.Uranium = 4'000;
    profile.Gold = 2'000;
    profile.Diamond = 0;
    profile.Energy = constants.MaxEnergy_1;
    profile.Stamina = constants.MaxStamina_1;
    // The limit sits in the same message as the bookmarks themselves, so AddBookmark compares the
    // two without asking the settings again.
    player.Kept<Bookmarks>().nLimit = constants.BookMarkCountDefault;
    player.Kept<LevelShown>().nlevel = 1;
    // The message holds its data by pointer, which would stay null without this.
    player.Kept<Wire::MSG_GS2CL_QUERY_STATISTICS_RESPONSE>().statisticsData = std::make_shared<Wire::StatisticsData>();
}

// Adds to the sum what the privileges of the present VIP level grant. Rows of other types are
// skipped, and a level without privileges adds nothing.
void AddVipAbilities(Player& player, Attributes& sum) {
    constexpr int Ability = 3;
    if (const auto* const privileges = TableManager::VIPDataSettings::GetLevelDic(ProfileOf(player).VipLevel))
        for (const auto& [group, row] : *privileges)
            if (row->Type == Ability) sum.AddAbility(row->Value1);
}

// A level without a row in the table counts as 0 power instead of failing.
std::int64_t PowerOfLevel(Player& player) {
    const auto* const row = TableManager::PlayerLevelSettings::Get(ProfileOf(player).Level);
    return row ? row->BasePower : 0;
}

// Sums the power afresh from all registered shares instead of adjusting the old total, so a share
// needs to report just its present value. It runs after changes, see the registration at the end.
void UpdatePower(Player& player) {
    std::int64_t power = 0;
    for (const auto& [source, share] : Rules::All().power) power += share(player);
    // Without this return, a notice would go out after a change that leaves the power as it was.
    if (ProfileOf(player).TotalPower == power) return;
    Wire::PlayerBaseAttribute changes;
    // The kept total and the notice get the same value, so the next comparison is against what was
    // last announced.
    changes.TotalPower = ProfileOf(player).TotalPower = power;
    NotifyProfile(player, changes);
}

EErrorCode LoadProfile(Player& player, const Wire::MSG_CL2GS_ATTRIBUTE_REQUEST&,
                       Wire::MSG_GS2CL_ATTRIBUTE_RESPONSE& response) {
    // The answer gets its own copy, so later changes to the profile do not reach into it.
    response.attribute = std::make_shared<Wire::PlayerBaseAttribute>(ProfileOf(player));
    return EErrorCode::eEC_Success;
}

/// The first question of a day brings its points. Later ones must not send VipExp, which makes the client ask again.
EErrorCode LoadVip(Player& player, const Wire::MSG_CL2GS_VIP_LOAD_REQUEST&,
                   Wire::MSG_GS2CL_VIP_LOAD_RESPONSE& response) {
    const auto& constants = TableManager::ParameterSettings::SingleSetting();
    // The level is noted before any points are gained, because isLevelUp compares it with the
    // level afterwards.
    const int today = TodayOf(player), before = ProfileOf(player).VipLevel;
    // This reference is still used after the next call of Number, so Number has to return
    // references that stay valid when another name is added.
    std::int64_t& daysInARow = player.Number("vip days");
    // Reading the last day and storing today happen in one step. A second request on the same day
    // finds lastDay equal to today and skips the gain.
    if (const auto lastDay = std::exchange(player.Number("last vip day"), today); lastDay != today) {
        // A streak goes on only if the last day was yesterday. With a streak of 3 last counted on
        // day 10, day 11 makes it 4, while day 12 starts again at 1.
        daysInARow = lastDay == today - 1 ? daysInARow + 1 : 1;
        // The cap limits the points, not the streak: with a maximum of 7, a streak of 9 counts as
        // 7 here, but the answer still reports 9.
        const int counted = int(std::min<std::int64_t>(daysInARow, constants.DailyVIPExp_MaxContinuedLogInDays));
        response.isGainedExp = true;
        // The first day brings the base alone, as counted - 1 is 0. The third day adds the second
        // constant twice.
        response.gainExp = constants.DailyVIPExp_Base_1 + constants.DailyVIPExp_Base_2 * (counted - 1);
        GainVipExp(player, response.gainExp);
    }
    response.loginForConsecutiveDays = std::int32_t(daysInARow);
    // Read after GainVipExp, so that a level gained just now is already in the answer.
    response.vipLevel = ProfileOf(player).VipLevel;
    response.isLevelUp = response.vipLevel > before;
    return EErrorCode::eEC_Success;
}

EErrorCode SetPortrait(Player& player, const Wire::MSG_CL2GS_SET_DEFAULT_PLAYER_PHOTO_REQUEST& request,
                       Wire::MSG_GS2CL_SET_DEFAULT_PLAYER_PHOTO_RESPONSE&) {
    using TableManager::PortraitSettings;
    // Both ids are checked before either is stored, so a refused request changes nothing. Frame 0
    // needs no row in the table, but the head does.
    if (!PortraitSettings::Get(request.nHeadId) || (request.nFrameId != 0 && !PortraitSettings::Get(request.nFrameId)))
        return EErrorCode::eEC_General_ProtoBufferFieldInvalid;
    ProfileOf(player).PhotoHeadId = request.nHeadId;
    ProfileOf(player).PhotoFrameId = request.nFrameId;
    return EErrorCode::eEC_Success;
}

// Choosing a role also changes the head to the portrait that shares the role's picture. Both go
// out in one notice, since the request itself names just the role.
EErrorCode SetRole(Player& player, const Wire::MSG_CL2GS_SET_PLAYER_PHOTO_ROLE_REQUEST& request,
                   Wire::MSG_GS2CL_SET_PLAYER_PHOTO_ROLE_RESPONSE&) {
    const auto* const role = TableManager::StoryRoleSettings::Get(request.nPhotoRoleId);
    if (!role) return EErrorCode::eEC_General_ProtoBufferFieldInvalid;
    Wire::PlayerBaseAttribute changes;
    // The loop does not stop at a match, so the last one wins if several portraits share the
    // picture. If none does, the head stays as it was and the notice leaves it unset.
    for (const TableManager::PortraitSetting& portrait : TableManager::PortraitSettings::GetAll())
        if (portrait.IconResource == role->RolePortraitID)
            changes.PhotoHeadId = ProfileOf(player).PhotoHeadId = portrait.PortraitID;
    changes.PhotoRoleId = ProfileOf(player).PhotoRoleId = request.nPhotoRoleId;
    NotifyProfile(player, changes);
    return EErrorCode::eEC_Success;
}

EErrorCode SetLanguage(Player& player, const Wire::MSG_CL2GS_OPTION_SET_LANGUAGE_REQUEST& request,
                       Wire::MSG_GS2CL_OPTION_SET_LANGUAGE_RESPONSE& response) {
    // The value is kept and echoed as it came, without a check against a list of languages.
    player.Number("language") = response.language = request.language;
    return EErrorCode::eEC_Success;
}

// Bookmarks.

auto FindBookmark(Player& player, int slotId) {
    // Gives a pointer to the list's own entry, not a copy, so that UpdateBookmark can replace it
    // in place. It is valid until the list next grows or shrinks. Null means that no bookmark has
    // this slot.
    auto& bookmarks = player.Kept<Bookmarks>().bookmarks;
    const auto found = std::ranges::find_if(bookmarks, [slotId](const auto& kept) { return kept->slotId == slotId; });
    return found == bookmarks.end() ? nullptr : &*found;
}

EErrorCode AddBookmark(Player& player, const Wire::MSG_CL2GS_ADD_BOOKMARK_REQUEST& request,
                       Wire::MSG_GS2CL_ADD_BOOKMARK_RESPONSE& response) {
    Bookmarks& kept = player.Kept<Bookmarks>();
    if (!request.bookmark) return EErrorCode::eEC_General_ProtoBufferFieldInvalid;
    // With a limit of 50, the fiftieth bookmark is still accepted and the next one is refused.
    if (std::ssize(kept.bookmarks) >= kept.nLimit) return EErrorCode::eEC_Bookmark_Full;
    // The list and the answer share one object, so the slot id set on the next line appears in
    // both. It replaces whatever id the client sent.
    response.bookmark = kept.bookmarks.emplace_back(request.bookmark);
    response.bookmark->slotId = player.NewId();
    return EErrorCode::eEC_Success;
}

EErrorCode UpdateBookmark(Player& player, const Wire::MSG_CL2GS_UPDATE_BOOKMARK_REQUEST& request,
                          Wire::MSG_GS2CL_UPDATE_BOOKMARK_RESPONSE& response) {
    // A request without a bookmark ends in the same error as an unknown slot, and its slot id is
    // not read.
    auto* const kept = request.bookmark ? FindBookmark(player, request.bookmark->slotId) : nullptr;
    if (!kept) return EErrorCode::eEC_Bookmark_NotSuchSlotId;
    // Replaces the whole bookmark. The slot id stays the same because the old one was found by it.
    response.bookmark = *kept = request.bookmark;
    return EErrorCode::eEC_Success;
}

EErrorCode DeleteBookmark(Player& player, const Wire::MSG_CL2GS_DELETE_BOOKMARK_REQUEST& request,
                          Wire::MSG_GS2CL_DELETE_BOOKMARK_RESPONSE& response) {
    const auto* const kept = FindBookmark(player, request.slotId);
    if (!kept) return EErrorCode::eEC_Bookmark_NotSuchSlotId;
    // The pointer is copied because erase moves the entries while it still compares with this
    // value. A reference into the list could come to mean another bookmark halfway through.
    std::erase(player.Kept<Bookmarks>().bookmarks, std::shared_ptr(*kept));
    response.slotId = request.slotId;
    return EErrorCode::eEC_Success;
}

// Rewards.

EErrorCode ReceiveCompensation(Player& player, const Wire::MSG_CL2GS_INSTANT_COMPENSATE_RECEIVE_REQUEST&,
                               Wire::MSG_GS2CL_INSTANT_COMPENSATE_RECEIVE_RESPONSE&) {
    // Takes the compensation and clears it in one step, so a second request finds nothing. The
    // local pointer keeps the amounts alive for the lines below.
    const auto due = std::exchange(player.Kept<Compensation>().info, nullptr);
    if (!due) return EErrorCode::eEC_General_FailToFindTheKey;
    Change(player, Currency::Food, due->food);
    Change(player, Currency::Metal, due->metal);
    Change(player, Currency::Oil, due->oil);
    Change(player, Currency::Uranium, due->uranium);
    return EErrorCode::eEC_Success;
}

/// All levels that he has reached since the last time, each once.
EErrorCode RewardLevels(Player& player, const Wire::MSG_CL2GS_LEVEL_UP_REWARD_RECEIVE_REQUEST&,
                        Wire::MSG_GS2CL_LEVEL_UP_REWARD_RECEIVE_RESPONSE&) {
    // A reference into the kept message, so each step of the loop is stored at once.
    auto& shown = player.Kept<LevelShown>().nlevel;
    while (shown < ProfileOf(player).Level) {  // which a reward may raise
        // Raised before the reward and even when the level has no row, so the loop comes to an
        // end. With 3 shown and level 5 reached, he gets the rewards of 4 and then 5.
        shown += 1;
        if (const auto* const row = TableManager::PlayerLevelSettings::Get(shown)) GiveReward(player, row->RewardId);
    }
    return EErrorCode::eEC_Success;
}

EErrorCode RewardBinding(Player& player, const Wire::MSG_CL2GS_UTILITY_ACCOUNT_BIND_REWARD_REQUEST&,
                         Wire::MSG_GS2CL_UTILITY_ACCOUNT_BIND_REWARD_RESPONSE&) {
    if (player.Kept<Binding>().isAccountBind) return EErrorCode::eEC_Utility_Account_Has_Bind;
    // The same flag that the bind request loads, so it both reports the binding and stops a second
    // reward.
    player.Kept<Binding>().isAccountBind = true;
    Change(player, Currency::Gold, BindingRewardGold);
    return EErrorCode::eEC_Success;
}

/// addattr gold 500
EErrorCode AddAttribute(Player& player, std::span<const std::string> words) {
    static const std::map<std::string, Currency> currencies{{"food", Currency::Food},
                                                            {"metal", Currency::Metal},
                                                            {"oil", Currency::Oil},
                                                            {"uranium", Currency::Uranium},
                                                            {"gold", Currency::Gold},
                                                            {"diamond", Currency::Diamond},
                                                            {"guildcoin", Currency::GuildCoin},
                                                            {"energy", Currency::Energy},
                                                            {"stamina", Currency::Stamina},
                                                            {"antimatter", Currency::Antimatter}};
    // Testing the count first makes it legal to read both words. A missing or unreadable amount
    // ends as an empty value and the command fails without a change.
    const auto amount = words.size() == 2 ? Core::ParseInteger<std::int32_t>(words[1]) : std::nullopt;
    if (!amount) return EErrorCode::eEC_PM_Command_General_Error;
    // Experience is not in the map because it goes through its own functions, as a gain can raise
    // a level.
    if (const auto currency = currencies.find(words[0]); currency != currencies.end())
        Change(player, currency->second, *amount);
    else if (words[0] == "exp")
        GainExp(player, *amount);
    else if (words[0] == "vipexp")
        GainVipExp(player, *amount);
    else
        return EErrorCode::eEC_PM_Command_General_Error;
    return EErrorCode::eEC_Success;
}

}  // namespace

SERVER_RULES(Profile) {
    rules.newAccount.insert(rules.newAccount.begin(), &MakeProfile);  // his port shows his name
    rules.passTime.push_back(&Regenerate);
    rules.afterChange.insert(rules.afterChange.begin(), &UpdatePower);  // quests count it
    rules.abilities.emplace_back(EAbilitySource::eVIP, &AddVipAbilities);
    rules.power[EPowerModuleType::ePOWER_MODULE_TYPE_PLAYER_LV] = &PowerOfLevel;

    rules.On(&LoadProfile);
    rules.On(&LoadVip);
    rules.On(&SetPortrait);
    rules.On(&SetRole);
    rules.On(&SetLanguage);
    // The Load lines name the kept messages that the functions above change, such as the
    // bookmarks, the compensation and the shown level. A change there is thus what the next load
    // shows.
    rules.Load<Wire::MSG_CL2GS_LOAD_BOOKMARK_REQUEST, Bookmarks>();
    rules.On(&AddBookmark);
    rules.On(&UpdateBookmark);
    rules.On(&DeleteBookmark);
    rules.Load<Wire::MSG_CL2GS_QUEST_POWER_REQUEST, Wire::MSG_GS2CL_QUEST_POWER_RESPONSE>();
    rules.Load<Wire::MSG_CL2GS_QUERY_STATISTICS_REQUEST, Wire::MSG_GS2CL_QUERY_STATISTICS_RESPONSE>();
    rules.Load<Wire::MSG_CL2GS_INSTANT_COMPENSATE_INFO_REQUEST, Compensation>();
    rules.On(&ReceiveCompensation);
    rules.Load<Wire::MSG_CL2GS_LEVEL_UP_REWARD_INFO_REQUEST, LevelShown>();
    rules.On(&RewardLevels);
    rules.Load<Wire::MSG_CL2GS_UTILITY_GET_ACCOUNT_BIND_REQUEST, Binding>();
    rules.On(&RewardBinding);

    rules.commands["addattr"] = &AddAttribute;
}

}  // namespace Standin
