/*
 * Shows one requirement in one of three forms: a table condition, a running job that blocks, or a
 * material with the amount owned. Each form starts from Clear, looks up its data, names the
 * subject through SetSubject and uses ShowState for the colours and the remedy button. The
 * pointers that Clear resets also tell the click handlers and OnFrame what the row stands for.
 * Resource amounts arrive through a listener, while other item amounts and the time left are read
 * again in OnFrame.
 */
#include "views/requirements/RequirementListItem.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events_and_quests/conditions/ConditionTypes.h"
#include "items/ItemSystem.h"
#include "items/ReousrceUseUiData.h"
#include "jobs/schedules/NormalScheduleInfo.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/HomeBase.h"
#include "research/screens/tech/TechUpgradeUIRefresh.h"
#include "research/tech/TechInitData.h"
#include "research/tech/TechSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "store/SpecialPriceInitData.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/growth/TechSettings.h"
#include "tables/items/ItemSettings.h"
#include "ui/images/ImageLoader.h"
#include "ui/switches/SceneObjectExtensionMethods.h"
#include "ui/time/TimeText.h"
#include "ui/windows/UIManager.h"
#include "views/items/ItemActions.h"
#include "views/items/SpeedUpRequester.h"

using TableManager::ManufactureMaterialSettings;

ENGINE_COMPONENT(RequirementListItem);

namespace {

/// One of the four resources, which the player keeps in 64 bits and outside his inventory.
struct RequiredResource {
    int itemId;
    EItemType card;
    // Pointers to members let one table entry both read the amount owned from the player and fill
    // the matching field of the request that OnAddClick builds.
    const PlayerSystem::Amount& (PlayerSystem::*owned)() const;
    int ReousrceUseUiData::*need;
};

// The result points into a static table and so stays valid after the call. Null means that the
// item is not one of the resources and is looked up in the inventory instead.
const RequiredResource* FindRequiredResource(int itemId) {
    using Needs = ReousrceUseUiData;
    static constexpr RequiredResource All[] = {
        {ConstantDefine::FoodItemId, EItemType::eFOOD_CARD, &PlayerSystem::FoodRes, &Needs::foodNeedAmount},
        {ConstantDefine::MetalItemId, EItemType::eMETAL_CARD, &PlayerSystem::MetalRes, &Needs::metalNeedAmount},
        {ConstantDefine::OilItemId, EItemType::eOIL_CARD, &PlayerSystem::OilRes, &Needs::oilNeedAmount},
        {ConstantDefine::UraniumItemId, EItemType::eURANIUM_CARD, &PlayerSystem::UraniumRes, &Needs::uraniumNeedAmount},
    };
    const auto found = std::ranges::find(All, itemId, &RequiredResource::itemId);
    return found == std::end(All) ? nullptr : found;
}

// Null means that nothing is known to block, also when the subsystem is absent. Any type other
// than BuildingScheduleEmpty is treated as research.
std::shared_ptr<ScheduleInfoBind> BlockingJob(SpecialConditionType type) {
    if (type == SpecialConditionType::BuildingScheduleEmpty) {
        const auto* const buildings = GetSubsystem<BuildingSystem>();
        return buildings ? buildings->CurrentWorkingInfo().ScheduleInfo : nullptr;
    }
    const auto* const schedules = GetSubsystem<ScheduleSystem>();
    return schedules ? schedules->TryGetScheduleByType(EScheduleType::eResearch) : nullptr;
}

// A tech without a level record counts as level 0, so a condition that asks for level 1 is not
// met.
int ReachedTechLevel(int techId) {
    const auto* const research = GetSubsystem<TechSystem>();
    const auto* const reached = research ? research->GetNowTechLevel(techId) : nullptr;
    return reached ? reached->Level : 0;
}

}  // namespace

void RequirementListItem::Clear() {
    HOTFIX(Clear);
    _material = nullptr;
    _condition = nullptr;
    _scheduleInfo = nullptr;
    _itemInfo = nullptr;
    // This differs from an owned amount of 0, so the first OnItemAmountChanged after a Clear gets
    // past its comparison and fills the row even when the player has nothing.
    _itemAmountCached = -1;
    // With the path emptied, a picture that is still loading fails the comparison in SetSubject
    // and cannot appear in a cleared row.
    _subjectPath.clear();
    // A listener left over from the previous resource would write its changes as the amount of the
    // next material.
    StopListening();

    nameText->Clear();
    amountText->SetText("");
    for (Engine::Component* const part :
         std::initializer_list<Engine::Component*>{timeText, goBtn, addBtn, speedUpBtn, icon, subjectImage})
        if (part) part->GetObject().SetActive(false);
    SceneObjectExtensionMethods::SetActiveSafe(metMark, false);
}

void RequirementListItem::StopListening() {
    HOTFIX(StopListening);
    // Clear, OnDisabled and OnDestroyed all end up here. The field is emptied before the call, so
    // a listener is unregistered once however often they follow each other.
    if (const auto listener = std::exchange(_listener, nullptr)) listener->Unregister();
}

void RequirementListItem::SetSubject(const std::string& nameKey, const std::string& iconPath) {
    HOTFIX(SetSubject, nameKey, iconPath);
    nameText->SetStringKey(nameKey);
    _subjectPath = iconPath;
    if (!subjectImage || iconPath.empty()) return;
    ImageLoader::Load(iconPath, {this, [this, iconPath](std::shared_ptr<Engine::Sprite> sprite) {
                                     if (iconPath != _subjectPath) return;  // the row shows something else by now
                                     subjectImage->SetSprite(std::move(sprite));
                                     // Clear has hidden the image, and it is shown only now that
                                     // it has its own sprite, so the previous subject's picture is
                                     // not seen while this one loads.
                                     subjectImage->GetObject().SetActive(true);
                                 }});
}

// The remedy is the one button that suits this kind of requirement; Clear has already hidden all
// three. Both directions are set each time, because a material row comes back here when its amount
// changes and may turn from unmet to met or back.
void RequirementListItem::ShowState(bool isMet, Engine::Button& remedy) {
    HOTFIX(ShowState, isMet, remedy);
    const Engine::Color& color = isMet ? normalColor : failedColor;
    for (Engine::Component* const text : std::initializer_list<Engine::Component*>{nameText, timeText, amountText})
        text->Get<Engine::Graphic>()->SetColor(color);
    icon->GetObject().SetActive(!isMet);
    remedy.GetObject().SetActive(!isMet);
    SceneObjectExtensionMethods::SetActiveSafe(metMark, isMet);
}

void RequirementListItem::SetConditionId(int conditionId) {
    HOTFIX(SetConditionId, conditionId);
    Clear();
    _condition = TableManager::ManufactureConditionSettings::Get(conditionId);
    if (!_condition) return Debug::LogError(Core::Format("condition setting not found, id: {0}", conditionId));

    // Value1 is the building or tech and Value2 the level it must have reached: with 12 and 5,
    // subject 12 passes at level 5 or above and fails at 4.
    const int subjectId = _condition->Value1, level = _condition->Value2;
    const auto showSubject = [&](const std::string& nameKey, const std::string& iconPath) {
        SetSubject(nameKey, iconPath);
        nameText->SetPostfix(Core::Format(" {0}", LocalizationManager::LevelString(level)));
    };
    switch (EConditionType(_condition->Type)) {
        case EConditionType::eBuilding_Level: {
            if (const auto* const building = TableManager::BuildingSettings::Get(subjectId))
                showSubject(building->Name,
                            building->IconResourceSetting() ? building->IconResourceSetting()->Path : "");
            const auto* const buildings = GetSubsystem<BuildingSystem>();
            return ShowState(buildings && buildings->GetMaxBuildingLevel(subjectId) >= level, *goBtn);
        }
        case EConditionType::eTechnology_Level: {
            const auto* const tech = TableManager::TechSettings::Get(subjectId);
            if (tech) showSubject(tech->Name, tech->IconResourcePath());
            // A tech that the table lacks counts as unmet; the row then shows its state without a
            // name.
            return ShowState(tech && ReachedTechLevel(subjectId) >= level, *goBtn);
        }
        default:
            Debug::LogError(Core::Format("condition type {0} cannot be shown as a requirement", _condition->Type));
    }
}

void RequirementListItem::SetSpecialConditionType(SpecialConditionType type) {
    HOTFIX(SetSpecialConditionType, type);
    Clear();
    _scheduleInfo = BlockingJob(type);
    // With no such job the condition holds, and the row stays as Clear left it, without a name or
    // a met mark.
    if (!_scheduleInfo) return;
    const NormalScheduleInfo line(_scheduleInfo, false);
    SetSubject(line.NameKey, line.IconPath);
    nameText->SetPrefix("{UI_Tech_Running}:\\n");  // or it would read like a building to be raised first
    timeText->GetObject().SetActive(true);
    timeText->SetSeconds(_scheduleInfo->RemainingTime());
    // The running job is itself the obstacle, so this form has no met state.
    ShowState(false, *speedUpBtn);
}

void RequirementListItem::SetMaterialIdList(const std::vector<int>& materialIds, int index) {
    HOTFIX(SetMaterialIdList, materialIds, index);
    // Clear leaves this list alone, so it survives the call below and is there when OnAddClick
    // goes through it.
    _materialIdList = materialIds;
    // An index outside the list makes at() throw; a negative one turns into a huge unsigned value
    // and does the same.
    SetMaterialId(materialIds.at(std::size_t(index)));
}

void RequirementListItem::SetMaterialId(int materialId) {
    HOTFIX(SetMaterialId, materialId);
    Clear();
    _material = ManufactureMaterialSettings::Get(materialId);
    if (!_material) return Debug::LogError(Core::Format("material setting not found, id: {0}", materialId));
    if (const auto* const item = _material->ItemSetting()) SetSubject(item->Name, item->IconResourcesPath());

    const auto* const player = GetSubsystem<PlayerSystem>();
    if (const RequiredResource* const resource = FindRequiredResource(_material->ItemID); resource && player) {
        const PlayerSystem::Amount& owned = (player->*resource->owned)();
        _listener = owned.AddValueChangeListener(
            [this](const CommonUtility::EventSystem::SubscribableFieldEvent<std::int64_t>& change) {
                OnItemAmountChanged(change.Value());
            },
            this);
        // Shows the present amount at once instead of waiting for the first change.
        return OnItemAmountChanged(owned.Value());
    }
    // The record is kept so that OnFrame can read its amount again. Without a record the amount
    // counts as 0.
    if (const auto* const items = GetSubsystem<ItemSystem>()) _itemInfo = items->GetItem(_material->ItemID);
    OnItemAmountChanged(_itemInfo ? _itemInfo->Amount : 0);
}

void RequirementListItem::OnItemAmountChanged(std::int64_t amount) {
    HOTFIX(OnItemAmountChanged, amount);
    if (!IsAlive()) return Debug::LogError("Be Destroyed");
    // The exchange stores the new amount and compares it with the old one in a single step.
    // OnFrame can therefore call this every frame: amounts of 40, 40 and 41 rebuild the text
    // twice, not three times.
    if (!_material || std::exchange(_itemAmountCached, amount) == amount) return;
    const int need = _material->ItemAmount;
    amountText->SetText(useKmbFormate
                            ? Core::Format("{0}/{1}", ORVUtility::ConvertToKmb(amount), ORVUtility::ConvertToKmb(need))
                            : Core::Format("{0:#,0}/{1:#,0}", amount, need));
    // Having exactly enough counts as met: 1500 of 1500 hides the add button, 1499 shows it.
    ShowState(amount >= need, *addBtn);
}

void RequirementListItem::OnFrame() {
    HOTFIX(OnFrame);
    if (_itemInfo) OnItemAmountChanged(_itemInfo->Amount);
    if (_scheduleInfo) timeText->SetSeconds(_scheduleInfo->RemainingTime());
}

void RequirementListItem::OnGoClick() {
    HOTFIX(OnGoClick);
    if (!_condition) return;
    if (_condition->Type == int(EConditionType::eBuilding_Level)) return GoToBuilding(_condition->Value1);
    if (_condition->Type != int(EConditionType::eTechnology_Level)) return;
    const auto* const tech = TableManager::TechSettings::Get(_condition->Value1);
    if (!tech) return;
    UIManager& windows = *UIManager::Instance();
    // A window that is already up is told by an event to turn to this tech instead of being shown
    // again.
    if (windows.IsShow(UIName::TechUpgradeUI))
        EventSystem::Instance().SendEvent(TechUpgradeUIRefresh::Allocate(tech));
    else
        windows.Show(UIName::TechUpgradeUI, std::make_shared<TechUpgradeInitData>(tech, true));
}

void RequirementListItem::GoToBuilding(int buildingId) {
    HOTFIX(GoToBuilding, buildingId);
    // A function that has not been set tests as false, and calling it would throw, so a click then
    // does nothing.
    if (const auto& open = Engine::Service<BuildingWindowActions>().goToBuilding) open(buildingId, buildingUi);
}

void RequirementListItem::OnSpeedUpClick() {
    HOTFIX(OnSpeedUpClick);
    if (_scheduleInfo) SpeedUpRequester::Open(*_scheduleInfo);
}

void RequirementListItem::OnAddClick() {
    HOTFIX(OnAddClick);
    if (!_material) return;
    const RequiredResource* const own = FindRequiredResource(_material->ItemID);
    if (!own) {
        if (!_itemInfo) return;
        const auto offer = std::make_shared<SpecialPriceInitData>(_itemInfo->Id, _material->ItemAmount);
        // Where nothing is sold, the item itself says where it is won.
        if (offer->storeID == 0)
            ItemActions::ShowHint(_itemInfo->Id, Get<Engine::RectTransform>());
        else
            UIManager::Instance()->Show(UIName::SpecialPriceStoreUI, offer);
        return;
    }

    // The request covers the resources of the whole list: with 300 food and 200 metal in it, both
    // fields are filled whichever row was clicked. The row's own material is written last, so its
    // amount is there even if SetMaterialId was called directly and the list is empty.
    const auto needs = std::make_shared<ReousrceUseUiData>();
    for (const int materialId : _materialIdList)
        if (const auto* const material = ManufactureMaterialSettings::Get(materialId))
            if (const RequiredResource* const resource = FindRequiredResource(material->ItemID))
                (*needs).*resource->need = material->ItemAmount;
    (*needs).*own->need = _material->ItemAmount;
    needs->needResource = true;
    // The target is the resource of the clicked row, not the first in the list.
    needs->targetRecourceId = int(own->card);
    UIManager::Instance()->Show(UIName::ResourceUseUI, needs);
}
