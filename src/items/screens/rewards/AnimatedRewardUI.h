/*
 * Keeps the info, the rows and the box state of a reward window together. A tap on _mask reaches
 * OnClicked, which reads _state to tell opening from closing.
 */
#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"
#include "views/rewards/AnimatedRewardInfo.h"

class ItemInfoBindView;
class PartSettingView;

/// Shows a box with rewards. The first tap opens it, the second one closes the window. Takes an AnimatedRewardInfo.
class AnimatedRewardUI : public Utility::UI::UIRootHandler {
public:
    static constexpr std::string_view CloseAfterClick = "{UI_PlayerLevelUp_Close}";

    void OnShow() override;

private:
    // Names what is on show now, and so what the next tap does: ShowBox opens, ShowItems closes.
    enum class State { ShowBox, ShowItems };
    using Items = std::vector<std::shared_ptr<StorageItemBind>>;

    void OnClicked();
    void RefreshAllItem();
    Items ListItems() const;
    void Replay();
    void ShowMessage(const std::string& key);

    Engine::Field<LanguageSwitcher> _message{this, "_message"};
    Engine::Field<ItemInfoBindView> _itemView{this, "_itemView"};
    // The row template for items of type ePART; the others use _itemView.
    Engine::Field<PartSettingView> _partView{this, "_partView"};
    Engine::Field<Engine::Animator> _animator{this, "_animator"};
    Engine::Field<Engine::Button> _mask{this, "_mask", &AnimatedRewardUI::OnClicked};

    // Null until the first OnShow.
    std::shared_ptr<AnimatedRewardInfo> _rewardInfo;
    RecordRows _rows;
    State _state = State::ShowBox;
};
