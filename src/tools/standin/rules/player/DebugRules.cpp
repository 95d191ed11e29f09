// The developers' queries: where the player's power and attributes come from.

#include "core/types/Saturate.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/WorldMap.h"
#include "tables/growth/TalentSettings.h"
#include "tables/items/AttributeTypeSettings.h"
#include "tables/ships/CaptainSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/captains/Crew.h"
#include "tools/standin/rules/player/Profile.h"

namespace Standin {

namespace {

using PowerDetail = Wire::MSG_GS2CL_QUERY_POWER_DETAIL_RESPONSE;

// Computed anew from the player's present state on each call, which TellPowerDetail relies on. A
// source without a registered share gives 0.
int PowerFrom(Player& player, EPowerModuleType source) {
    const auto& shares = Rules::All().power;
    return shares.contains(source) ? Core::Saturate(shares.at(source)(player)) : 0;
}

EErrorCode TellPower(Player& player, const Wire::MSG_CL2GS_QUERY_POWER_REQUEST&,
                     Wire::MSG_GS2CL_QUERY_POWER_RESPONSE& response) {
    // Sources without power are listed too, with 0.
    for (int source = 0; source < int(EPowerModuleType::ePOWER_MODULE_TYPE_MAX); ++source) {
        auto& share = AddTo(response.powers);
        share.type = source;
        share.power = PowerFrom(player, EPowerModuleType(source));
    }
    return EErrorCode::eEC_Success;
}

// Finds the power of single things by experiment: itemise takes each out of the player's kept
// list, measures the source again and puts it back. It therefore needs the kept list itself, not a
// copy, and a share that reads from this list.
EErrorCode TellPowerDetail(Player& player, const Wire::MSG_CL2GS_QUERY_POWER_DETAIL_REQUEST& request,
                           PowerDetail& response) {
    const auto source = EPowerModuleType(request.type.Value());
    // The power of a thing is what the player would have less without it.
    const auto itemise = [&](auto& things, auto& records, const auto& describe) {
        // Measured once, with everything in place. If the whole is 500 and 420 remain without a
        // thing, its record says 80. Where things strengthen each other, the records need not add
        // up to the whole.
        const int whole = PowerFrom(player, source);
        for (std::size_t index = 0; index < things.size(); ++index) {
            auto& record = AddTo(records);
            // A copy, since the erase below removes the element and the insert needs it again.
            const auto thing = things[index];
            describe(record, thing);
            things.erase(things.begin() + std::ptrdiff_t(index));
            record.power = whole - PowerFrom(player, source);
            // Back at the same index, so that the order stays as it was and the loop goes on with
            // the next thing. Leaving between the erase and this line would cost the player the
            // thing.
            things.insert(things.begin() + std::ptrdiff_t(index), thing);
        }
    };
    response.type = request.type;
    switch (source) {
        using enum EPowerModuleType;
        case ePOWER_MODULE_TYPE_CITY:
            itemise(player.Kept<Wire::MSG_GS2CL_LOAD_SPACE_RESPONSE>().spaces, response.ciyies,
                    [](auto& record, auto space) {
                        record.spaceId = space->spaceId.Value();
                        record.buildingId = space->building->id.Value();
                    });
            break;
        case ePOWER_MODULE_TYPE_PART:
            itemise(player.Kept<Wire::MSG_GS2CL_PART_LOAD_PARTS_RESPONSE>().parts, response.parts,
                    [](auto& record, auto part) {
                        record.id = part->id;
                        record.enhancementLv = part->enhancementLevel;
                        record.quality = part->quality;
                    });
            break;
        case ePOWER_MODULE_TYPE_POWER_TOWER:
            itemise(player.Kept<Wire::MSG_GS2CL_GET_POWER_TOWER_LIST_RESPONSE>().powerTower, response.tower,
                    [](auto& record, auto tower) {
                        record.id = tower->powerTowerId;
                        record.uid = tower->id;
                        record.effectIndex = tower->effectIndex;
                        record.effectValue = tower->effectValue;
                    });
            break;
        case ePOWER_MODULE_TYPE_SHIP:
            // The outer list is copied, but its pointers lead to the same armies, so itemise still
            // takes the stacks out of what the player really has. Each record also carries the
            // state of its army, which the stack does not know.
            for (const auto& army : std::vector(player.Kept<Wire::MSG_GS2CL_SHIP_INFO_RESPONSE>().shipData))
                itemise(army->shipData, response.ships, [&](auto& record, auto stack) {
                    record.state = army->state;
                    record.id = stack->nShipId;
                    record.count = stack->nCount;
                });
            break;
        case ePOWER_MODULE_TYPE_PLAYER_LV:
            // Not measured by removal: each level has its own power in the table. An id without a
            // row is left out.
            for (const int levelId : player.Kept<Wire::MSG_GS2CL_TALENT_INFO_RESPONSE>().talentLevelId)
                if (const auto* const level = TableManager::TalentLevelSettings::Get(levelId)) {
                    AddTo(response.playerlevel).lv = levelId;
                    response.playerlevel.back()->power = level->BasePower;
                }
            break;
        case ePOWER_MODULE_TYPE_TECH:
            itemise(player.Kept<Wire::MSG_GS2CL_TECH_LOAD_RESPONSE>().techLevelId, response.tech,
                    [](auto& record, int levelId) { record.id = levelId; });
            break;
        case ePOWER_MODULE_TYPE_CAPTAIN:
            itemise(player.Kept<Wire::MSG_GS2CL_LOAD_CAPTAINS_RESPONSE>().captains, response.captain,
                    [](auto& record, auto captain) {
                        record.id = captain->id;
                        record.level = captain->level;
                        record.rank = captain->rank;
                        // The captain's own power comes from itemise, but that of his skills is
                        // read from the table.
                        for (const auto* const skill : ActiveSkills(*captain)) {
                            auto& part = AddTo(record.skill);
                            part.id = skill->CaptainSkillID;
                            // Qualities count from 1 and the list from 0, so quality 3 reads entry
                            // 2.
                            part.power = skill->BasePower().at(std::size_t(captain->quality - 1));
                        }
                    });
            break;
        case ePOWER_MODULE_TYPE_QUEST:
            break;  // no quest gives any here
        default:
            // Also the answer to a number outside the enum, since the cast above accepts whatever
            // the client sends.
            return EErrorCode::eEC_General_Invalid_Argument;
    }
    return EErrorCode::eEC_Success;
}

// Goes through the attributes of the table and lists those that differ, so an id without a row
// does not appear. A loss comes out as a negative value.
void ListGains(const Attributes& before, const Attributes& after, Wire::AbilityInfoList& list) {
    for (const auto& row : TableManager::AttributeTypeSettings::GetAll())
        if (const int id = row.AttributeTypeID; after[id] != before[id]) {
            Wire::AbilityInfo& gain = AddTo(list.data);
            // The id holds both parts: 1203 gives type 12 and target 3.
            gain.type = id / 100;
            gain.target = id % 100;
            gain.value = float(after[id] - before[id]);
        }
}

/// queryability: what all sources add together, and what each does
EErrorCode TellAbilities(Player& player, std::span<const std::string>) {
    Wire::MSG_GS2CL_PM_QUERY_PLAYER_ABILITY_NOTIFY notice;
    // With 0 shares only the base values remain, so the difference is what all the families add
    // together.
    ListGains(Attributes(player, 0), Attributes(player), AddTo(notice.infoListOfQueries));
    // One list for each source comes first, even if it stays empty, because the loop below finds a
    // list by the number of its source.
    for (int source = 0; source < int(EAbilitySource::eNUM); ++source) AddTo(notice.infoListOfSources);
    const auto& shares = Rules::All().abilities;
    // A share's part is the difference between the sums with and without it: for index 2, the
    // first three shares against the first two. Several shares of one source go into the same
    // list.
    for (std::size_t index = 0; index < shares.size(); ++index)
        ListGains(Attributes(player, index), Attributes(player, index + 1),
                  *notice.infoListOfSources[std::size_t(shares[index].first)]);
    player.Notify(notice);
    return EErrorCode::eEC_Success;
}

}  // namespace

SERVER_RULES(Debug) {
    rules.On(&TellPower);
    rules.On(&TellPowerDetail);
    // Sends its result as a notice; the words after the command are not used.
    rules.commands["queryability"] = &TellAbilities;
}

}  // namespace Standin
