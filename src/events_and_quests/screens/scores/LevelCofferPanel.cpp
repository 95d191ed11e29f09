/*
 * Shows a score, its progress bar and the chests of its levels, all read from the handler given to
 * Set. Set and each score notice run SetScore, which ends by binding the chests in SetCoffers. A
 * click comes from a CofferView to OnCofferClicked, which passes a finished chest on to the
 * panel's own listener and opens a hint with the contents of any other.
 */
#include "events_and_quests/screens/scores/LevelCofferPanel.h"

#include <algorithm>
#include <stdexcept>

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/activities/ActivityEvents.h"
#include "events_and_quests/activities/ActiviyScoreInfo.h"
#include "events_and_quests/activities/CofferInfo.h"
#include "events_and_quests/activities/ILevelCofferHandler.h"
#include "events_and_quests/screens/scores/CofferView.h"
#include "events_and_quests/screens/scores/LevelProgressBar.h"
#include "tables/StorageItemBind.h"
#include "tables/player/ActivitySettings.h"
#include "ui/hints/DynamicHintPopup.h"
#include "ui/text/UITextHandler.h"
#include "ui/windows/UIManager.h"
#include "views/items/ItemHintData.h"

ENGINE_COMPONENT(LevelCofferPanel);

void LevelCofferPanel::OnCreated() {
    HOTFIX(OnCreated);
    for (CofferView* const view : _cofferViews) view->onCofferViewClicked = {this, &LevelCofferPanel::OnCofferClicked};
    RegisterListener<ActivityUpdateScoreEvent>(&LevelCofferPanel::OnActivityUpdateScore);
}

void LevelCofferPanel::Set(std::shared_ptr<ILevelCofferHandler> handler) {
    HOTFIX(Set, handler);
    _handler = std::move(handler);
    SetScore(*_handler->ScoreInfo());
}

void LevelCofferPanel::SetScore(const ActiviyScoreInfo& score) {
    HOTFIX(SetScore, score);
    // This is only logged: levels beyond the last view get no chest, and the rest is drawn as
    // usual.
    if (_cofferViews.Size() < score.LevelCounts.size())
        Debug::LogErrorFormat("[{0}(LevelCofferPanel)] More levels than coffers", GetObject().Name());
    _score->SetText(ORVUtility::ConvertIntToStringWithCommas(score.Score()));
    _progressBar->Set(score);
    SetCoffers();
}

void LevelCofferPanel::SetCoffers() {
    HOTFIX(SetCoffers);
    // Declared outside the try, so the catch can go on where the loop stopped. With 5 views and 3
    // chests index 3 throws, and views 3 and 4 are hidden.
    std::size_t level = 0;
    try {
        for (; level < _cofferViews.Size(); ++level) {
            CofferInfo& coffer = _handler->GetCofferByIndex(int(level));
            _cofferViews[level]->GetObject().SetActive(true);
            // The pointer aims at the coffer but shares ownership of the handler. It stays valid
            // only as long as the handler keeps that coffer at the same address.
            _cofferViews[level]->Set({_handler, &coffer});  // which keeps the handler alive
        }
    } catch (const std::out_of_range&) {
        Debug::Log("Coffer info count less than coffer view count");
        // The others may still have the chests of another activity.
        for (; level < _cofferViews.Size(); ++level) _cofferViews[level]->GetObject().SetActive(false);
    }
}

void LevelCofferPanel::OnActivityUpdateScore() {
    HOTFIX(OnActivityUpdateScore);
    // A notice can come before the first Set. Its activity is not looked at: the score is simply
    // read again from the handler.
    if (_handler) SetScore(*_handler->ScoreInfo());
}

CofferView* LevelCofferPanel::Find(const CofferInfo& coffer) const {
    HOTFIX(Find, coffer);
    // Chests are compared by address, so an equal copy finds nothing.
    for (CofferView* const view : _cofferViews)
        if (view->Info().get() == &coffer) return view;
    return nullptr;
}

void LevelCofferPanel::OnCofferClicked(CofferInfo& coffer) {
    HOTFIX(OnCofferClicked, coffer);
    if (coffer.State() == CofferState::Finish) return onCofferViewClicked(coffer);
    coffer.GetRewards(_rewards);
    UIManager::Instance()->Show(
        UIName::ItemHintUI,
        std::make_shared<ItemDetailListData>(_handler->CofferName(), _handler->CofferInfo(), nullptr, false, _rewards));
}

void LevelCofferPanel::ShowLevelInfo() {
    HOTFIX(ShowLevelInfo);
    const auto* const row = _handler ? TableManager::ActivitySettings::Get(_handler->Id()) : nullptr;
    // Without a handler or a table row the popup stays as it is.
    if (!row) return;
    _dynamicHintPopup->SetString(row->Info);
    _dynamicHintPopup->GetObject().SetActive(true);
}
