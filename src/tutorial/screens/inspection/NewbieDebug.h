#pragma once

#include <string>

#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "ui/lists/IContentFiller.h"

class ListScrollRect;

/// The tutorial's own films.
struct NewbieConstant {
    static constexpr int NEW_PLAYER_VIDEO = 0;
};

/// For developers: what the tutorial is doing, what it did, and a few switches. A page of the developers' panel.
class NewbieDebug : public Engine::Component, public IContentFiller {
public:
    /// The page that exists, or null.
    static NewbieDebug* Instance();
    /// Shows it in one of the free places; without a page, or beyond the places, nothing happens.
    static void WriteMessage(int index, const std::string& message);

    // The controls.
    void RefreshHistory();
    void RefreshAllPlugin();
    void RefreshClipInfo();
    void SpeedUp();
    void SpeedDown();
    void RefreshFlagState();
    void ResetFlagState();
    void DisposePerform();
    void PlayMovie();
    void PlayLoginAnimation();

    // The list of what the tutorial did.
    int GetItemCount() override;
    int GetItemType(int) override { return 0; }
    Engine::SceneObject* GetListItem(int index, int itemType, Engine::SceneObject* obj) override;

    void OnCreated() override;
    void OnFrame() override;

private:
    static constexpr float HistoryInterval = 5;

    static void SetBattleSpeed(float scale);
    /// A text that is no number becomes 0.
    int ReadFlagId();

    Engine::Field<Engine::Text> _history{this, "_history"};  ///< how many lines there are
    Engine::Field<Engine::Text> _touchTarget{this, "_touchTarget"};
    Engine::Field<Engine::Text> _clipTarget{this, "_clipTarget"};
    Engine::Field<Engine::Text> _nextPlugin{this, "_nextPlugin"};
    Engine::Field<Engine::Text> _allPlugin{this, "_allPlugin"};
    Engine::Field<Engine::Text> _maskLayer{this, "_maskLayer"};
    Engine::Field<Engine::Text> _clipCamera{this, "_clipCamera"};
    Engine::FieldList<Engine::Text> _textArray{this, "_textArray"};
    Engine::Field<Engine::InputField> _flagId{this, "_flagId"};
    Engine::Field<Engine::Text> _flagState{this, "_flagState"};
    Engine::Field<Engine::InputField> _movieId{this, "_movieId"};
    Engine::Field<ListScrollRect> _historyScroll{this, "_historyScroll"};
    Engine::Field<Engine::Transform> _contentTrans{this, "_contentTrans"};
    Engine::Field<Engine::SceneObject> _textGo{this, "_textGo"};  ///< a line of the history

    std::string _allPluginList;
    float _updateHistoryTime = 0;  ///< seconds until the history is refreshed by itself
};
