#pragma once

#include <memory>
#include <optional>

#include "battle/screens/hud/BattleCard.h"
#include "ui/images/LatestSprite.h"

class UITextHandler;
namespace Engine {
class Image;
}
namespace TableManager {
class SkillSetting;
}

/// The card of a tactic: what it costs now, whether the points suffice for that, and how long it still cools down.
class BattleSkillView : public BattleCard {
public:
    static constexpr Engine::Color ICON_COLOR_ENOUGH{1, 1, 1, 1}, ICON_COLOR_NOT_ENOUGH{0.29f, 0.29f, 0.29f, 1};
    static constexpr Engine::Color COST_COLOR_ENOUGH{1, 1, 1, 1}, COST_COLOR_NOT_ENOUGH{0.98f, 0.6f, 0.6f, 1};

    void InitView(int tacticsType, const TableManager::SkillSetting& skill);
    const TableManager::SkillSetting* skillSetting() const { return _skill; }
    /// In tactics points. Each use makes the next one dearer.
    int GetCost() const;
    /// The skill was cast: it begins to cool down.
    void Use();

    /// Also without the points for it: the battle refuses such a cast.
    bool CanSelect() const override;
    eCursorDirection CursorDir() const override { return eCursorDirection::TopLeft; }
    eCursorHintDirection CursorHintDir() const override { return eCursorHintDirection::Left; }

protected:
    void OnRegistered() override;
    void OnUnregistered() override;
    void OnDestroyFromBase() override;

private:
    template <class T>
    using Listener = std::shared_ptr<CommonUtility::EventSystem::PropertyListener<T>>;

    void SetUseTime(int count);
    /// In seconds of the battle; without one the cool-down is over.
    void SetStartTime(std::optional<float> time);
    void ShowAffordable(bool isEnough);
    void OnTacticsPoint(int previous, int next);
    void OnElapsedTime(float previous, float next);

    Engine::Event<std::string> _onName{this, "_onName"};    ///< its key
    Engine::Event<float> _onCooldown{this, "_onCooldown"};  ///< the share that is left
    Engine::Event<> _onCooldownCompleted{this, "_onCooldownCompleted"};
    Engine::Field<Engine::Image> _icon{this, "_icon"};
    Engine::Field<UITextHandler> _costValue{this, "_costValue"};

    const TableManager::SkillSetting* _skill = nullptr;
    int _usedTime = 0;  ///< uses in this battle
    std::optional<float> _startTime;
    Listener<int> _listenerTacticsPoint;  ///< while the card is enabled
    Listener<float> _listener;            ///< while it cools down
    LatestSprite _picture;
};
