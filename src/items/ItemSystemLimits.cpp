// What stands against using an item: caps, and buffs that run.

#include <stdexcept>

#include "app/CommonNames.h"
#include "captains/Captain.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "defences/wall/CityWallSystem.h"
#include "engine/script/Hotfix.h"
#include "items/ExpUpToTop.h"
#include "items/ItemSystem.h"
#include "player/system/PlayerSystem.h"
#include "ships/ShipSystem.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/CapitalBuffSettings.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/items/StoreSettings.h"
#include "tables/ships/CaptainRankSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/messages/MessageBoxManager.h"
#include "world/buffs/CapitalBuffSystem.h"
#include "world/fleets/FleetSystem.h"

using TableManager::CapitalBuffSetting;
using TableManager::ItemSetting;
using TableManager::ParameterSettings;

namespace {

// What the player has now and the value that counts as full, in the same unit. CappedBy fills it
// and JudgeUse compares the two.
struct Capped {
    std::int64_t current, cap;
};

// Adds the ships out with fleets to those in five sets. A missing subsystem adds 0, and the sum is
// right only if no ship is in two of these places at once.
std::int64_t CountShips(ItemSystem& items) {
    const auto* const fleets = items.GetOtherSystem<FleetSystem>();
    std::int64_t count = fleets ? fleets->TroopShipCount() : 0;
    if (const auto* const ships = items.GetOtherSystem<ShipSystem>())
        for (const ShipSet* set : {&ships->ShipSet(), &ships->ShipInShelter(), &ships->ShipInUpgradeSet(),
                                   &ships->ShipDamagedSet(), &ships->ShipRepairingSet()})
            count += set->GetAllTypeShipCount();
    return count;
}

/// What items of this type add to, if that has a cap.
std::optional<Capped> CappedBy(EItemType type, ItemSystem& items) {
    const auto* const player = items.GetOtherSystem<PlayerSystem>();
    // Without the player system nothing counts as capped, not even ammo or ships, which are read
    // elsewhere.
    if (!player) return {};
    const auto& most = ParameterSettings::SingleSetting();
    switch (type) {
        using enum EItemType;
        case eEXP_CARD:
            // The cap is the sum of all levels above the present one. At the top that sum is 0, so
            // a card is AlreadyOver there from the start.
            return Capped{player->Exp().Value(), ExpUpToTopLevel(player->Level().Value())};
        case eVIP_POINT_CARD:
            return Capped{player->VipExp().Value(), ExpUpToTopVip(player->Vip().Value())};
        case eAMMO_CARD: {
            const auto* const wall = items.GetOtherSystem<CityWallSystem>();
            // Without the wall system the ammo counts as 0, so only the cap from the table
            // matters.
            return Capped{wall ? wall->Ammo().Count() : 0, most.SystemMaxGateAmmoLoadCount};
        }
        case eSTAMINA_CARD:
            return Capped{player->Stamina().Value(), most.SystemMaxStamina};
        case eENERGY_CARD:
            // Energy and antimatter are held against the player's own maximum, while food, metal,
            // oil and uranium share one value from the table.
            return Capped{player->Energy().Value(), player->MaxEnergy().Value()};
        case eFOOD_CARD:
            return Capped{player->FoodRes().Value(), most.SystemMaxResource};
        case eMETAL_CARD:
            return Capped{player->MetalRes().Value(), most.SystemMaxResource};
        case eOIL_CARD:
            return Capped{player->OilRes().Value(), most.SystemMaxResource};
        case eURANIUM_CARD:
            return Capped{player->UraniumRes().Value(), most.SystemMaxResource};
        case eANTIMATTER_CARD:
            return Capped{player->AntiMatter().Value(), player->MaxAntiMatter().Value()};
        case eSHIP_CARD:
            return Capped{CountShips(items), most.SystemMaxShipCount};
        case eEXPAND_BOOK_MARK:
            return Capped{player->BookmarkMax(), most.MaxBookMarkCount};
        default:
            // Empty means that there is no cap. A cap of 0 would instead count as reached at once.
            return {};
    }
}

/// What one item adds. The effect of a ship card names its ship, not an amount.
int GainOf(const ItemSetting& item) {
    // An item without an effect adds 0, so below the cap JudgeUse finds no limit for any count of
    // it.
    const auto* const effect = item.ItemEffectSetting();
    if (!effect) return 0;
    return EItemEffectType(effect->Type) == EItemEffectType::eADD_SHIP ? 1 : effect->Value1;
}

// With a cap of 100 and an item that adds 10, one item gives None at 80, WillOver at 90, as 100 is
// reached exactly, and AlreadyOver at 100, whatever the count.
ItemSystem::OverLimitType JudgeUse(Capped value, const ItemSetting& item, int count, std::int64_t checkValue) {
    using enum ItemSystem::OverLimitType;
    const std::int64_t cap = checkValue != 0 ? checkValue : value.cap;
    if (value.current >= cap) return AlreadyOver;
    // The count is widened before it is multiplied: 50,000 items of 50,000 each make
    // 2,500,000,000, more than 32 bits hold.
    return value.current + std::int64_t(count) * GainOf(item) >= cap ? WillOver : None;
}

// Relies on the order of the enum. A type put inside one of these ranges is treated as a buff, and
// BuffOf then throws unless its effect is a capital buff.
bool GrantsBuff(EItemType type) {
    using enum EItemType;
    return (type >= eCAPITAL_BUFF_RESOURCE_GATHERING_BOOST && type <= eCAPITAL_BUFF_RESOURCE_BOOST) ||
           (type >= eKING_BUFF_BUILDING_BOOST && type <= eKING_BUFF_SHIP_PRODUCTION_BOOST) || type == eSHIELD;
}

// Goes from the item to its effect and takes the effect's Value1 as the id of the buff. The
// reference is to the table's own row.
const CapitalBuffSetting& BuffOf(const ItemSetting& item) {
    const auto* const effect = item.ItemEffectSetting();
    if (effect && EItemEffectType(effect->Type) == EItemEffectType::eADD_CAPITAL_BUFF)
        if (const auto* const buff = TableManager::CapitalBuffSettings::Get(effect->Value1)) return *buff;
    throw std::runtime_error(Core::Format("The effect of item {0} is no capital buff", item.ItemID));
}

// Only asks. Yes runs `doNext`, and no other answer has a callback, so declining drops the action.
void AskToReplaceBuff(const CapitalBuffSetting& buff, const CapitalBuffSetting& running,
                      const ItemSystem::Action& doNext) {
    const auto nameOf = [](const CapitalBuffSetting& named) {
        return ORVUtility::RichTextEffect(named.GetBuffName(), ORVUtility::COLOR_CODE_YELLOW);
    };
    MessageBoxManager::Ask({.title = "{Message_100011}",
                            .content = "{Message_100075}",
                            .parameters = {nameOf(buff), nameOf(running)},
                            .yes = "{Message_100001}",
                            .onYes = doNext});
}

}  // namespace

// A type without a cap gives None before the check value is looked at, so a check value cannot
// give it one.
ItemSystem::OverLimitType ItemSystem::CheckItemWillOverLimit(const ItemSetting& item, int count,
                                                             std::int64_t checkValue) {
    HOTFIX(CheckItemWillOverLimit, item, count, checkValue);
    const auto capped = CappedBy(EItemType(item.Type), *this);
    return capped ? JudgeUse(*capped, item, count, checkValue) : OverLimitType::None;
}

ItemSystem::OverLimitType ItemSystem::CheckCaptainItemWillOverLimit(const Captain& captain, const ItemSetting& item,
                                                                    int count, std::int64_t checkValue) const {
    HOTFIX(CheckCaptainItemWillOverLimit, captain, item, count, checkValue);
    if (EItemType(item.Type) != EItemType::eCAPTAIN_EXP_CARTD) return OverLimitType::None;
    // The experience in the row of the captain's level limit is the cap as it stands, with no sum
    // over levels as for the player. A missing row makes the cap 0, which counts as reached unless
    // a check value is given.
    const auto* const topLevel = TableManager::CaptainLevelSettings::Get(captain.LevelLimit());
    return JudgeUse({captain.Exp, topLevel ? topLevel->Exp : 0}, item, count, checkValue);
}

bool ItemSystem::CheckBuyWillOverLimit(int ownAmount, int buyAmount) const {
    HOTFIX(CheckBuyWillOverLimit, ownAmount, buyAmount);
    // Unlike in JudgeUse, reaching the limit is allowed: with a limit of 999, owning 990 and
    // buying 9 passes, buying 10 does not. The sum is widened so that it cannot overflow.
    if (std::int64_t(ownAmount) + buyAmount <= ParameterSettings::SingleSetting().MaxItemCount) return false;
    HintManager::PushHintMessage(MessageBoxRequest::GetMessageBoxText(MessageBoxText::PurchaseFail));
    return true;
}

// The cap is judged first, for one item. Then come the buff check, the question about going over,
// and `doNext`. True only means that the cap was not reached yet; `doNext` may still be waiting or
// have been dropped.
bool ItemSystem::CheckItemWillOverLimitMessage(const ItemSetting& item, bool hasRequire, const Action& doNext) {
    HOTFIX(CheckItemWillOverLimitMessage, item, hasRequire, doNext);
    const OverLimitType limit = CheckItemWillOverLimit(item, 1);
    if (limit == OverLimitType::AlreadyOver) {
        auto box = MessageBoxRequest::CreateDefault();
        box.ContentText = "{Message_100068}";
        box.PositiveText = "{Message_100001}";
        box.HasPositiveButton = true;
        MessageBoxManager::Instance()->Show(box);
        return false;
    }
    // Copies its values, since the box may be answered after this call has returned.
    const auto askFirst = [=] { MessageBoxManager::Instance()->ShowBuyAndUseWillOverLimitConfirm(hasRequire, doNext); };
    // When the use would go over, the question itself becomes the next step, so it comes up only
    // once the buff check lets the action go on.
    ExtraCheckByItemId(item.ItemID, limit == OverLimitType::WillOver ? Action(this, askFirst) : doNext);
    return true;
}

bool ItemSystem::ExtraCheckByItemId(int itemId, const Action& doNext) {
    HOTFIX(ExtraCheckByItemId, itemId, doNext);
    const ItemSetting* const item = TableManager::ItemSettings::Get(itemId);
    if (!item) {
        Debug::LogErrorFormat("Cant Get Item Setting {0}", itemId);
        // True here means that `doNext` has not run and will not.
        return true;
    }
    // BuffOf throws for an item without a buff, so it is asked only for types that grant one.
    const CapitalBuffSetting* const buff = GrantsBuff(EItemType(item->Type)) ? &BuffOf(*item) : nullptr;
    // Null for other items, and also when the buff system is missing. Both then go straight to
    // `doNext`.
    if (const auto* const running = buff ? GetOtherSystem<CapitalBuffSystem>() : nullptr) {
        // A shield during BattleFury is refused outright. This stands before the question about
        // replacing, so that no yes can get round it.
        if (CapitalBuffType(buff->BuffTypeIndex) == CapitalBuffType::Shield &&
            running->HasCapitalBuffType(CapitalBuffType::BattleFury)) {
            HintManager::PushHintMessage(HintType::System, "{Message_100081}");
            return true;
        }
        const auto* const type = TableManager::CapitalBuffTypeSettings::Get(buff->BuffTypeIndex);
        // A buff type without a row in the table is treated as free of conflict.
        if (const auto* const conflict = type ? running->GetConflictBuff(*type) : nullptr) {
            AskToReplaceBuff(*buff, *conflict, doNext);
            return true;
        }
    }
    doNext();
    return false;
}

// Finds the item behind the goods and leaves the rest to ExtraCheckByItemId. For unknown goods
// `doNext` is dropped.
bool ItemSystem::ExtraCheckByStore(int goodsId, const Action& doNext) {
    HOTFIX(ExtraCheckByStore, goodsId, doNext);
    if (const auto* const goods = TableManager::StoreSettings::Get(goodsId))
        return ExtraCheckByItemId(goods->ItemIndex, doNext);
    Debug::LogErrorFormat("The tables lack the goods {0}", goodsId);
    return true;
}

// Shows a box in every case; the checks only choose its text. Going over the need is tested first,
// then the cap or the most that may be owned, and otherwise the plain question stays.
void ItemSystem::ShowUseDoubleComfirm(const Action& doNext, const Item& item, const std::string& title, int useAmount,
                                      std::optional<std::int64_t> needAmount) {
    HOTFIX(ShowUseDoubleComfirm, doNext, item, title, useAmount, needAmount);
    auto box = MessageBoxRequest::CreateDefault();
    box.ContentText = "{UI_Storage_ItemInfo_use_2}";
    if (item) {
        const auto& most = ParameterSettings::SingleSetting();
        const bool isMaterial = EItemType(item->BaseData->Type) == EItemType::ePART_MATERIAL;
        // With 5 owned, 10 to use and a need of 12, the count is 15, so the text about the need is
        // chosen.
        const std::int64_t count = std::int64_t(item->Amount) + useAmount;
        // A value of 0 leaves the item's own cap in force, any other takes its place.
        const auto reaches = [&](std::int64_t checkValue) {
            return CheckItemWillOverLimit(*item->BaseData, useAmount, checkValue) == OverLimitType::WillOver;
        };
        box.TitleText = title;
        if (needAmount && (count > *needAmount || reaches(*needAmount)))
            box.ContentText = "{Message_100039}";
        else if (reaches(0) || (!needAmount && count > (isMaterial ? most.MaxPartMaterialMeCount : most.MaxItemCount)))
            box.ContentText = "{Message_100038}";
    }
    box.PositiveText = "{UI_Storage_ItemInfo_ok_1}";
    // Holds a copy of `doNext`, since the click comes after this call has returned. Cancel gets no
    // callback, so it ends the action.
    box.SetOnPositiveClick(MessageBoxRequest::Callback::Unowned([doNext](const MessageBoxRequest&) { doNext(); }));
    box.HasCancelButton = true;
    MessageBoxManager::Instance()->Show(box, MessageBoxManager::Front);
}
