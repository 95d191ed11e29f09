// Ship parts and their materials.

#include <cmath>

#include "core/text/ParseInteger.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Session.h"
#include "tables/PowerFormula.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/ships/PartSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/base/City.h"
#include "tools/standin/rules/items/Stock.h"

namespace Standin {

namespace {

using Parts = Wire::MSG_GS2CL_PART_LOAD_PARTS_RESPONSE;
using TableManager::PartBaseSettings;

// A part counts as (level + 1) × the first constant, raised to the second, times quality × the
// third, raised to the fourth. With constants 10, 2, 3 and 1, a new part gives 10² × 3 = 300.
std::int64_t PowerOfParts(Player& player) {
    const auto& constants = TableManager::ParameterSettings::SingleSetting();
    std::int64_t power = 0;
    for (const auto& part : player.Kept<Parts>().parts) {
        // The + 1 lets a part that was not enhanced yet count, where a plain 0 would make the
        // whole product 0 for a positive exponent.
        const double level = float(part->enhancementLevel + 1) * constants.PartPower_1;
        const double quality = float(part->quality) * constants.PartPower_3;
        // Rounded part by part and not over the sum, so the order of the parts does not matter.
        power += PowerFormula::RoundUp(std::pow(level, double(constants.PartPower_2)) *
                                       std::pow(quality, double(constants.PartPower_4)));
    }
    return power;
}

// A player holds a part once at most. Crafting asks this before it takes payment, and GivePart
// asks again for the parts that come from items and commands.
EErrorCode CheckNewPart(Player& player, int partId) {
    if (!PartBaseSettings::Get(partId)) return EErrorCode::eEC_Part_CanNotFindPartIdFromTable;
    return FindById(player.Kept<Parts>().parts, partId) ? EErrorCode::eEC_Part_PartAlreadyExists
                                                        : EErrorCode::eEC_Success;
}

EErrorCode GivePart(Player& player, int partId, EPartContext context) {
    if (const EErrorCode result = CheckNewPart(player, partId); result != EErrorCode::eEC_Success) return result;
    // The new entry is in the kept list already while its fields are filled in, so nothing has to
    // be stored afterwards.
    Wire::PartInfo& part = AddTo(player.Kept<Parts>().parts);
    part.id = partId;
    part.quality = 1;
    Wire::MSG_GS2CL_PART_ADD_PART_NOTIFY notice;
    // The list holds pointers, so the notice refers to the kept part itself.
    notice.newParts = {player.Kept<Parts>().parts.back()};
    notice.context = context;
    player.NotifyOnceLoaded<Parts>(notice);
    return EErrorCode::eEC_Success;
}

// Tests that the manufacture row exists, then its requirements, and pays last, so a refusal at an
// earlier step costs nothing.
EErrorCode PayForPart(Player& player, int manufactureId) {
    if (!TableManager::ManufactureSettings::Get(manufactureId)) return EErrorCode::eEC_Part_InvalidManufactureId;
    const EErrorCode result = CheckRequirement(player, manufactureId);
    return result == EErrorCode::eEC_Success ? Pay(player, MaterialsOf(manufactureId)) : result;
}

EErrorCode CraftPart(Player& player, const Wire::MSG_CL2GS_PART_CRAFT_PART_REQUEST& request,
                     Wire::MSG_GS2CL_PART_CRAFT_PART_RESPONSE&) {
    // First of all, so that he does not pay for a part he has. It also proves that the row exists,
    // which the next call reads through the pointer without a test.
    EErrorCode result = CheckNewPart(player, request.targetPartId);
    if (result == EErrorCode::eEC_Success)
        result = PayForPart(player, PartBaseSettings::Get(request.targetPartId)->Requirement);
    return result == EErrorCode::eEC_Success ? GivePart(player, request.targetPartId, EPartContext::eCRAFT) : result;
}

/// Raises the quality or the level, as the context says.
template <class Request, class Response, EPartContext Context>
EErrorCode ImprovePart(Player& player, const Request& request, Response& response) {
    constexpr bool IsQuality = Context == EPartContext::eUPGRADE;
    response.targetPartId = request.targetPartId;
    Wire::PartInfo* const part = FindById(player.Kept<Parts>().parts, request.targetPartId);
    const auto* const row = PartBaseSettings::Get(request.targetPartId);
    // Both are needed: the part he owns gives the present level, and the table row leads to the
    // next one.
    if (!part || !row) return EErrorCode::eEC_Part_PartNotExists;
    // The row of the next step sets the price: a part of quality 1 pays what the row for quality 2
    // requires. The choice is made at compile time, so the two kinds of row may have different
    // types. Null means that there is no next step.
    const auto* const next = [&] {
        if constexpr (IsQuality)
            return row->PartQualitySetting(part->quality + 1);
        else
            return row->PartLevelSetting(part->enhancementLevel + 1);
    }();
    if (!next) return IsQuality ? EErrorCode::eEC_Part_MaximumQuality : EErrorCode::eEC_Part_MaximumEnhancementLevel;
    // Paid before the part is touched, so a failed payment leaves it as it was.
    if (const EErrorCode result = PayForPart(player, next->Requirement); result != EErrorCode::eEC_Success)
        return result;
    (IsQuality ? part->quality : part->enhancementLevel) += 1;
    Wire::MSG_GS2CL_PART_MODIFY_PART_NOTIFY notice;
    // A copy, so the notice keeps the values of this step even if the part is raised again.
    notice.part = std::make_shared<Wire::PartInfo>(*part);
    notice.context = Context;
    player.NotifyOnceLoaded<Parts>(notice);
    return EErrorCode::eEC_Success;
}

EErrorCode ReadParts(Player& player, const Wire::MSG_CL2GS_PART_READ_INFO_REQUEST& request,
                     Wire::MSG_GS2CL_PART_READ_INFO_RESPONSE&) {
    const auto& parts = player.Kept<Parts>().parts;
    // A first pass over all ids before any is marked. One unknown id thus refuses the request
    // without leaving half of the parts read.
    for (const int id : request.targetPartId)
        if (!FindById(parts, id)) return EErrorCode::eEC_Part_PartNotExists;
    for (const int id : request.targetPartId) FindById(parts, id)->read = 1;
    return EErrorCode::eEC_Success;
}

// Where an item stands among the five grades of its material. Two items are of the same material
// if their families are equal.
struct Material {
    std::array<int, 5> family;  ///< item ids, the commonest first
    // Index into family, from 0 for the commonest to 4.
    std::size_t grade;

    /// In units of the commonest.
    double Worth() const { return std::pow(TableManager::ParameterSettings::SingleSetting().PartMaterialFuse, grade); }
};

// Looks through the groups for the item in any grade. The position where it is found is its grade;
// an item that is in no group gives an empty result.
std::optional<Material> FindMaterial(int itemId) {
    for (const auto& row : TableManager::MaterialGroupSettings::GetAll()) {
        const std::array family{row.CommonQuality, row.FineQuality, row.RareQuality, row.EpicQuality,
                                row.LegendaryQuality};
        if (const auto found = std::ranges::find(family, itemId); found != family.end())
            return Material{family, std::size_t(found - family.begin())};
    }
    return {};
}

/// The request names the material that is used up.
template <class Request, class Response, bool IsUpwards>
EErrorCode ChangeGrade(Player& player, const Request& request, Response&) {
    const auto material = FindMaterial(request.materialId);
    if (!material) return EErrorCode::eEC_Part_CanNotFindMaterialIdFromTable;
    if (request.times < 1) return EErrorCode::eEC_General_Invalid_Argument;
    // The grade is unsigned, so 0 - 1 wraps round to a huge number. The one comparison below
    // therefore catches both ends: above the fifth grade and below the first.
    const std::size_t grade = IsUpwards ? material->grade + 1 : material->grade - 1;
    if (grade >= material->family.size())
        return IsUpwards ? EErrorCode::eEC_Part_MaximumMaterialQuality : EErrorCode::eEC_Part_MinimumMaterialQuality;
    const std::int64_t few = request.times;
    // Multiplied in 64 bits. With a fuse of 4 and 3 times, going up spends 12 and makes 3 of the
    // next grade; going down spends 3 and makes 12.
    const std::int64_t many = few * TableManager::ParameterSettings::SingleSetting().PartMaterialFuse;
    return Exchange(player, {{request.materialId, IsUpwards ? many : few}},
                    {{material->family[grade], IsUpwards ? few : many}});
}

EErrorCode ComposePacks(Player& player, const Wire::MSG_CL2GS_PART_COMPOSE_MATERIAL_PACK_REQUEST& request,
                        Wire::MSG_GS2CL_PART_COMPOSE_MATERIAL_PACK_RESPONSE&) {
    // Gathered over all packs and exchanged once at the end, so one bad pack refuses the whole
    // request and nothing is taken.
    Goods spent, made;
    for (const auto& pack : request.pack) {
        const auto target = FindMaterial(pack->materialId);
        if (!target) return EErrorCode::eEC_Part_CanNotFindMaterialIdFromTable;
        // Starts anew for each pack, so what one pack has too much does not help another.
        double worth = 0;
        for (const auto& spend : pack->spendPack) {
            const auto source = FindMaterial(spend->itemId);
            if (!source || source->family != target->family)
                return EErrorCode::eEC_Part_ComposeMaterialPack_NotSameGroup;
            if (spend->amount < 1) return EErrorCode::eEC_Part_ComposeMaterialPack_Amount_Fail;
            // Material of the target's own grade adds no worth and is not spent either.
            if (source->grade == target->grade) continue;
            // With a fuse of 4, grade 1 is worth 4 and grade 2 is worth 16. Two of grade 2 and
            // eight of grade 1 make 64, just enough for one of grade 3.
            worth += spend->amount * source->Worth();
            spent[spend->itemId] += spend->amount;
        }
        // The worth may exceed the price; the named amounts are then still spent in full.
        if (pack->amount < 1 || worth < pack->amount * target->Worth())
            return EErrorCode::eEC_Part_ComposeMaterialPack_Amount_Fail;
        made[pack->materialId] += pack->amount;
    }
    return Exchange(player, spent, made);
}

/// Off the ships too. The client does the same when it hears the command.
void DeleteParts(Player& player, const auto& isMeant) {
    // The same test on the id serves the list of parts and the ships' equipment.
    std::erase_if(player.Kept<Parts>().parts, [&](const auto& part) { return isMeant(part->id); });
    // Slots are set to 0 and not removed, so the others keep their places.
    for (const auto& shipType : player.Kept<Wire::MSG_GS2CL_EQUIPMENT_RESPONSE>().shipEquipmentInfo)
        std::ranges::replace_if(shipType->equipmentList, isMeant, 0);
}

// Empty unless there is exactly one word and it is a number.
std::optional<int> PartNamedBy(std::span<const std::string> words) {
    return words.size() == 1 ? Core::ParseInteger<int>(words[0]) : std::nullopt;
}

}  // namespace

SERVER_RULES(Part) {
    using namespace Wire;
    rules.power[EPowerModuleType::ePOWER_MODULE_TYPE_PART] = &PowerOfParts;
    // The amount goes unused, as a part cannot be held twice. The part's id is the item's
    // TargetIndex.
    rules.receivers[int(EItemType::ePART)] = [](Player& player, auto& item, std::int64_t) {
        GivePart(player, item.TargetIndex, EPartContext::eITEM);
    };

    rules.Load<MSG_CL2GS_PART_LOAD_PARTS_REQUEST, Parts>();
    rules.On(&CraftPart);
    rules.On(&ImprovePart<MSG_CL2GS_PART_UPGRADE_PART_REQUEST, MSG_GS2CL_PART_UPGRADE_PART_RESPONSE,
                          EPartContext::eUPGRADE>);
    rules.On(&ImprovePart<MSG_CL2GS_PART_ENHANCE_PART_REQUEST, MSG_GS2CL_PART_ENHANCE_PART_RESPONSE,
                          EPartContext::eENHANCE>);
    rules.On(&ReadParts);
    rules.On(&ChangeGrade<MSG_CL2GS_PART_COMPOSE_MATERIAL_REQUEST, MSG_GS2CL_PART_COMPOSE_MATERIAL_RESPONSE, true>);
    rules.On(
        &ChangeGrade<MSG_CL2GS_PART_DECOMPOSE_MATERIAL_REQUEST, MSG_GS2CL_PART_DECOMPOSE_MATERIAL_RESPONSE, false>);
    rules.On(&ComposePacks);

    rules.commands["addpart"] = [](Player& player, auto words) {
        // A missing or unreadable id becomes 0 and meets the same checks as any other id.
        return GivePart(player, PartNamedBy(words).value_or(0), EPartContext::ePM_COMMAND);
    };
    rules.commands["delpart"] = [](Player& player, auto words) {
        const int partId = PartNamedBy(words).value_or(0);
        // Tested here because DeleteParts does not report whether it found anything.
        if (!FindById(player.Kept<Parts>().parts, partId)) return EErrorCode::eEC_Part_PartNotExists;
        DeleteParts(player, [partId](int id) { return id == partId; });
        return EErrorCode::eEC_Success;
    };
    // Takes no notice of further words, and succeeds even when there are no parts.
    rules.commands["delallpart"] = [](Player& player, auto) {
        DeleteParts(player, [](int) { return true; });
        return EErrorCode::eEC_Success;
    };
}

}  // namespace Standin
