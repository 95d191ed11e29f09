#pragma once

#include "engine/template/Field.h"

class LanguageSwitcher;
namespace Engine {
class Text;
}
namespace ProtocolDefine {
struct GuildNews;
}

/// One piece of news: a sentence, and when it happened.
class GuildTrendItemUI : public Engine::Component {
public:
    void Init(const ProtocolDefine::GuildNews& news);

private:
    Engine::Field<LanguageSwitcher> MessageText{this, "MessageText"};
    Engine::Field<Engine::Text> TimeText{this, "TimeText"};
};
