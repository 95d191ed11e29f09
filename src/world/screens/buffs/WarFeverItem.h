/*
 * Declares a table row with two cells, each a text with its own background, which are filled
 * together by one call.
 */
#pragma once

#include <string>

#include "engine/template/Field.h"

class UITextHandler;

namespace Engine {
class Image;
}

/// A row of the table of the war fever.
class WarFeverItem : public Engine::Component {
public:
    // The caller chooses the background, as the row does not know its index.
    void RefreshView(const std::string& level, const std::string& content, bool hasBackground);

private:
    Engine::Field<UITextHandler> _level{this, "_level"};
    Engine::Field<UITextHandler> _content{this, "_content"};
    Engine::Field<Engine::Image> _levelBackground{this, "_levelBackground"};
    Engine::Field<Engine::Image> _contentBackground{this, "_contentBackground"};
};
