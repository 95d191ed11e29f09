/*
 * Draws the state mark, hit points and remaining time of one building for the classes derived from
 * it. ShowBuilding stores the building, draws its state and calls OnFrame at once, so no frame
 * passes with old numbers. Afterwards OnFrame renews hit points and time, while the state mark
 * changes only with another ShowBuilding.
 */
#include "alliance/screens/buildings/GuildBuildingStateView.h"

#include <utility>

#include "alliance/buildings/GuildBuildingInfo.h"
#include "alliance/screens/widgets/Proportion.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/time/TimeText.h"

GuildBuildingStateView::GuildBuildingStateView(const FieldNames& names)
    : hitPointsText(this, names.hitPoints), restTimeText(this, names.time), stateIcons(this, names.icons) {}

void GuildBuildingStateView::ShowBuilding(std::shared_ptr<GuildBuildingInfo> building) {
    // Forgets the last drawn value, so a new building with equal hit points but another maximum is
    // still drawn.
    _lastHp = -1;
    _buildingInfo = std::move(building);
    stateIcon->GetObject().SetActive(_buildingInfo != nullptr);
    if (redFrame) redFrame->SetActive(_buildingInfo && _buildingInfo->State == GuildBuildingState::Burning);
    if (!_buildingInfo) return;
    ShowState();
    OnFrame();
}

void GuildBuildingStateView::ShowState() {
    // A burning building that will not survive the fire gets the Breaking mark, though its State
    // remains Burning.
    const bool isBreaking = _buildingInfo->State == GuildBuildingState::Burning && _buildingInfo->WillBurnToBreak();
    const auto* const icon = stateIcons.Get() ? stateIcons.Get()->GetStateIcon(isBreaking ? GuildBuildingState::Breaking
                                                                                          : _buildingInfo->State)
                                              : nullptr;
    // Without a collection or a matching entry the sprite is cleared and the colour stays as it
    // was.
    if (!icon) return stateIcon->SetSprite(nullptr);
    stateIcon->SetSprite(icon->sprite);
    stateIcon->SetColor(icon->color);
}

void GuildBuildingStateView::OnFrame() {
    if (!_buildingInfo) return;
    // Stores the new value and compares the old one in a single step: 500 then 480 redraws, a
    // second 480 does not.
    if (const int hp = _buildingInfo->RestHp(); std::exchange(_lastHp, hp) != hp) {
        const Proportion hitPoints{hp, _buildingInfo->Setting->HP};
        hitPointsText->SetText(hitPoints.Text());
        hpPercentage->SetFillAmount(hitPoints.Share());
    }
    restTimeText->SetSeconds(_buildingInfo->RestTime());
}
