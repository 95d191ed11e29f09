#pragma once

#include <deque>

#include "engine/ui/Image.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIRootHandler.h"

class HintItem;

/// The window over which hints float. Its template has one item for each hint that can be seen at the same time; the
/// next hint takes the item that was used the longest time ago.
class HintUi : public Utility::UI::UIRootHandler {
public:
    HintUi();

    void OnCreated() override;

    void OnHintMessageRequest(HintType hintType, const std::string& msg, const HintManager::Parameters& param);
    void OnHintMessageRequest(const std::string& msg, const HintManager::Parameters& param);
    std::shared_ptr<Engine::Sprite> GetIcon(HintType hintType) const;

private:
    Engine::Field<Engine::RectTransform> hintParent{this, "hintParent"};
    /// Hints keep clear of it while nothing else is shown.
    Engine::Field<float> hudHeight{this, "hudHeight"};
    Engine::FieldList<std::shared_ptr<Engine::Sprite>> _hintIcon{this, "_hintIcon"};  ///< by type

    std::deque<Engine::Ref<HintItem>> _hintItemQueue;
};
