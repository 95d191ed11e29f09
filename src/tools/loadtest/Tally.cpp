/*
 * Counts how the server answered the robots' requests, by activity and by refusal. A table pairs
 * the name of an activity with a test on the request, and small templates build such tests from
 * message ids, item types and troop types. Count runs successful requests through the table and
 * files the others by message name and error code; Print writes both. IsAction asks the same table
 * whether a request is a robot's move at all, so a new row changes both the counts and which
 * requests the run may have refused.
 */
#include "tools/loadtest/Tally.h"

#include "core/config/ConstantDefine.h"
#include "core/types/Format.h"
#include "protocol/codec/Schema.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/Store.h"
#include "protocol/messages/WorldMap.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/items/StoreSettings.h"

namespace LoadTest {

namespace {

using Request = const Protocol::Object&;

// With the ids as template arguments an instance is a plain function, which fits into an Entry
// without a lambda.
template <EMsgType... ids>
bool Is(Request request) {
    return ((request.Type().messageId == int(ids)) || ...);
}

// A trailing blank in the beginning closes the number: "addship 101 " matches "addship 101 5" but
// not "addship 1015 5".
bool Orders(Request request, std::string_view beginning) {
    const auto* const order = dynamic_cast<const Wire::MSG_CL2GS_PM_COMMAND_REQUEST*>(&request);
    return order && order->strCommand.starts_with(beginning);
}

/// Owned or bought for it; 0 for any other request.
int ItemUsedBy(Request request) {
    // An item can be used through three requests. Two name the item itself; the last names goods,
    // whose item the store's table gives, and goods that are not found there yield 0.
    if (const auto* const use = dynamic_cast<const Wire::MSG_CL2GS_USE_ITEM_REQUEST*>(&request)) return use->itemId;
    if (const auto* const use = dynamic_cast<const Wire::MSG_CL2GS_STORE_UISELL_USE_REQUEST*>(&request))
        return use->itemId;
    const auto* const use = dynamic_cast<const Wire::MSG_CL2GS_BUY_USE_GOODS_REQUEST*>(&request);
    const auto* const goods = use ? TableManager::StoreSettings::Get(use->GoodsID) : nullptr;
    return goods ? goods->ItemIndex : 0;
}

template <EItemType... types>
bool Uses(Request request) {
    // If the table has no item for the id, no type matches.
    const auto* const item = TableManager::ItemSettings::Get(ItemUsedBy(request));
    return item && ((item->Type == int(types)) || ...);
}

template <ETroopType... types>
bool Marches(Request request) {
    // The troop is a pointer and may be null, so it is tested before its type is read.
    const auto* const march = dynamic_cast<const Wire::MSG_CL2GS_CREATE_TROOP_REQUEST*>(&request);
    return march && march->troop && ((march->troop->type == types) || ...);
}

// The test is a plain function pointer, so that the whole table can be built at compile time.
struct Entry {
    const char* name;
    bool (*sends)(Request request);
};

/// In the order of the robots' own list.
constexpr std::array<Entry, Tally::EntryCount> Entries = [] {
    using enum EMsgType;
    using enum EItemType;
    // A row's place is its index into the success counts and, plus one, its printed number. There
    // have to be EntryCount rows: with one too few this would still compile, but leave a null test
    // that IsAction and Count could call.
    return std::array<Entry, Tally::EntryCount>{{
        {"top up ships", [](Request request) { return Orders(request, "addship 101 "); }},
        {"leave an alliance", &Is<MSG_CL2GS_GUILD_LEAVE_REQUEST>},
        {"join or found one", &Is<MSG_CL2GS_GUILD_JOIN_REQUEST, MSG_CL2GS_GUILD_CREATE_REQUEST>},
        {"move to the leader", [](Request request) { return ItemUsedBy(request) == ConstantDefine::TeleportItemId; }},
        {"ship resources", &Marches<ETroopType::eTRANSPORT_RESOURCE>},
        {"collect gifts", &Is<MSG_CL2GS_GUILD_GIFT_REWARD_REQUEST, MSG_CL2GS_GUILD_GIFT_CLEAR_REQUEST>},
        {"ask or give help", &Is<MSG_CL2GS_GUILD_REGISTER_HELP_REQUEST, MSG_CL2GS_GUILD_DO_HELP_REQUEST>},
        {"use experience cards", &Uses<eEXP_CARD, eVIP_POINT_CARD>},
        {"open packs", &Uses<eGIFT, eCHEST>},
        {"use resource cards", &Uses<eFOOD_CARD, eMETAL_CARD, eOIL_CARD, eURANIUM_CARD>},
        {"recall or move away",
         [](Request request) {
             // Recalls are told by the message or the item's type, the random teleport by the id
             // of its item.
             return Is<MSG_CL2GS_RECALL_TROOP_REQUEST>(request) || Uses<eRECALL_TROOP, eRECALL_RALLY>(request) ||
                    ItemUsedBy(request) == ConstantDefine::TeleportRandomItemID;
         }},
        {"speed up",
         [](Request request) {
             return Is<MSG_CL2GS_USE_SPEED_UP_ITEM_PACK_REQUEST>(request) || Uses<eSPEED_UP_TROOP>(request);
         }},
        {"chat", &Is<MSG_CL2GS_CHAT_REQUEST>},
        {"write mail", &Is<MSG_CL2GS_PLAYERCHAT_NEW_REQUEST, MSG_CL2GS_MAIL_NEW_REQUEST>},
        {"open a rally", &Is<MSG_CL2GS_GUILD_CREATE_RALLY_REQUEST>},
        {"join a rally", &Marches<ETroopType::eRALLY>},
        {"attack", &Marches<ETroopType::eATTACK_PLAYER, ETroopType::eATTACK_GUILD_BUILDING>},
        {"attack aliens", &Marches<ETroopType::eATTACK_ALIEN>},
        {"gather", &Marches<ETroopType::eGATHER_RESOURCE>},
        {"build",
         &Is<MSG_CL2GS_CONSTRUCT_BUILDING_REQUEST, MSG_CL2GS_LEVEL_UP_BUILDING_REQUEST,
             MSG_CL2GS_CONSTRUCT_BUILDING_FINISH_AT_ONCE_REQUEST, MSG_CL2GS_LEVEL_UP_BUILDING_FINISH_AT_ONCE_REQUEST>},
        {"produce ships", &Is<MSG_CL2GS_SHIP_PRODUCE_REQUEST>},
        {"research", &Is<MSG_CL2GS_TECH_LEVEL_UP_REQUEST, MSG_CL2GS_TECH_AT_ONCE_REQUEST>},
        {"develop captains",
         [](Request request) {
             // Experience for captains comes through an ordinary use of an item, so the item's
             // type has to be looked at besides the messages.
             return Is<MSG_CL2GS_HIRE_CAPTAIN_REQUEST, MSG_CL2GS_PROMOTE_CAPTAIN_REQUEST,
                       MSG_CL2GS_UPGRADE_CAPTAIN_REQUEST>(request) ||
                    Uses<eCAPTAIN_EXP_CARTD>(request);
         }},
        {"claim rewards", &Is<MSG_CL2GS_QUEST_GET_REWARD_REQUEST, MSG_CL2GS_NEWBIE_QUEST_GET_REWARD_REQUEST,
                              MSG_CL2GS_NEWBIE_CHAPTER_QUEST_GET_REWARD_REQUEST>},
        {"learn talents", &Is<MSG_CL2GS_TALENT_LEVEL_UP_REQUEST>},
        {"work on parts", &Is<MSG_CL2GS_PART_CRAFT_PART_REQUEST, MSG_CL2GS_PART_UPGRADE_PART_REQUEST,
                              MSG_CL2GS_PART_ENHANCE_PART_REQUEST, MSG_CL2GS_PART_COMPOSE_MATERIAL_PACK_REQUEST,
                              MSG_CL2GS_EQUIPMENT_EQUIP_REQUEST>},
        {"sweep stages", &Is<MSG_CL2GS_STAGE_WIPE_OUT_REQUEST>},
        {"cut the tutorial short",
         [](Request request) { return Orders(request, "passpvestage 20") || Orders(request, "additem 31001 "); }},
    }};
}();

}  // namespace

// Looks at the request alone, not at its result, so an action that was refused is an action too.
bool Tally::IsAction(const Protocol::Object& request) {
    return std::ranges::any_of(Entries, [&request](const Entry& entry) { return entry.sends(request); });
}

void Tally::Count(const Protocol::Object& request, EErrorCode result) {
    ++_requestCount;
    // A request without a rule is counted here and again among the refusals below, where the name
    // of its message shows.
    _unruledCount += result == EErrorCode::eEC_General_NotImplemented;
    if (result != EErrorCode::eEC_Success) {
        ++_refusals[{std::string(request.Type().ShortName()), result}];
        return;
    }
    // There is no stop at the first match: a request adds 1 to each row that it fits, and 0 to the
    // others.
    for (std::size_t index = 0; index < EntryCount; ++index) _successes[index] += Entries[index].sends(request);
}

void Tally::Print(std::ostream& out) const {
    out << "\nSuccesses\n";
    // Rows with 0 are printed too, so an activity that never succeeded stands out.
    for (std::size_t index = 0; index < EntryCount; ++index)
        out << Core::Format("{0,4}  {1,-24}{2,9}\n", index + 1, Entries[index].name, _successes[index]);
    out << "\nRefusals\n";
    for (const auto& [refusal, count] : _refusals)
        out << Core::Format("{0,8}  {1}: {2} ({3})\n", count, refusal.first, Core::EnumText(refusal.second),
                            int(refusal.second));
}

}  // namespace LoadTest
