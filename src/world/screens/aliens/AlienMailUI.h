#pragma once

#include <memory>

#include "events/component/BaseComponent.h"
#include "protocol/messages/Forward.h"
#include "ui/images/LatestSprite.h"
#include "ui/lists/RecordRows.h"

class CaptainEXPItemUI;
class ItemInfoBind;
class ItemInfoBindView;
class LanguageSwitcher;
class LocationTextUI;
class PlayerPortraitIconUI;

namespace Engine {
class Image;
class RectTransform;
class Text;
}  // namespace Engine
namespace TableManager {
class AliensSetting;
}

/// The mail about an attack on an alien: how it went, what it brought and what it cost. The kit's part is
/// `AlienReport`.
class AlienMailUI : public BaseComponent {
public:
    void Init(const Wire::AlienReport& report);

private:
    /// The ships that were damaged, lost and left.
    static constexpr std::size_t DetailCount = 3;

    void ShowSpoils(const Wire::AlienReport& report, int antimatter);
    void ShowAttacker(const Wire::AlienReport& report);
    /// Null for one that the client's tables do not have: then the report speaks of its id.
    void ShowAlien(const Wire::AlienReport& report, const TableManager::AliensSetting* alien);
    void ShowItemIcon(ItemInfoBindView& ui, const std::shared_ptr<ItemInfoBind>& item);
    void ShowItemHint(int id, Engine::RectTransform* target);

    Engine::Field<LanguageSwitcher> ResultText{this, "ResultText"};
    Engine::Field<Engine::Text> TimeText{this, "TimeText"};
    Engine::Field<Engine::Text> PlayerNameText{this, "PlayerNameText"};
    Engine::Field<LocationTextUI> CoordinateText{this, "CoordinateText"};
    Engine::Field<ItemInfoBindView> ItemAmountIcon{this, "ItemAmountIcon"};
    Engine::Field<Engine::Text> GetEXPText{this, "GetEXPText"};
    Engine::Field<Engine::Text> AntiText{this, "AntiText"};
    Engine::FieldList<CaptainEXPItemUI> CaptainIcons{this, "CaptainIcons"};
    Engine::Field<Engine::Text> AttackerNameText{this, "AttackerNameText"};
    Engine::Field<PlayerPortraitIconUI> PortraitIcon{this, "PortraitIcon", Engine::Unset::StaysEmpty};
    Engine::Field<LanguageSwitcher> DamageRateText{this, "DamageRateText"};
    Engine::FieldList<Engine::Text> DetailTexts{this, "DetailTexts", DetailCount};
    Engine::Field<LanguageSwitcher> AlienNameText{this, "AlienNameText"};
    Engine::Field<Engine::Image> AlienIcon{this, "AlienIcon"};
    Engine::Field<Engine::Text> AlienLevelText{this, "AlienLevelText"};
    Engine::Field<Engine::Image> AlienHPBar{this, "AlienHPBar"};
    Engine::Field<Engine::Text> AlienHPText{this, "AlienHPText"};
    Engine::Field<Engine::Text> DamageText{this, "DamageText"};

    RecordRows _itemList;
    LatestSprite _alienPicture;
};
