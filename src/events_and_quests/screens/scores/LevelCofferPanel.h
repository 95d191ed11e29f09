#pragma once

#include <memory>
#include <vector>

#include "engine/template/Field.h"
#include "engine/ui/Button.h"
#include "events/component/BaseComponent.h"
#include "events_and_quests/OnCofferViewClicked.h"

class ActiviyScoreInfo;
class CofferView;
class DynamicHintPopup;
class ILevelCofferHandler;
class LevelProgressBar;
class StorageItemBind;
class UITextHandler;

/// A score with the chests of its levels. It follows the server's notices by itself.
class LevelCofferPanel : public BaseComponent {
public:
    /// Told of a chest that waits to be opened. The others show what is in them.
    OnCofferViewClicked onCofferViewClicked;

    void OnCreated() override;

    void Set(std::shared_ptr<ILevelCofferHandler> handler);
    void SetScore(const ActiviyScoreInfo& score);
    /// The view that shows this very chest, or null.
    CofferView* Find(const CofferInfo& coffer) const;

    void OnCofferClicked(CofferInfo& coffer);
    void ShowLevelInfo();

private:
    void SetCoffers();
    void OnActivityUpdateScore();

    Engine::Field<UITextHandler> _score{this, "_score"};
    Engine::Field<LevelProgressBar> _progressBar{this, "_progressBar"};
    Engine::FieldList<CofferView> _cofferViews{this, "_cofferViews"};  ///< one for each level
    Engine::Field<Engine::Button> _showLevelInfo{this, "_showLevelInfo", &LevelCofferPanel::ShowLevelInfo};
    Engine::Field<DynamicHintPopup> _dynamicHintPopup{this, "_dynamicHintPopup"};

    std::shared_ptr<ILevelCofferHandler> _handler;
    std::vector<std::shared_ptr<StorageItemBind>> _rewards;
};
