/*
 * Keeps a plate over a point of the scene and fills it from the data of a building space. In each
 * late frame the stored point is projected onto the canvas and the plate moves there; texts that
 * stand under the shared name root are shifted by the same amount. Refresh sets name, level and
 * icon, DoCheck sets the upgrade arrow, and SetBuildingSpace runs both. ChangeNameRoot only stores
 * the root, so the texts move to it with the next SetPosition or OnEnabled.
 */
#include "base/scene/buildings/BuildingNameView.h"

#include "base/BuildingTypes.h"
#include "base/model/BuildingSpaceInfo.h"
#include "base/scene/buildings/ScenePin.h"
#include "core/config/ConstantDefine.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "events_and_quests/conditions/ConditionCheck.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/PowerTowerSettings.h"
#include "ui/numbers/AmountText.h"

ENGINE_COMPONENT(BuildingNameView);
ENGINE_COMPONENT(BuildingLevelView);

void BuildingNameView::OnEnabled() {
    HOTFIX(OnEnabled);
    _canvas = GetObject().GetInParents<Engine::Canvas>();
    Refresh();
    // OnDisabled hides both texts. Refresh has just decided whether the level shows, so only the
    // name has to be turned on here.
    nameCanvasGroup->GetObject().SetActive(true);
    MoveTextsToRoot();
}

void BuildingNameView::OnDisabled() {
    HOTFIX(OnDisabled);
    // Under the name root the texts are no children of the plate and would stay visible without
    // it, so they are hidden one by one.
    if (levelText) levelText->GetObject().SetActive(false);
    if (nameCanvasGroup) nameCanvasGroup->GetObject().SetActive(false);
}

// Its place.

void BuildingNameView::ChangeNameRoot(Engine::Transform& nameRoot) {
    HOTFIX(ChangeNameRoot, nameRoot);
    _nameRoot = nameRoot;
}

void BuildingNameView::SetPosition(const Engine::Vector3& position) {
    HOTFIX(SetPosition, position);
    _position = position;
    MoveTextsToRoot();
    FollowPosition();
}

void BuildingNameView::MoveTextsToRoot() {
    HOTFIX(MoveTextsToRoot);
    if (!_nameRoot) return;
    levelText->GetTransform().SetParent(_nameRoot);
    // Levels gather at the front of the root's children and names at the back, which keeps texts
    // of one kind next to each other.
    levelText->GetTransform().SetAsFirstSibling();
    nameCanvasGroup->GetTransform().SetParent(_nameRoot);
    nameCanvasGroup->GetTransform().SetAsLastSibling();
}

void BuildingNameView::FollowPosition() {
    HOTFIX(FollowPosition);
    if (!_canvas) return;
    Engine::Transform& plate = GetTransform();
    const Engine::Vector3 before = plate.LocalPosition();
    const Engine::Vector3 place = plate.Parent()->ToLocal(ScenePin::Over(*_canvas, _position));
    if (place == before) return;
    plate.SetLocalPosition(place);
    // A text under the root gets the plate's shift: when the plate goes from x 10 to x 14, a text
    // at x 110 goes to x 114. A text that is still a child of the plate moves with it and is
    // skipped. The shift is measured in the space of the plate's parent, so the root must have the
    // same scale and rotation.
    for (Engine::Transform* const text : {&levelText->GetTransform(), &nameCanvasGroup->GetTransform()})
        if (text->Parent() != &plate) text->SetLocalPosition(text->LocalPosition() + place - before);
}

void BuildingNameView::OnLateFrame() {
    HOTFIX(OnLateFrame);
    FollowPosition();
    // An invisible background is not resized, which spares the work in each frame.
    if (nameBG && nameBG->GetColor().a > 0.000001f)
        nameBG->GetTransform().AsRect()->SetSize(nameCanvasGroup->GetTransform().AsRect()->Size());
}

// What it says.

void BuildingNameView::SetBuildingSpace(std::shared_ptr<BuildingSpaceInfo> spaceInfo) {
    HOTFIX(SetBuildingSpace, spaceInfo);
    _spaceInfo = std::move(spaceInfo);
    Refresh();
    DoCheck();
}

void BuildingNameView::Refresh() {
    HOTFIX(Refresh);
    if (!_spaceInfo || !nameText || !levelText || !buildingIcon) return;
    const BuildingInfo& building = *_spaceInfo->BuildingInfo;
    const bool isStages = building.TableId == ConstantDefine::NavalPort;
    const bool hasIcon = isStages || building.TableId == ConstantDefine::AdministrationId;
    levelText->GetObject().SetActive(!hasIcon);
    buildingIcon->SetEnabled(hasIcon);
    if (hasIcon) {
        buildingIcon->SetSprite(isStages ? navalPortIcon : administrationIcon);
        buildingIcon->SetColor(isStages ? defaultColor : administrationIconColor);
    }
    // A tower space without a tower row falls through to the building row. With neither, the texts
    // keep what they said before.
    if (_spaceInfo->IsPowerTowerSpace() && building.PowerTowerSetting) {
        nameText->SetStringKey(building.PowerTowerSetting->BuildingName);
        levelText->SetAmount(building.PowerTowerSetting->Level);
    } else if (building.BuildingSetting) {
        nameText->SetStringKey(building.BuildingSetting->Name);
        // For an ordinary building AdditionalInfo is the level, while a tower takes its level from
        // its own row.
        levelText->SetAmount(building.AdditionalInfo);
    }
}

void BuildingNameView::DoCheck() {
    HOTFIX(DoCheck);
    if (levelUpEffect) levelUpEffect->SetActive(CanLevelUp());
}

bool BuildingNameView::CanLevelUp() const {
    HOTFIX(CanLevelUp);
    if (!_spaceInfo || _spaceInfo->IsPowerTowerSpace()) return false;
    const BuildingInfo& building = *_spaceInfo->BuildingInfo;
    // Level 0 is not built yet, the highest level has nothing above it, and a building with work
    // under way cannot start another upgrade.
    if (building.AdditionalInfo == 0 || building.AdditionalInfo == HighestBuildingLevel ||
        building.State != Wire::PlayerCityWorkingType::NONE || !building.NextBuildingLevelUpSetting)
        return false;
    const auto* const requirement = building.NextBuildingLevelUpSetting->RequirementSetting();
    const auto* const conditions = requirement ? requirement->GetConditionList() : nullptr;
    const TableManager::ManufactureConditionSetting* unmet = nullptr;
    // A next level without conditions gets no arrow; the list must have entries and all of them
    // must be met.
    return conditions && !conditions->empty() && ConditionCheck::CheckConditions(conditions, unmet);
}

void BuildingNameView::SetBuildingNameAlpha(float alpha) {
    HOTFIX(SetBuildingNameAlpha, alpha);
    if (!nameCanvasGroup) return;
    nameCanvasGroup->SetAlpha(alpha);
    if (!nameBG) return;
    // The colour is recorded on the first call only, since later calls would read one that is
    // already faded. With an original alpha of 0.8, fading by 0.5 gives 0.4 however often it is
    // repeated.
    if (!std::exchange(_recordOriginalColor, true)) _originalColor = nameBG->GetColor();
    Engine::Color faded = _originalColor;
    faded.a *= alpha;
    nameBG->SetColor(faded);
}

bool BuildingNameView::OverlapsNameOf(const BuildingNameView& other) const {
    HOTFIX(OverlapsNameOf, other);
    const auto own = nameCanvasGroup->GetTransform().AsRect()->WorldCorners();
    const auto its = other.nameCanvasGroup->GetTransform().AsRect()->WorldCorners();
    // Corner 0 holds the lowest x and y and corner 2 the highest. The comparisons are strict, so
    // names spanning x 0 to 10 and 10 to 20 touch without overlapping.
    return own[0].x < its[2].x && its[0].x < own[2].x && own[0].y < its[2].y && its[0].y < own[2].y;
}
