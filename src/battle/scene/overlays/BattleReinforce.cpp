/*
 * Shows changes of players as fading hints, reusing the items found under hintParent. OnCreated
 * fills the queue, events reach OnHintMessageRequest through AddReinforce, and the end of a fade
 * reports back so that the same text may show again.
 */
#include "battle/scene/overlays/BattleReinforce.h"

#include "battle/scene/BattleUnitEvents.h"
#include "core/text/AsWritten.h"
#include "engine/script/Hotfix.h"
#include "ui/hints/HintItem.h"

ENGINE_COMPONENT(BattleReinforce);

void BattleReinforce::OnCreated() {
    HOTFIX(OnCreated);
    for (const Engine::Transform* const child : hintParent->Children()) {
        child->GetObject().SetActive(false);
        HintItem* const item = child->Get<HintItem>();
        if (!item) continue;
        item->SetEvent({this, &BattleReinforce::OnItemnFadeOutComplete});
        _hintItemQueue.push_back(item);
    }
}

void BattleReinforce::OnStart() {
    HOTFIX(OnStart);
    RegisterListener(&BattleReinforce::OnFightPlayerChange);
}

void BattleReinforce::OnFightPlayerChange(const BattleField::FightPlayerChangeEvent& event) {
    HOTFIX(OnFightPlayerChange, event);
    for (const auto& data : event.modifys) AddReinforce(data);
}

void BattleReinforce::AddReinforce(const GameLogic::BattleModule::ModifyData& data) {
    HOTFIX(AddReinforce, data);
    const auto icon = std::size_t(data.modifyType);
    // The type of change is the index of the icon; one beyond the list gives a hint without a
    // sprite.
    OnHintMessageRequest(icon < icons.Size() ? icons[icon].Get() : nullptr, Core::AsWritten(data.playerName));
}

void BattleReinforce::OnHintMessageRequest(const std::shared_ptr<Engine::Sprite>& sprite, const std::string& msg) {
    HOTFIX(OnHintMessageRequest, sprite, msg);
    // Only the latest text is held back, so A, B, A shows three hints.
    if (msg.empty() || msg == _lastMsg || _hintItemQueue.empty()) return;
    _lastMsg = msg;
    _lastItem = _hintItemQueue.front();
    _hintItemQueue.pop_front();
    // Going to the back at once keeps the queue in order of use: with three items, the fourth
    // message takes the first item again, even if it is still fading.
    _hintItemQueue.push_back(_lastItem);
    _lastItem->SetIcon(sprite);
    _lastItem->HintText().SetStringKey(msg);
    _lastItem->GetTransform().SetAsFirstSibling();
    _lastItem->StartFadeOut();
}

void BattleReinforce::OnItemnFadeOutComplete(HintItem& item) {
    HOTFIX(OnItemnFadeOutComplete, item);
    // The end of an older hint must not clear the text, as the latest one may still be visible.
    if (&item == _lastItem.Get()) _lastMsg.clear();
}
