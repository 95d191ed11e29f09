#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "events/component/BaseComponent.h"
#include "protocol/messages/Forward.h"

class Countdown;
class GuildTechEvent;
class GuildTechInfoBind;
class LanguageSwitcher;
class TraceEmission;
namespace Engine {
class Image;
class Text;
}  // namespace Engine
namespace TableManager {
class GuildTechLevelSetting;
}

/// One research of the alliance: what it gives, what it lacks for the next level, and the ways to donate to it.
class GuildTechDetail : public BaseComponent {
public:
    /// Shows it.
    void Refresh(const std::shared_ptr<GuildTechInfoBind>& techInfo);

    void OnClickClose();
    void OnSetPriority();
    void DonateResource();
    void DonateGold();
    void OnAllInChanged(bool isOn);

    void OnEnabled() override;

private:
    using Level = TableManager::GuildTechLevelSetting;
    using Counter = Wire::DonateCountInfo;

    void OnDisableFromBase() override;
    void OnTechEvent(const GuildTechEvent& event);

    /// Throws std::out_of_range when the table lacks it.
    const Level& CurrentLevel() const;
    void RefreshLevels(const Level& now, const Level* next);
    void RefreshSetPriority();
    void RefreshCost(const Level& level);
    void RefreshResourceCount();
    void RefreshGoldCount();
    static void RefreshCount(const Counter& counter, Engine::Text& text);
    static void RefreshCountdown(const Counter& counter, Countdown& countdown);

    /// What one press donates.
    int TimesOf(const Counter& counter) const;
    /// Tells the player when he may not donate yet.
    static bool MayDonate();
    /// Tells the player when he lacks the gold.
    static bool HasGold(std::int64_t amount);
    void OfferReset(const std::function<void()>& reset);
    /// Lets icons fly from where something was given.
    void Emit(Engine::Transform& from, int count);

    Engine::Field<Engine::Button> _close{this, "_close", &GuildTechDetail::OnClickClose};
    Engine::Field<Engine::Image> _techImage{this, "_techImage"};
    Engine::Field<LanguageSwitcher> _techName{this, "_techName"};
    Engine::Field<Engine::Text> _techIntroduction{this, "_techIntroduction"};
    Engine::Field<LanguageSwitcher> _nowEffect{this, "_nowEffect"};
    Engine::Field<LanguageSwitcher> _nextEffectTitle{this, "_nextEffectTitle"};
    Engine::Field<Engine::Text> _nextEffect{this, "_nextEffect"};
    Engine::Field<Engine::SceneObject> _levelMaxGo{this, "_levelMaxGo"};
    Engine::Field<Engine::Text> _energyState{this, "_energyState"};
    Engine::Field<Engine::Image> _energyFillAmount{this, "_energyFillAmount"};
    Engine::Field<Engine::SceneObject> _processBar{this, "_processBar"};
    Engine::Field<Engine::SceneObject> _layoutInput{this, "_layoutInput"};  ///< all about donations
    Engine::Field<Engine::Button> _setPriority{this, "_setPriority", &GuildTechDetail::OnSetPriority};
    Engine::Field<Engine::Toggle> _allIn{this, "_allIn", &GuildTechDetail::OnAllInChanged};  ///< all that are left

    // What a donation in resources brings and takes, and how many are left.
    Engine::Field<Engine::Text> _resAddEnergy{this, "_resAddEnergy"};
    Engine::Field<Engine::Text> _resAddGuildPoint{this, "_resAddGuildPoint"};
    Engine::Field<Engine::Text> _resAddGuildContribution{this, "_resAddGuildContribution"};
    Engine::Field<Engine::Text> _resAddGuildCoin{this, "_resAddGuildCoin"};
    Engine::Field<Engine::Text> _resUseTime{this, "_resUseTime"};
    Engine::Field<Engine::Text> _resCost{this, "_resCost"};
    Engine::Field<Engine::Image> _resIcon{this, "_resIcon"};
    Engine::Field<Countdown> _resResetTime{this, "_resResetTime"};
    Engine::Field<Engine::Button> _donateResource{this, "_donateResource", &GuildTechDetail::DonateResource};
    // The same for gold.
    Engine::Field<Engine::Text> _goldAddEnergy{this, "_goldAddEnergy"};
    Engine::Field<Engine::Text> _goldAddGuildPoint{this, "_goldAddGuildPoint"};
    Engine::Field<Engine::Text> _goldAddGuildContribution{this, "_goldAddGuildContribution"};
    Engine::Field<Engine::Text> _goldAddGuildCoin{this, "_goldAddGuildCoin"};
    Engine::Field<Engine::Text> _goldUseTime{this, "_goldUseTime"};
    Engine::Field<Engine::Text> _goldCost{this, "_goldCost"};
    Engine::Field<Countdown> _goldResetTime{this, "_goldResetTime"};
    Engine::Field<Engine::Button> _donateGold{this, "_donateGold", &GuildTechDetail::DonateGold};

    Engine::Field<TraceEmission> _traceEmission{this, "_traceEmission", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Transform> _goldTransform{this, "_goldTransform", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Transform> _resourceTransform{this, "_resourceTransform", Engine::Unset::StaysEmpty};

    std::shared_ptr<GuildTechInfoBind> _techInfo;
};
