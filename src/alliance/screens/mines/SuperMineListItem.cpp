/*
 * Fills one cell for a rich field from its map position and record, and keeps the changing value
 * current. SetSuperMineInfo stores both, draws what stays fixed, then calls ShowState and
 * ShowChangingValue, which read the stored copy. OnFrame repeats only ShowChangingValue, so the
 * title, its colour and the miner count stay as they were until the cell is filled again.
 */
#include "alliance/screens/mines/SuperMineListItem.h"

#include <algorithm>

#include "alliance/screens/buildings/GuildBuildingUI.h"
#include "alliance/screens/widgets/Proportion.h"
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/WorldMap.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/world/ResourceTileSettings.h"
#include "ui/numbers/AmountText.h"
#include "ui/time/TimeText.h"
#include "views/tiles/DistanceFromPort.h"

ENGINE_COMPONENT(SuperMineListItem);

// The record must have a table setting, which is dereferenced here; the tab drops records without
// one beforehand.
void SuperMineListItem::SetSuperMineInfo(const WorldMapPosition& position, const ResourceTileInfo& info) {
    HOTFIX(SetSuperMineInfo, position, info);
    _pos = position;
    _info = info;
    const auto& setting = *info.Setting();
    rssName->SetStringKey(Localization::LocalizationManager::LevelString(setting.Level, setting.Name));
    distanceText->SetText(DistanceFromPort(position, setting.Area));
    if (const auto& icons = iconSetting.Get()) icon->SetSprite(icons->GetSprite(setting.IconResources1));

    gatherRoot->SetActive(!info.IsRestoring());
    rssAmount->GetObject().SetActive(!info.IsRestoring());
    recoveringTimeText->GetObject().SetActive(info.IsRestoring());
    gatheringAmount->SetText(Proportion{
        int(info.Miners.size()), TableManager::ParameterSettings::SingleSetting().MaxGatheringSuperResourceArmyCount}
                                 .Text());
    const std::string self = NeedSubsystem<PlayerSystem>().PlayerName().Value();
    // The player is recognised among the miners by name; with no miners the icon is off.
    gatheringMyselfIcon->SetEnabled(
        std::ranges::any_of(info.Miners, [&self](const auto& miner) { return miner->name == self; }));
    ShowState();
    ShowChangingValue();
}

void SuperMineListItem::ShowState() {
    HOTFIX(ShowState);
    const auto* const own = NeedSubsystem<GuildSystem>().GuildInfo();
    // Guild id 0 marks a field that no alliance holds, which is not counted as another's. When the
    // player has no alliance, a field with a nonzero id is another's.
    const bool isOthers = _info.GuildId != 0 && !(own && own->GuildId == _info.GuildId);
    const auto show = [this](const std::string& key, const Engine::Color& color) {
        title->SetStringKey(key);
        if (title->Graphic()) title->Graphic()->SetColor(color);
    };
    // Restoring wins over ownership: a field of another alliance shows the recovering title while
    // it restores.
    if (_info.IsRestoring())
        show(recoveringStr, recoveringColor);
    else if (isOthers)
        show(battlingStr, otherColor);
    else
        show(occupiedStr, ourColor);
}

void SuperMineListItem::OnFrame() {
    HOTFIX(OnFrame);
    ShowChangingValue();
}

void SuperMineListItem::ShowChangingValue() {
    if (_info.IsRestoring())
        recoveringTimeText->SetSeconds(_info.RestRestoringTime());
    else
        rssAmount->SetAmount(_info.CurrentRestAmount());
}

void SuperMineListItem::OnGoToClick() {
    HOTFIX(OnGoToClick);
    // Without a setting there is no area to go to, and the press does nothing.
    if (_info.Setting()) GuildBuildingUI::LeaveFor(_pos, _info.Setting()->Area);
}
