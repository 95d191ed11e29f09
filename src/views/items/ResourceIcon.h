#pragma once

#include <memory>

#include "engine/ui/Image.h"

enum class EItemType : int;

/// The icon of a resource or of gold, for a price.
class ResourceIcon : public Engine::Component {
public:
    /// Any other type hides it.
    void Set(EItemType type);
    void Set(int type) { Set(EItemType(type)); }

private:
    Engine::Field<Engine::Image> _icon{this, "_icon"};
    /// Food, metal, oil, uranium and gold.
    Engine::FieldList<std::shared_ptr<Engine::Sprite>> _sprites{this, "_sprites", 5};
};
