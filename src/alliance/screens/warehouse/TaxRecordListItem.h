/*
 * Declares a list row of two texts, a date and a sentence, which a single call to Set fills.
 */
#pragma once

#include "engine/template/Field.h"

struct GuildWarehouseLogExt;

namespace Engine {
class Text;
}

/// A line of the warehouse's log.
class TaxRecordListItem : public Engine::Component {
public:
    void Set(const GuildWarehouseLogExt& guildWarehouseLog);

private:
    Engine::Field<Engine::Text> _date{this, "_date"};
    Engine::Field<Engine::Text> _content{this, "_content"};
};
