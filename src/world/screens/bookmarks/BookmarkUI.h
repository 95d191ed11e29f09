#pragma once

#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"

class BookmarkItem;
class ListScrollRect;
class UITextHandler;
enum class BookmarkType : std::int32_t;

namespace Engine {
class Toggle;
}

/// The player's bookmarks on the world map, all or those of a category. It follows the server's answers.
class BookmarkUI : public Utility::UI::UIRootHandler {
public:
    void OnStart() override;
    /// Always begins with all.
    void OnShow() override;

    void OnToggleValueChange();
    void ShowBookmarkType(BookmarkType type);

private:
    /// Those of the category are ready to be shown.
    void AddBookmarks();

    Engine::Field<ListScrollRect> listScrollRect{this, "listScrollRect"};
    Engine::Field<BookmarkItem> bookmarkItemTemplate{this, "bookmarkItemTemplate"};
    Engine::Field<Engine::Toggle> allToggle{this, "allToggle"};
    Engine::Field<Engine::Toggle> favoriteToggle{this, "favoriteToggle"};
    Engine::Field<Engine::Toggle> friendToggle{this, "friendToggle"};
    Engine::Field<Engine::Toggle> enemyToggle{this, "enemyToggle"};
    Engine::Field<UITextHandler> amountText{this, "amountText"};  ///< counts all categories
    Engine::Field<Engine::SceneObject> notContentHint{this, "notContentHint"};

    RecordRows _bookmarks{listScrollRect};
    BookmarkType _curBookmarkType{};
};
