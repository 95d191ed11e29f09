/*
 * Declares a small widget and the interface that feeds it, so that anything with an icon, a level
 * and a quality can be shown.
 */
#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/template/Field.h"

class ColorSwitcher;
namespace Engine {
class Image;
class Text;
}  // namespace Engine

class IItemShortcutInfo {
public:
    virtual std::string IconPath() const = 0;
    virtual int Level() const = 0;
    virtual int Quality() const = 0;

protected:
    // Protected and not virtual: nobody can delete an object through this interface, so ownership
    // stays with the concrete type.
    ~IItemShortcutInfo() = default;
};

/// An icon with a level, in the colour of a quality.
class ItemShortcut : public Engine::Component {
public:
    void RefreshView(const IItemShortcutInfo& info);

private:
    Engine::Field<Engine::Image> _icon{this, "_icon"};
    Engine::Field<ColorSwitcher> _quality{this, "_quality"};
    Engine::Field<Engine::Text> _level{this, "_level"};
};
