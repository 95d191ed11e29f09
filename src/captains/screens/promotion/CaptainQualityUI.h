#pragma once

#include <memory>

#include "ui/windows/UIRootHandler.h"

class Captain;
class CaptainIconUI;
class CaptainQualityAbilityItemUI;
class ColorSwitcher;
class EffectAnimatorPlayer;
class ItemInfoBindView;
class LanguageSwitcher;
class MedalNotifyEvent;
namespace Engine {
class Readiness;
class RectTransform;
class Text;
}  // namespace Engine
namespace TableManager {
class ItemSetting;
}

/// Raises a captain's quality with his medals. It closes after its effect, also when the server refuses.
class CaptainQualityUI : public Utility::UI::UIRootHandler {
public:
    struct UIInitData : Engine::Data {
        UIInitData(std::shared_ptr<::Captain> captain, int medalAmount)
            : Captain(std::move(captain)), MedalAmount(medalAmount) {}

        std::shared_ptr<::Captain> Captain;
        int MedalAmount;  ///< what the player has
    };

    void OnCreated() override;
    void OnShow() override;
    void OnHide() override;

    void OnClickQualityUp();
    /// Leads to where the medals come from.
    void OnClickGo();
    /// The effect is over.
    void OnQualityUpEnd();

private:
    struct Side {
        Engine::Field<CaptainIconUI>& icon;
        Engine::Field<LanguageSwitcher>& name;
        Engine::Field<ColorSwitcher>& color;
    };

    void Init(const std::shared_ptr<Captain>& captain);
    void ShowSide(const Side& side, const std::shared_ptr<Captain>& captain);
    void RefreshAbilities();
    void RefreshMedalAmount();
    void ShowItemHint(int id, Engine::RectTransform* target);
    void OnMedalNotify(const MedalNotifyEvent& event);
    /// By a notice, or anew with a connection.
    void OnRecordsChanged();

    Engine::Field<CaptainIconUI> OldCaptain{this, "OldCaptain"};
    Engine::Field<CaptainIconUI> NewCaptain{this, "NewCaptain"};
    Engine::Field<LanguageSwitcher> OldQualityName{this, "OldQualityName"};
    Engine::Field<LanguageSwitcher> NewQualityName{this, "NewQualityName"};
    Engine::Field<ColorSwitcher> OldQualityColor{this, "OldQualityColor"};
    Engine::Field<ColorSwitcher> NewQualityColor{this, "NewQualityColor"};
    Engine::FieldList<CaptainQualityAbilityItemUI> AbilityItems{this, "AbilityItems"};
    Engine::Field<ItemInfoBindView> MedalItem{this, "MedalItem"};
    Engine::Field<Engine::Text> MedalAmountText{this, "MedalAmountText"};
    Engine::Field<Engine::Readiness> upgrade{this, "upgrade"};
    Engine::Field<EffectAnimatorPlayer> VFXPlayer{this, "VFXPlayer"};  ///< locks the window while it is active

    std::shared_ptr<UIInitData> _initData;
    const TableManager::ItemSetting* _medalItemSetting = nullptr;
    bool _itemEnough = true;
};
