#pragma once

#include <deque>
#include <memory>
#include <string>

#include "battle/module/BattleModule.h"
#include "engine/render/Texture.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class HintItem;
namespace BattleField {
class FightPlayerChangeEvent;
}

/// Names the players who join a battle or leave it. There are as many hints as the template has, and the next one takes
/// the place of the oldest.
class BattleReinforce : public BaseComponent {
public:
    Engine::Field<Engine::Transform> hintParent{this, "hintParent"};
    Engine::FieldList<std::shared_ptr<Engine::Sprite>> icons{this, "icons"};  ///< of who joined and who left

    void AddReinforce(const GameLogic::BattleModule::ModifyData& data);
    /// Nothing without a text, or while the same one can still be read.
    void OnHintMessageRequest(const std::shared_ptr<Engine::Sprite>& sprite, const std::string& msg);

    void OnCreated() override;

protected:
    void OnStart() override;

private:
    void OnFightPlayerChange(const BattleField::FightPlayerChangeEvent& event);
    void OnItemnFadeOutComplete(HintItem& item);

    std::deque<Engine::Ref<HintItem>> _hintItemQueue;  ///< the one that was used the longest time ago first
    Engine::Ref<HintItem> _lastItem;
    std::string _lastMsg;
};
