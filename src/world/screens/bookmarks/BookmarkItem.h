#pragma once

#include <memory>

#include "world/screens/bookmarks/BookmarkIconCollection.h"

class LocationTextUI;

namespace Engine {
class Image;
class Text;
}  // namespace Engine

/// A place in the list of bookmarks, and what can be done with it.
class BookmarkItem : public Engine::Component {
public:
    void SetBookmark(const std::shared_ptr<Wire::BookmarkPacket>& bookmark);

    /// Leads the camera there and closes the list.
    void OnGoToClick();
    void OnEditClick();
    /// Asks nothing first.
    void OnDeleteClick();

private:
    Engine::Field<Engine::Image> iconBg{this, "iconBg"};
    Engine::Field<Engine::Image> icon{this, "icon"};
    Engine::Field<Engine::Text> nameText{this, "nameText"};
    Engine::Field<LocationTextUI> posText{this, "posText"};
    Engine::Field<std::shared_ptr<BookmarkIconCollection>> iconSetting{this, "iconSetting"};

    std::shared_ptr<Wire::BookmarkPacket> _bookmark;
    double _movedAt = -1;  ///< when the row got another bookmark
};
