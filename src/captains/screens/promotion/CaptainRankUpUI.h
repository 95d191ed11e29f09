#pragma once

#include <memory>

#include "ui/switches/ColorConfig.h"
#include "ui/windows/UIRootHandler.h"

class AbilityListItem;
class Captain;
class CaptainItemUI;
class EffectAnimatorPlayer;
class LanguageSwitcher;
class NotifyItemRefresh;
class SpriteSwitcher;
namespace Engine {
class Readiness;
}
namespace TableManager {
class CaptainRankSetting;
class CaptainSetting;
class ItemSetting;
}  // namespace TableManager

/// Promotes a captain: what the next rank brings, and what it takes. It closes after its effect, also when the server
/// refuses.
class CaptainRankUpUI : public Utility::UI::UIRootHandler {
public:
    struct UIInitData : Engine::Data {
        UIInitData(std::shared_ptr<::Captain> captain, const TableManager::CaptainSetting& captainSetting)
            : Captain(std::move(captain)), CaptainSetting(&captainSetting) {}

        std::shared_ptr<::Captain> Captain;
        const TableManager::CaptainSetting* CaptainSetting;
    };

    void OnCreated() override;
    void OnShow() override;
    void OnHide() override;

    void OnClickRankUp();
    /// Leads to the items that raise his level.
    void OnClickExp();
    /// The effect is over.
    void OnRankUpEnd();

private:
    void Init(const std::shared_ptr<Captain>& captain, const TableManager::CaptainSetting& captainSetting);
    void ShowNextSkill();
    void ShowGains(const TableManager::CaptainRankSetting& nextRank);
    /// Without a change the row is hidden.
    static void ShowGain(AbilityListItem& row, const std::string& name, int now, int next);
    void RefreshItem();
    void RefreshLevel();
    bool IsPlayingVFX() const;
    void ShowStage(const TableManager::ItemSetting& itemSetting, int amount);
    void OnItemsChanged(const NotifyItemRefresh& event);
    /// By a notice, or anew with a connection.
    void OnRecordsChanged();

    Engine::Field<SpriteSwitcher> OldRankIcon{this, "OldRankIcon"};
    Engine::Field<SpriteSwitcher> NewRankIcon{this, "NewRankIcon"};
    Engine::Field<LanguageSwitcher> OldRankName{this, "OldRankName"};
    Engine::Field<LanguageSwitcher> NewRankName{this, "NewRankName"};
    Engine::Field<AbilityListItem> FleetAbilityItem{this, "FleetAbilityItem"};
    Engine::Field<AbilityListItem> MaxLevelAbilityItem{this, "MaxLevelAbilityItem"};
    Engine::Field<AbilityListItem> SkillAbilityItem{this, "SkillAbilityItem"};
    Engine::FieldList<CaptainItemUI> ItemUIs{this, "ItemUIs"};
    Engine::Field<LanguageSwitcher> LevelLimitText{this, "LevelLimitText"};
    Engine::Field<std::shared_ptr<ColorConfig>> EnoughColorConfig{this, "EnoughColorConfig"};  ///< 1 for enough, else 0
    Engine::Field<Engine::SceneObject> LevelExpButton{this, "LevelExpButton"};
    Engine::Field<Engine::Readiness> promote{this, "promote"};
    Engine::Field<EffectAnimatorPlayer> VFXPlayer{this, "VFXPlayer"};  ///< locks the window while it is active

    std::shared_ptr<Captain> _captain;
    const TableManager::CaptainSetting* _captainSetting = nullptr;
    const TableManager::CaptainRankSetting* _rankSetting = nullptr;  ///< of the present rank
    bool _itemEnough = true, _levelEnough = true;
};
