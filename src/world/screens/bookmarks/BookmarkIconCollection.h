#pragma once

#include <memory>

#include "engine/assets/Asset.h"
#include "engine/maths/Geometry.h"
#include "engine/render/Texture.h"
#include "engine/template/Field.h"
#include "protocol/messages/WorldMap.h"

/// The mark of a bookmark's category.
struct BookmarkIconSetting : Engine::Record {
    Engine::Field<BookmarkType> type{this, "type"};
    Engine::Field<std::shared_ptr<Engine::Sprite>> sprite{this, "sprite"};
    Engine::Field<Engine::Color> color{this, "color"};  ///< of the ground behind it
};

/// The marks of all categories, as an ".asset" file.
class BookmarkIconCollection : public Engine::Asset, public Engine::FieldOwner {
public:
    /// Null for a category that is not listed.
    const BookmarkIconSetting* GetIcon(BookmarkType type) const;

private:
    Engine::FieldList<BookmarkIconSetting> list{this, "list"};
};
