/*
 * Shows hint messages with a fixed set of items taken from its template. OnCreated collects the
 * items and signs in with HintManager, which must exist by then; each request then takes the item
 * at the front of the queue and puts it back at the end.
 */
#include "ui/hints/HintUi.h"

#include "engine/script/Hotfix.h"
#include "events/catalogue/WindowEvents.h"
#include "ui/hints/HintItem.h"

ENGINE_COMPONENT(HintUi);

HintUi::HintUi() {
    sortingLayer = UISortingLayer::MessageHint;
    dontDestroy = true;
}

void HintUi::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    for (const Engine::Transform* const child : hintParent->Children()) {
        child->GetObject().SetActive(false);
        if (HintItem* const item = child->Get<HintItem>()) _hintItemQueue.push_back(item);
    }
    // The offset is added to the position kept from the start, not to the present one, so repeated
    // events do not add up.
    RegisterListener<Utility::UI::ShowMainUIOnlyEvent>(
        [this, lowest = hintParent->AnchoredPosition()](const Utility::UI::ShowMainUIOnlyEvent& event) {
            hintParent->SetAnchoredPosition(lowest + Engine::Vector2{0, event.IsOnly ? hudHeight.Get() : 0});
        });
    if (!HintManager::Instance()->SetHintUi(*this)) GetObject().Destroy();
}

void HintUi::OnHintMessageRequest(HintType hintType, const std::string& msg, const HintManager::Parameters& param) {
    HOTFIX(OnHintMessageRequest, hintType, msg, param);
    // Without items in the template the message is dropped.
    if (_hintItemQueue.empty()) return;
    HintItem& item = *_hintItemQueue.front();
    item.HintText().SetStringKey(msg, param);
    item.SetIcon(GetIcon(hintType));
    // The last sibling is drawn over the others, so the newest hint lies on top.
    item.GetTransform().SetAsLastSibling();
    item.StartFadeOut();
    _hintItemQueue.pop_front();
    // With items A, B and C the fourth hint takes A again, even if it is still fading.
    _hintItemQueue.push_back(item);
}

void HintUi::OnHintMessageRequest(const std::string& msg, const HintManager::Parameters& param) {
    HOTFIX(OnHintMessageRequest, msg, param);
    OnHintMessageRequest(HintType::System, msg, param);
}

// The number of the type is the place in the list. With five icons Mission, number 5, gets none.
std::shared_ptr<Engine::Sprite> HintUi::GetIcon(HintType hintType) const {
    HOTFIX(GetIcon, hintType);
    const auto index = std::size_t(hintType);
    return index < _hintIcon.Size() ? _hintIcon[index].Get() : nullptr;
}
